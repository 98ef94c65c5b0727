import { getOrderCounts, type OrderCounts } from '../src/api/order'
import { answer } from './host/answer'

const none: OrderCounts = { WaitPay: 0, WaitSend: 0, WaitReceipt: 0, WaitComment: 0, TrialTotal: 0, TrialWait: 0, ScoreWaitSend: 0 }
const waiting: Record<number, Partial<OrderCounts> | undefined> = {
  1001: { WaitPay: 1, WaitSend: 2, WaitReceipt: 1, WaitComment: 3, TrialTotal: 2, TrialWait: 1, ScoreWaitSend: 1 }
}
answer(getOrderCounts, (_params, { member }) => ({ ...none, ...waiting[member.MemberID] }))
