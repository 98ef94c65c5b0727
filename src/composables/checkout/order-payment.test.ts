import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { routeText } from '../../platform/route-text'

const confirmation = '/page-mall/creat-order/creat-order?goods=1000,1010&detailType=shopcart'
const elsewhere = 'page-person/follow/follow'
const wechatAlone = {
  'tarvex.coreorder.paying.get': {
    reply: { Data: { PaymentModesList: [{ typeid: 1, name: '微信支付', logo: '/images/pay_wechat.png' }] } }
  }
}

test.each([
  ['支付成功', 'page-mall/payment-success/payment-success'],
  ['取消支付', 'page-mall/order-detail/order-detail'],
  ['支付失败', 'page-mall/pay-order/pay-order']
])('an order that only WeChat can pay opens its wallet at once, and %s leads on', async (outcome, route) => {
  const app = await openApp(confirmation, { as: 'farmer', answers: wechatAlone })
  await app.tap('去支付')
  await app.tap(outcome)
  await app.at(route)
})

test('an order whose amount cannot be read is not taken for a paid one', async () => {
  const made = { 'tarvex.ordercreate.goods.add': { reply: { Data: { CoreOrderID: 26120901 } } } }
  const app = await openApp(confirmation, { as: 'farmer', answers: { ...wechatAlone, ...made } })
  await app.tap('去支付')
  expect(await app.at('page-mall/pay-order/pay-order')).toMatchObject({ CoreOrderID: '26120901' })
})

test.each([
  ['支付成功', '支付成功', 0],
  ['取消支付', '刚才的订单已经生成，还没有付款。', 1]
])('who has gone on hears of %s where he is', async (outcome, told, dialogs) => {
  const app = await openApp(confirmation, { as: 'farmer', answers: wechatAlone })
  await app.tap('去支付')
  await app.see('支付失败')
  await app.open(elsewhere)
  await app.tap(outcome)
  await app.gone('支付失败')
  await app.see(told)
  await app.at(elsewhere)
  expect(await app.page.locator('.van-dialog:visible').count()).toBe(dialogs)
})

test('a trial whose popup is closed while it is ordered is told of, and found among the trials', async () => {
  const order = 'tarvex.trial.order.add'
  const list = routeText('page-module/experience/experience-list', {
    pageParams: { PromotionID: 1501, TopicTitle: '新品体验' }
  })
  const app = await openApp(list, { as: 'farmer', answers: { [order]: { delay: 'held', times: 1 } } })
  await app.screen.locator('.trial-card', { hasText: '苦参碱' }).getByLabel('体验').click()
  await app.tap('去支付')
  await app.sent(order)
  await app.page.goBack()
  await app.gone('确认订单')
  await app.release(order)
  await app.see('刚才的订单已经生成，还没有付款。')
  await app.tap('查看订单')
  await app.at('page-module/experience/experience-order')
  await app.see(/苦参碱/)
})
