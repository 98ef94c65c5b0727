import { askingPage } from '../platform/pages'
import { requestPayment } from '../platform/payment'

/** Pays by WeChat. A payment, or its cancel, replaces the screen; after another failure the person stays and may try again. */
export async function $wxPayMent(orderInfo: unknown, successRoute: string, cancelRoute: string): Promise<void> {
  const page = askingPage()
  const outcome = await requestPayment('wxpay', orderInfo)
  if (outcome !== 'fail') page.redirect(outcome === 'success' ? successRoute : cancelRoute)
}
