import { queryPayModesChange } from '../api/checkout'
import { askingPage } from '../platform/pages'
import { requestPayment, type WalletProvider } from '../platform/payment'

/** Where a payment leads: to its result, or, when the person gave it up, to the order. */
export interface PaymentWays { paid: (route: string) => unknown; cancelled: (route: string) => unknown }
const replacing = (page = askingPage()): PaymentWays => ({ paid: route => page.redirect(route), cancelled: route => page.redirect(route) })

/** Pays with a wallet. After a failure the person stays, and may try again. */
export async function payBy(provider: WalletProvider, orderInfo: unknown, successRoute: string, cancelRoute: string, ways = replacing()): Promise<void> {
  const outcome = await requestPayment(provider, orderInfo)
  if (outcome === 'success') ways.paid(successRoute)
  if (outcome === 'cancel') ways.cancelled(cancelRoute)
}
export const $wxPayMent = (orderInfo: unknown, successRoute: string, cancelRoute: string) => payBy('wxpay', orderInfo, successRoute, cancelRoute)

/** An order that exists and has to be paid. `goodDetailType` tells its result what kind of purchase it was. */
export interface Payable { CoreOrderID: number | string; PaymentAmount: string; goodDetailType: number | string }

/** Pays an order: 1 by WeChat, 2 by Alipay, 3 by bank transfer. Gives the service's reply. */
export async function payOrder(TypeID: number, { CoreOrderID, PaymentAmount, goodDetailType }: Payable, ways = replacing()) {
  const reply = await queryPayModesChange({ CoreOrderID, TypeID, PayAmount: PaymentAmount })
  if (reply.Status !== 'Success') return reply
  const { TransactionID, OrderInfo } = reply.Data
  const result = `/page-mall/payment-success/payment-success?transactionid=${TransactionID}&CoreOrderID=${CoreOrderID}&goodDetailType=${goodDetailType}`
  const order = `/page-mall/order-detail/order-detail?CoreOrderID=${CoreOrderID}`
  if (TypeID === 1) await payBy('wxpay', reply.Data, result, order, ways)
  if (TypeID === 2) await payBy('alipay', OrderInfo, result, order, ways)
  if (TypeID === 3) ways.paid(`/page-mall/pay-underline/pay-underline?coreOrderID=${CoreOrderID}`)
  return reply
}
