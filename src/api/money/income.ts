import { repeatable } from '../action'

const endpoint = 'sharemall/v1/myprofit'

export interface ProfitDetail {
  TotalAmount: string
  ConfirmedAmount: string
  PendingAmount: string
}
export const getProfitDetail = repeatable<object, { ProfitDetail: ProfitDetail }>(endpoint, 'tarvex.profit.detail.get')

/** Today's performance. */
export interface ProfitRecordStat {
  ConfirmedAmount: string
  PendingAmount: string
  CoreOrderCount: number
}
export const getProfitRecordStat = repeatable<object, { ProfitRecordStat: ProfitRecordStat }>(
  endpoint,
  'tarvex.profitrecord.stat.get'
)

/** What an order brings the member. */
export interface ProfitRecord {
  CoreOrderID: number
  /** 1 waits for confirmation, else confirmed */
  ProfitRecordStatusID: number
  PendingAmount: string
  ConfirmedAmount: string
  AddTime: string
  ConfirmTime: string
  IsOrderCanceled: 0 | 1
  IsOrderPostSales: 0 | 1
}
export interface ProfitDates {
  AddStartDate: string
  AddEndDate: string
  ConfirmedStartDate: string
  ConfirmedEndDate: string
}
interface ProfitRecordQuery extends Partial<ProfitDates> {
  /** 0 all, 1 waiting, 2 confirmed */
  StatusID: number
  PageID: number
  PageSize: number
}
/** The service knows this action by a name that ends in a tab. */
export const getProfitRecords = repeatable<ProfitRecordQuery, { ProfitRecordList: ProfitRecord[] }>(
  endpoint,
  'tarvex.profitrecord.list.get\t'
)

/** One paragraph per text. */
export const getProfitRules = repeatable<object, string[]>('share/v1/config', 'tarvex.share.profitRule.get')
