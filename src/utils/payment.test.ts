import { test } from 'vitest'
import { openApp } from '../../test/app'

const orderInfo = { prepayid: 'pay-1', amount: '128.00' }
const routes = ['/page-mall/payment-success/payment-success?CoreOrderID=7', '/page-mall/order-detail/order-detail?CoreOrderID=7']

test.each([
  ['支付成功', 'page-mall/payment-success/payment-success'],
  ['取消支付', 'page-mall/order-detail/order-detail'],
  ['支付失败', 'page-mall/pay-order/pay-order']
])('a payment that ends with %s leads to %s', async (outcome, route) => {
  const app = await openApp('/page-mall/pay-order/pay-order', { as: 'farmer' })
  const paid = app.call('/src/utils/payment.ts', '$wxPayMent', orderInfo, ...routes)
  await app.see('￥128.00')
  await app.tap(outcome)
  await paid
  await app.at(route)
})

test('a plain browser pays nothing and says so', async () => {
  const app = await openApp('/page-mall/pay-order/pay-order', { as: 'farmer', phone: 'web' })
  await app.call('/src/utils/payment.ts', '$wxPayMent', orderInfo, ...routes)
  await app.see('此设备不支持微信支付')
  await app.at('page-mall/pay-order/pay-order')
})

test('a payment that ends late does not take the person from where he has gone', async () => {
  const app = await openApp('/page-mall/pay-order/pay-order', { as: 'farmer' })
  const paid = app.call('/src/utils/payment.ts', '$wxPayMent', orderInfo, ...routes)
  await app.see('￥128.00')
  await app.open('/page-person/follow/follow')
  await app.tap('支付成功')
  await paid
  await app.at('page-person/follow/follow')
})
