import { expect, test } from 'vitest'
import type { CoreOrder } from '../../api/orders/order'
import { openApp } from '../../../test/app'
import { totalOf } from './amounts'

const detail = (CoreOrderID: number, more = '') =>
  `/page-mall/order-detail/order-detail?CoreOrderID=${CoreOrderID}${more}`
const confirm = '.van-dialog__confirm'

test('order: an unpaid order can be cancelled, but not without a reason', async () => {
  const app = await openApp('/page-mall/order-list/order-list?type=waitpay', { as: 'farmer' })
  await app.tap('查看详情')
  await app.see(/自动取消，请在.*秒内完成支付/)
  await app.tap('取消订单')
  await app.see('· 该订单已付金额将原路返还')
  await app.tap('确定')
  await app.see('请选择取消的原因')
  expect(await app.sent('tarvex.order.cancel')).toMatchObject({ CoreOrderID: 26120900, CancelReasonID: 0 })
  await app.tap('商品选错了')
  await app.tap('确定')
  await app.see('取消原因：商品选错了')
  await app.gone('去支付')
  await app.page.goBack()
  await app.see('暂无订单')
})

test('order: the address cannot be changed while the order is being packed; otherwise the service is asked first', async () => {
  const app = await openApp(detail(26120886), { as: 'farmer' })
  await app.tap('修改地址')
  await app.see('订单正在发货中，请联系客服')
  await app.open(detail(26120893))
  await app.answer('tarvex.order.consignee.edit.check', { reply: { ErrMsg: '仓库已打单', ErrCode: 20001 }, times: 1 })
  await app.tap('修改地址')
  await app.see('仓库已打单')
  await app.page.locator(confirm).click()
  await app.tap('修改地址')
  expect(await app.at('page-mall/address-detail/address-detail')).toEqual({
    CoreOrderID: '26120893',
    type: 'modify',
    fromType: 'orderList'
  })
  expect((await app.received('tarvex.order.consignee.edit.check')).length).toBe(2)
})

test('order: friends can be invited to a group buy that needs more participants', async () => {
  const app = await openApp(detail(26120830), { as: 'farmer' })
  await app.see('待发货 拼团中')
  await app.see(/差1人成团，.*距结束还差0[12] 天/)
  await app.tap('邀请好友')
  await app.see(/InnerBuyID=0&GoodsID=\d+/)
  await app.tap('发送')
  await app.see('发送成功')
})

test('points order: cancelled without a reason, and no group buy is loaded', async () => {
  const app = await openApp(detail(26120837, '&pageType=points'), { as: 'farmer' })
  await app.see('交易快照')
  await app.tap('取消订单')
  await app.page.locator(confirm).click()
  expect(await app.sent('tarvex.order.cancel')).toMatchObject({ CancelReasonID: 8 })
  await app.see('已取消')
  expect(await app.received('tarvex.order.promotion.detail.get')).toEqual([])
  expect(await app.screen.getByText('联系客服').count()).toBe(0)
})

test('order paid in part: shows when the rest is due, and cannot be paid again in full', async () => {
  const head = { CoreOrderID: 9, CoreOrderStatusID: 10, CoreOrderStatus: '待付尾款', ExpireTime: '2099-05-01 08:00:00' }
  const CoreOrderDetail = { ...head, PaymentAmount: '100.00', RealPayAmount: '40.00' }
  const app = await openApp(detail(9), {
    as: 'farmer',
    answers: {
      'tarvex.order.detail.get': {
        reply: { Data: { CoreOrderDetail, LeftPayAmount: '60.00', ExpireTimeStr: '24小时' } }
      },
      'tarvex.order.list.get': { reply: { Data: { List: [{ CoreOrderDetail, GoodsCount: 1 }] } } }
    }
  })
  await app.see(/自动取消，请在.*秒内完成支付/)
  await app.see(/应付金额/)
  expect(await app.screen.getByRole('button', { name: /去支付|取消订单|修改地址/ }).count()).toBe(0)
  await app.open('/page-mall/order-list/order-list?type=all')
  await app.see('查看详情')
  expect(await app.screen.getByRole('button', { name: /去支付|修改地址/ }).count()).toBe(0)
})

test('order: customer service receives the order that the question is about', async () => {
  const app = await openApp('/page-mall/order-detail/order-detail?CoreOrderID=26120872', { as: 'farmer' })
  await app.tap('联系客服')
  const { CoreOrderDetail, ...query } = await app.at('page-exchange/session/session')
  expect(query).toEqual({ CoreOrderID: '26120872', IsScoreOrder: 'false' })
  expect(JSON.parse(CoreOrderDetail!)).toMatchObject({
    CoreOrderID: 26120872,
    CoreOrderGoodsCount: 4,
    CoreOrderGoodsDetail: [{ GoodsCount: 2 }, {}, {}]
  })
})

test.each([
  [2, '0.00', '应付金额', '100.10'],
  [10, '30.20', '应付金额', '69.90'],
  [4, '100.10', '实付金额', '100.10'],
  [7, '30.20', '应付金额', '100.10']
])('totalOf: status %i with %s paid returns %s %s', (CoreOrderStatusID, RealPayAmount, label, amount) => {
  expect(
    totalOf({ CoreOrderDetail: { CoreOrderStatusID, RealPayAmount, PaymentAmount: '100.10' } as CoreOrder })
  ).toEqual({ label, amount })
})
