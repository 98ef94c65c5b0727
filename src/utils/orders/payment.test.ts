import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const orderInfo = { prepayid: 'pay-1', amount: '128.00' }
const routes = [
  '/page-mall/payment-success/payment-success?CoreOrderID=7',
  '/page-mall/order-detail/order-detail?CoreOrderID=26120900'
]

test.each([
  ['支付成功', 'page-mall/payment-success/payment-success'],
  ['取消支付', 'page-mall/order-detail/order-detail'],
  ['支付失败', 'page-mall/pay-order/pay-order']
])('payment: %s leads to %s', async (outcome, route) => {
  const app = await openApp('/page-mall/pay-order/pay-order', { as: 'farmer' })
  const paid = app.call('/src/utils/orders/payment.ts', '$wxPayMent', orderInfo, ...routes)
  await app.see('￥128.00')
  await app.tap(outcome)
  await paid
  await app.at(route)
})

test('payment: the result opens even if the network fails while the wallet is open', async () => {
  const app = await openApp('/page-mall/pay-order/pay-order', { as: 'farmer' })
  const paid = app.call('/src/utils/orders/payment.ts', '$wxPayMent', orderInfo, ...routes)
  await app.see('￥128.00')
  await app.page.route(/\.(js|css|ts|vue)\b/, route => route.abort())
  await app.tap('支付成功')
  await paid
  await app.at('page-mall/payment-success/payment-success')
  await app.see('查看订单')
  await app.gone('页面加载失败')
})

test('payment: a plain browser shows that it cannot pay', async () => {
  const app = await openApp('/page-mall/pay-order/pay-order', { as: 'farmer', phone: 'web' })
  await app.call('/src/utils/orders/payment.ts', '$wxPayMent', orderInfo, ...routes)
  await app.see('网页中不能用微信支付，请在手机应用中支付')
  await app.at('page-mall/pay-order/pay-order')
})

test('payment: if the user has left, a late success shows only a toast, and the order cannot be paid again', async () => {
  const app = await openApp('/page-mall/pay-order/pay-order', { as: 'farmer' })
  const paid = app.call('/src/utils/orders/payment.ts', '$wxPayMent', orderInfo, ...routes)
  await app.see('￥128.00')
  await app.open('/page-person/follow/follow')
  await app.tap('支付成功')
  await paid
  await app.see('支付成功')
  await app.at('page-person/follow/follow')
  await app.call('/src/utils/orders/payment.ts', '$wxPayMent', orderInfo, ...routes)
  await app.see('该订单已支付')
  await app.at('page-mall/order-detail/order-detail')
})

test('payment: a late success removes the order from the open list of unpaid orders', async () => {
  const list = '/page-mall/order-list/order-list?type=waitpay'
  const app = await openApp(list, { as: 'farmer' })
  await app.tap('去支付')
  const { CoreOrderID } = await app.at('page-mall/pay-order/pay-order')
  await app.tap('微信支付')
  await app.see('支付成功')
  await app.open(list)
  await app.screen.getByText(CoreOrderID!).waitFor()
  await app.tap('支付成功')
  await app.gone(CoreOrderID!)
})

test('payment: an order is paid only once, even if it is started on several screens', async () => {
  const change = 'tarvex.paymodes.change.query'
  const answers = { [change]: { delay: 'held', times: 1 } } as const
  const app = await openApp('/page-mall/order-list/order-list', { as: 'farmer', answers })
  await app.tap('去支付')
  const { CoreOrderID } = await app.at('page-mall/pay-order/pay-order')
  await app.tap('微信支付')
  await app.sent(change)
  await app.page.goBack()
  await app.tap('去支付')
  await app.at('page-mall/pay-order/pay-order')
  await app.release(change)
  await app.page.waitForTimeout(300)
  expect(await app.page.getByText('支付成功').count()).toBe(0)

  await app.tap('支付宝支付')
  await app.see('支付成功')
  await app.open(`/page-mall/pay-order/pay-order?CoreOrderID=${CoreOrderID}`)
  await app.screen.getByText('微信支付').dispatchEvent('click')
  await app.see('该订单正在支付中，请先完成或取消')
  expect(await app.page.getByText('支付成功').count()).toBe(1)

  await app.tap('支付成功')
  await app.see('订单已支付，请勿重复支付')
  await app.tap('查看订单')
  expect(await app.at('page-mall/order-detail/order-detail')).toEqual({ CoreOrderID })
})
