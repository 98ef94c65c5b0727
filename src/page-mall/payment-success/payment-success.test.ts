import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const freeOrder = '/page-mall/payment-success/payment-success?CoreOrderID=26120893&transactionid=0'

test('payment result: the paid amount is shown although group buy and recommendations fail to load', async () => {
  const app = await openApp('/page-mall/pay-order/pay-order?CoreOrderID=26120900&goodDetailType=2', {
    as: 'farmer',
    answers: { 'tarvex.order.promotion.detail.get': { fault: 500 }, 'tarvex.recommendedgoods.list.get': { fault: 500 } }
  })
  await app.tap('微信支付')
  await app.tap('支付成功')
  await app.at('page-mall/payment-success/payment-success')
  await app.see('￥349.90')
  await app.tap('查看订单')
  expect(await app.at('page-mall/order-detail/order-detail')).toEqual({ CoreOrderID: '26120900' })
  await app.see('待发货')
})

test('payment result of a points order: shows the points, recommends items and leads back to the mall', async () => {
  const app = await openApp(
    '/page-mall/payment-success/payment-success?CoreOrderID=26120837&ScoreUseAmount=300&pageType=points',
    { as: 'farmer' }
  )
  await app.see('积分扣除：300')
  await app.see(/积分换好物/)
  expect(await app.received('tarvex.wechatpay.successed.get')).toEqual([])
  await app.tap('再逛逛')
  await app.at('pages/mall/mall')
})

test('payment result: leads back to the open consultation, unless the user has viewed more items since', async () => {
  const app = await openApp('/pages/mall/mall', { as: 'farmer' })
  await app.open('/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001')
  await app.open('/page-module/product-detail/product-detail?GoodsID=50101')
  await app.open(freeOrder)
  await app.tap('返回咨询')
  await app.at('page-exchange/consult/consult')
  await app.open('/page-module/product-detail/product-detail?GoodsID=50101')
  await app.open('/page-module/product-detail/product-detail?GoodsID=50201')
  await app.open(freeOrder)
  await app.see('再逛逛')
})
