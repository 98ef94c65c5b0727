import type { OrderDetailData } from '../../api/orders/order'
import { dueOf, isPaid } from '../../utils/orders/order-status'
import { cents } from '../../utils/money'

/** Returns the rows of an order's price. Discounts of 0 have the value false and are not shown. */
export function amountRows({
  CoreOrderDetail: order,
  CoreOrderGoodsCount
}: OrderDetailData): [label: string, value: string | false][] {
  const discount = (label: string, amount?: string): [string, string | false] => [
    label,
    cents(amount) !== 0 && `-￥${amount}`
  ]
  return [
    [`共\u00a0${CoreOrderGoodsCount ?? 0}\u00a0件商品，商品金额`, `￥${order.GoodsAmount ?? '0.00'}`],
    ['运费', `${cents(order.DeliveryAmount) ? '+' : ''}￥${order.DeliveryAmount ?? '0.00'}`],
    discount('运费优惠', order.DeliveryDiscountAmount),
    discount('商品优惠', order.GoodsDeductionAmount),
    discount('促销优惠', order.PromotionAmount),
    discount('优惠券', order.CouponAmount),
    discount('积分', order.UseScoreAmount),
    discount('账户余额', order.UseBalanceAmount)
  ]
}

/** Returns the paid amount, or the amount that is still due; for a cancelled order, the whole price. */
export function totalOf({ CoreOrderDetail: order }: OrderDetailData): { label: string; amount: string } {
  if (isPaid(order)) return { label: '实付金额', amount: order.PaymentAmount }
  return { label: '应付金额', amount: order.CoreOrderStatusID === 7 ? order.PaymentAmount : dueOf(order) }
}
