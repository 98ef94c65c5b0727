import { action } from './action'

/** How many of the member's orders wait for something. */
export interface OrderCounts {
  WaitPay: number
  WaitSend: number
  WaitReceipt: number
  WaitComment: number
  /** trial orders in all, and those that wait */
  TrialTotal: number
  TrialWait: number
  /** orders of the points shop that are to be sent */
  ScoreWaitSend: number
}
export const getOrderCounts = action<object, OrderCounts>('sharemall/v1/myorder', 'tarvex.ordercountgroupstatus.query')
