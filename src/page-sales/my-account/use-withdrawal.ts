import { ref } from 'vue'
import type { Reply } from '../../api/action'
import { useAdded } from '../../composables/use-added'
import { useSubmission } from '../../composables/use-submission'
import { thisPage } from '../../platform/page-life'
import { newestWithdrawals } from './accounts'

const number = (text: string) => parseFloat(text) || 0

/** The logic of both withdrawal forms: the amount, and sending the application. */
export function useWithdrawal() {
  const page = thisPage()
  const { pageType } = page.options
  const balance = ref(page.options.balance || '0.00')
  const amount = ref('')
  const rules = ref<string[]>([])

  const { submit } = useSubmission()
  const added = useAdded(
    () => newestWithdrawals(pageType),
    ({ WithdrawID }) => WithdrawID
  )
  /** An application that has arrived although its reply was lost. */
  let found: unknown
  const showWithdrawals = () => page.redirect('/page-sales/my-account/withdrawal', { pageType })

  return {
    balance,
    amount,
    rules,
    /** Writes the amount with two decimals, or clears it if it is not above 0. */
    normalise(): void {
      amount.value = number(amount.value) > 0 ? number(amount.value).toFixed(2) : ''
    },
    isTooMuch: () => !number(balance.value) || number(amount.value) > number(balance.value),
    showWithdrawals,
    async apply<Form>(form: Form, send: (form: Form) => Promise<Reply>): Promise<Reply | undefined> {
      const findNew = added()
      const find = async () => (found = await findNew()) && true
      const reply = await submit('提交中', form, send, { find })
      // The application has arrived, but the form has been changed since: show the list, where it can be cancelled.
      if (!reply && found) showWithdrawals()
      return reply
    }
  }
}
export type Withdrawal = ReturnType<typeof useWithdrawal>
