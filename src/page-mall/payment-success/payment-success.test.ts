import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const success = '/page-mall/payment-success/payment-success'

test('an order paid by wallet: what was paid shows though the group and the recommendations fail', async () => {
  const app = await openApp('/page-mall/pay-order/pay-order?CoreOrderID=26120900&goodDetailType=2', {
    as: 'farmer', answers: { 'tarvex.order.promotion.detail.get': { fault: 500 }, 'tarvex.recommendedgoods.list.get': { fault: 500 } }
  })
  await app.tap('微信支付')
  await app.tap('支付成功')
  await app.at('page-mall/payment-success/payment-success')
  await app.see('￥349.90')
  await app.tap('查看订单')
  expect(await app.at('page-mall/order-detail/order-detail')).toEqual({ CoreOrderID: '26120900' })
  await app.see('待发货')
})

test('an order that cost points tells how many, shows what else they buy, and leads on through the shop', async () => {
  const app = await openApp(`${success}?CoreOrderID=26120837&ScoreUseAmount=300&pageType=points`, { as: 'farmer' })
  await app.see('积分扣除：300')
  await app.see(/积分换好物/)
  expect(await app.received('tarvex.wechatpay.successed.get')).toEqual([])
  await app.tap('再逛逛')
  await app.at('pages/mall/mall')
})

test('who began in a consultation goes back to it, unless he has looked at more goods since', async () => {
  const app = await openApp('/pages/mall/mall', { as: 'farmer' })
  await app.open('/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001')
  await app.open('/page-module/product-detail/product-detail?GoodsID=50101')
  await app.open(`${success}?CoreOrderID=26120893&transactionid=0`)
  await app.tap('返回咨询')
  await app.at('page-exchange/consult/consult')
  await app.open('/page-module/product-detail/product-detail?GoodsID=50101')
  await app.open('/page-module/product-detail/product-detail?GoodsID=50201')
  await app.open(`${success}?CoreOrderID=26120893&transactionid=0`)
  await app.see('再逛逛')
})

test('the account for a bank transfer is copied whole', async () => {
  const app = await openApp('/page-mall/pay-underline/pay-underline?coreOrderID=26120900', { as: 'farmer' })
  await app.see('注：请务必在转账附言中注明订单编号：26120900。')
  await app.screen.getByRole('button', { name: '复制', exact: true }).click()
  await app.see('复制成功')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe('账户：丰禾农业服务有限公司 账号：1500 1010 4000 12345 开户行：农业银行寿光市支行')
  await app.tap('对公账户')
  await app.gone('中国农业银行')
  await app.tap('切换至线上支付')
  expect(await app.at('page-mall/pay-order/pay-order')).toEqual({ CoreOrderID: '26120900' })
})
