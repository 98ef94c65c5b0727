import { getOrderCounts } from '../src/api/order'
import { answer } from './host/answer'
import { ordersOf, statusOf, type BookedOrder } from './order-book'

answer(getOrderCounts, (_params, { world, member }) => {
  const count = (kind: BookedOrder['kind'], status?: number) => ordersOf(world, member.MemberID, kind).filter(order => !status || statusOf(order) === status).length
  const finished = ordersOf(world, member.MemberID, 'mall').filter(order => statusOf(order) === 5)
  return {
    WaitPay: count('mall', 2), WaitSend: count('mall', 3), WaitReceipt: count('mall', 4),
    WaitComment: finished.flatMap(({ lines }) => lines).filter(({ isCommented, isGift }) => !isCommented && !isGift).length,
    TrialTotal: count('trial'), TrialWait: count('trial', 3), ScoreWaitSend: count('points', 3)
  }
})
