import { queryPayModesChange } from '../api/checkout'
import { showToast } from '../platform/dialogs'
import { askingPage } from '../platform/pages'
import { requestPayment, type WalletProvider } from '../platform/payment'
import type { Outcome } from '../platform/system'

/** Orders whose wallet is open. */
const inWallet = new Set<string>()

/**
 * Opens the wallet for an order, whose text may be any that is its own. Gives nothing when none has opened: the person
 * has left, or pays this order already, wherever he began that.
 */
export async function openWallet(
  order: string, provider: WalletProvider, orderInfo: unknown, isHere: () => boolean
): Promise<Outcome | undefined> {
  if (!isHere()) return undefined
  if (inWallet.has(order)) {
    showToast('该订单正在支付中，请先完成或取消')
    return undefined
  }
  inWallet.add(order)
  try {
    const outcome = await requestPayment(provider, orderInfo)
    if (outcome === 'success' && !isHere()) showToast('支付成功')
    return outcome
  } finally {
    inWallet.delete(order)
  }
}

/** Where a payment leads: to its result, or, when the person gave it up, to the order. */
export interface PaymentWays {
  /** whether he still waits for it */
  isHere: () => boolean
  paid: (route: string) => unknown
  cancelled: (route: string) => unknown
}
export const replacing = (page = askingPage()): PaymentWays => ({
  isHere: () => page.isOnTop, paid: route => page.redirect(route), cancelled: route => page.redirect(route)
})

/** Pays with a wallet. After a failure the person stays, and may try again. */
export async function payBy(
  provider: WalletProvider, orderInfo: unknown, successRoute: string, cancelRoute: string, ways = replacing()
): Promise<void> {
  // The order's own screen tells it from the others.
  const outcome = await openWallet(cancelRoute, provider, orderInfo, ways.isHere)
  if (outcome === 'success') ways.paid(successRoute)
  if (outcome === 'cancel') ways.cancelled(cancelRoute)
}
export const $wxPayMent = (orderInfo: unknown, successRoute: string, cancelRoute: string) => payBy('wxpay', orderInfo, successRoute, cancelRoute)

/** An order that exists and has to be paid. `goodDetailType` tells its result what kind of purchase it was. */
export interface Payable { CoreOrderID: number | string; PaymentAmount: string; goodDetailType: number | string }

/** Pays an order: 1 by WeChat, 2 by Alipay, 3 by bank transfer. Gives the service's reply when that is a refusal. */
export async function payOrder(TypeID: number, { CoreOrderID, PaymentAmount, goodDetailType }: Payable, ways = replacing()) {
  const reply = await queryPayModesChange({ CoreOrderID, TypeID, PayAmount: PaymentAmount })
  if (reply.Status !== 'Success') return reply
  const { TransactionID, OrderInfo } = reply.Data
  const result = `/page-mall/payment-success/payment-success?transactionid=${TransactionID}&CoreOrderID=${CoreOrderID}&goodDetailType=${goodDetailType}`
  const order = `/page-mall/order-detail/order-detail?CoreOrderID=${CoreOrderID}`
  if (TypeID === 1) await payBy('wxpay', reply.Data, result, order, ways)
  if (TypeID === 2) await payBy('alipay', OrderInfo, result, order, ways)
  if (TypeID === 3) ways.paid(`/page-mall/pay-underline/pay-underline?coreOrderID=${CoreOrderID}`)
  return undefined
}
