import { queryPayModesChange } from '../../api/orders/checkout'
import { showToast } from '../../platform/dialogs'
import { askingPage, preloadPages, refreshTop } from '../../platform/pages'
import { parseRoute } from '../../platform/route-text'
import type { Path } from '../../routes'
import { requestPayment, type WalletProvider } from '../../platform/payment'
import type { Outcome } from '../../platform/phone'
import { setStorage } from '../../platform/storage'

/** Orders whose wallet is open, or that have just been paid. */
const wallets = new Map<string, 'open' | 'paid'>()
/** ms until the service learns about a payment, usually and at most. Until then it reports the order as unpaid. */
const reportDelay = { usual: 800, longest: 10000 }

/**
 * Opens the wallet to pay an order. `order` is the route of its screen. Returns 'paid' if it has just been paid, so that
 * it is never paid twice. Opens nothing if the user has left or if the wallet is already open for this order.
 */
export async function openWallet(
  order: string,
  provider: WalletProvider,
  orderInfo: unknown,
  isHere: () => boolean
): Promise<Outcome | 'paid' | undefined> {
  if (!isHere()) return undefined
  const walletState = wallets.get(order)
  if (walletState) showToast(walletState === 'paid' ? '该订单已支付' : '该订单正在支付中，请先完成或取消')
  if (walletState) return walletState === 'paid' ? walletState : undefined
  wallets.set(order, 'open')
  // `installed/place.ts` opens the order if Android ends the app during the payment.
  setStorage('place', order)
  let outcome: Outcome
  try {
    outcome = await requestPayment(provider, orderInfo)
  } finally {
    wallets.delete(order)
  }
  if (outcome === 'success') {
    wallets.set(order, 'paid')
    setTimeout(() => wallets.delete(order), reportDelay.longest)
  }
  if (outcome === 'success' && !isHere()) {
    showToast('支付成功')
    // The screen on top may show the order.
    setTimeout(refreshTop, reportDelay.usual)
  }
  return outcome
}

/** The screens to which a payment leads. */
interface PaymentWays {
  /** true while the user is still on the screen that has started the payment */
  isHere: () => boolean
  /** opens the next screen */
  onward: (route: Path) => unknown
  /** opens the order, after a cancelled payment or if it has been paid before */
  toOrder: (route: Path) => unknown
}
export const replacing = (page = askingPage()): PaymentWays => ({
  isHere: () => page.isOnTop,
  onward: route => page.redirect(route),
  toOrder: route => page.redirect(route)
})

/** Pays with a wallet. After a failure the screen stays, so that the user can try again. */
async function payBy(
  provider: WalletProvider,
  orderInfo: unknown,
  successRoute: Path,
  orderRoute: Path,
  ways = replacing()
): Promise<void> {
  // Load the next screens first: the network may fail while the wallet is open.
  await Promise.all([successRoute, orderRoute].map(path => preloadPages([parseRoute(path).route])))
  const outcome = await openWallet(orderRoute, provider, orderInfo, ways.isHere)
  if (outcome === 'success') ways.onward(successRoute)
  if (outcome === 'cancel' || outcome === 'paid') ways.toOrder(orderRoute)
}

/** Pays in the mode that the member has chosen: 1 WeChat, 2 Alipay, 3 bank transfer. */
export async function payInMode(
  TypeID: number,
  details: { OrderInfo?: string },
  routes: { paid: Path; order: Path; transfer: Path },
  ways = replacing()
): Promise<void> {
  if (TypeID === 1) await payBy('wxpay', details, routes.paid, routes.order, ways)
  if (TypeID === 2) await payBy('alipay', details.OrderInfo, routes.paid, routes.order, ways)
  if (TypeID === 3) ways.onward(routes.transfer)
}
export const $wxPayMent = (orderInfo: unknown, successRoute: Path, orderRoute: Path) =>
  payBy('wxpay', orderInfo, successRoute, orderRoute)

export const orderRoute = (CoreOrderID: number | string): Path =>
  `/page-mall/order-detail/order-detail?CoreOrderID=${CoreOrderID}`

/** An unpaid order. `goodDetailType` tells the result screen the kind of purchase. */
interface Payable {
  CoreOrderID: number | string
  PaymentAmount: string
  goodDetailType: number | string
}

/** Pays an order. Returns the service's reply if it refuses. */
export async function payOrder(
  TypeID: number,
  { CoreOrderID, PaymentAmount, goodDetailType }: Payable,
  ways = replacing()
) {
  const reply = await queryPayModesChange({ CoreOrderID, TypeID, PayAmount: PaymentAmount })
  if (reply.Status !== 'Success') return reply
  const routes = {
    paid: `/page-mall/payment-success/payment-success?transactionid=${reply.Data.TransactionID}&CoreOrderID=${CoreOrderID}&goodDetailType=${goodDetailType}`,
    order: orderRoute(CoreOrderID),
    transfer: `/page-mall/pay-underline/pay-underline?coreOrderID=${CoreOrderID}`
  } as const
  await payInMode(TypeID, reply.Data, routes, ways)
  return undefined
}
