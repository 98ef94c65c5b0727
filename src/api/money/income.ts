import { repeatable } from '../action'

const endpoint = 'sharemall/v1/myprofit'

export interface ProfitDetail {
  TotalAmount: string
  ConfirmedAmount: string
  PendingAmount: string
}
export const getProfitDetail = repeatable<object, { ProfitDetail: ProfitDetail }>(endpoint, 'tarvex.profit.detail.get')

/** Today's income. */
export interface ProfitRecordStat {
  ConfirmedAmount: string
  PendingAmount: string
  CoreOrderCount: number
}
export const getProfitRecordStat = repeatable<object, { ProfitRecordStat: ProfitRecordStat }>(
  endpoint,
  'tarvex.profitrecord.stat.get'
)

/** The member's income from one order. */
export interface ProfitRecord {
  CoreOrderID: number
  /** 1 to be confirmed; otherwise confirmed */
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
  /** 0 all, 1 to be confirmed, 2 confirmed */
  StatusID: number
  PageID: number
  PageSize: number
}
/** The tab character at the end is part of the action's name. */
export const getProfitRecords = repeatable<ProfitRecordQuery, { ProfitRecordList: ProfitRecord[] }>(
  endpoint,
  'tarvex.profitrecord.list.get\t'
)

/** Each text is one paragraph. */
export const getProfitRules = repeatable<object, string[]>('share/v1/config', 'tarvex.share.profitRule.get')
