import type { ProfitDates } from '../../api/money/income'

export interface ProfitFilter extends ProfitDates {
  /** the chosen status; empty for all */
  selectId: 1 | 2 | ''
}

export const noFilter = (): ProfitFilter => ({
  selectId: '',
  AddStartDate: '',
  AddEndDate: '',
  ConfirmedStartDate: '',
  ConfirmedEndDate: ''
})
