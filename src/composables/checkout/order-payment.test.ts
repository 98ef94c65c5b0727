import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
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
])(
  'checkout: if WeChat is the only payment method, its wallet opens at once; %s leads to %s',
  async (outcome, route) => {
    const app = await openApp(confirmation, { as: 'farmer', answers: wechatAlone })
    await app.tap('去支付')
    await app.tap(outcome)
    await app.at(route)
  }
)

test('checkout: an order without a readable amount leads to the payment, not to the success screen', async () => {
  const made = { 'tarvex.ordercreate.goods.add': { reply: { Data: { CoreOrderID: 26120901 } } } }
  const app = await openApp(confirmation, { as: 'farmer', answers: { ...wechatAlone, ...made } })
  await app.tap('去支付')
  expect(await app.at('page-mall/pay-order/pay-order')).toMatchObject({ CoreOrderID: '26120901' })
})

test.each([
  ['支付成功', '支付成功', 0],
  ['取消支付', '刚才的订单已经生成，还没有付款。', 1]
])('checkout: on another screen, the user is told the result of the wallet (%s)', async (outcome, told, dialogs) => {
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

test('checkout: the address cannot be changed while the payment of the created order is starting', async () => {
  const modes = 'tarvex.coreorder.paying.get'
  const app = await openApp(confirmation, { as: 'farmer', answers: { [modes]: { delay: 'held', times: 1 } } })
  const { x, y } = (await (await app.see(/寿光市/)).boundingBox())!
  await app.tap('去支付')
  await app.sent(modes)
  await app.finger([x + 50, y + 5])
  await app.release(modes)
  await app.at('page-mall/pay-order/pay-order')
})

const trials = routeText('page-module/experience/experience-list', {
  pageParams: { PromotionID: 1501, TopicTitle: '新品体验' }
})
const openTrial = (app: App) => app.screen.locator('.trial-card', { hasText: '苦参碱' }).getByLabel('体验').click()

async function spendPoints(app: App): Promise<void> {
  await app.tap('确认兑换')
  await app.tap('获取验证码')
  await app.see('已发送')
  await app.screen.getByPlaceholder('请输入验证码').fill(String(await app.control({ sentCode: '13800000001' })))
  await app.tap('确定')
}

test.each([
  [
    'tarvex.ordercreate.goods.add',
    confirmation,
    (app: App) => app.tap('去支付'),
    ['/src/api/orders/checkout.ts', 'addGoodsOrder']
  ],
  [
    'tarvex.trial.order.add',
    trials,
    async (app: App) => {
      await openTrial(app)
      await app.tap('去支付')
    },
    ['/src/api/orders/trial.ts', 'addTrialOrder']
  ],
  [
    'tarvex.score.order.add',
    '/page-person/redeem/creat-order-redeem?GoodsID=55901&GoodsCount=5',
    spendPoints,
    ['/src/api/money/points.ts', 'addPointsOrder']
  ]
] as const)(
  '%s: after a lost order and another choice of address, the created order is shown instead of paid',
  async (action, path, pay, late) => {
    const app = await openApp(path, { as: 'farmer', answers: { [action]: { fault: 'broken', times: 1 } } })
    await pay(app)
    await app.see(/网络中断，(生成订单|提交|兑换)没有成功，请重试/)
    // The lost request arrives late.
    const { Sign: _sign, ...sent } = await app.sent(action)
    await app.call(late[0], late[1], sent)
    if (pay === spendPoints) await app.screen.locator('.popup').getByLabel('关闭').click()
    await app.tap(/寿光市/)
    await app.tap('王小海')
    await app.screen.getByText('王小海').waitFor()
    await app.tap(/去支付|确认兑换/)
    await app.see(/之前的内容已经(生成订单|提交|兑换)成功，可能与现在填写的不同/)
    await app.page.locator('.van-dialog__confirm').click()
    await app.at('page-mall/order-detail/order-detail')
    await app.see(/王大山/)
    expect(await app.received(action)).toHaveLength(2)
  }
)

test('checkout: a bulk order without an amount leads to the success screen', async () => {
  const Data = { ReachStandard: 1, CanDelivery: 1, TotalAmount: '100.00', NeedPayAmount: '0.00', GoodsList: [] }
  const app = await openApp(routeText('page-module/mass-order/mass-order', { pageParams: { PromotionID: 1402 } }), {
    as: 'farmer',
    answers: {
      'tarvex.mass.settlement.get': { reply: { Data } },
      'tarvex.mass.order.add': { reply: { Data: { CoreOrderID: 26120893 } } }
    }
  })
  await app.tap('去支付')
  expect(await app.at('page-mall/payment-success/payment-success')).toMatchObject({ transactionid: '0' })
})

test.each([
  [{ CoreOrderStatusID: 10, PaymentAmount: '100.00', RealPayAmount: '40.00' }, '60.00'],
  [{ CoreOrderStatusID: 3, PaymentAmount: '100.00', RealPayAmount: '100.00' }, undefined]
])(
  'checkout: an order found after a lost reply (%o) is paid with the amount that is still due',
  async (CoreOrderDetail, due) => {
    const app = await openApp(confirmation, {
      as: 'farmer',
      answers: {
        ...wechatAlone,
        'tarvex.ordercreate.goods.add': { fault: 'lost', times: 1 },
        'tarvex.order.detail.get': { reply: { Data: { CoreOrderDetail } } }
      }
    })
    await app.tap('去支付')
    if (due) expect(await app.sent('tarvex.paymodes.change.query')).toMatchObject({ PayAmount: due })
    else await app.at('page-mall/payment-success/payment-success')
  }
)

test('trial: if the popup is closed while ordering, a dialog offers to open the trial orders', async () => {
  const order = 'tarvex.trial.order.add'
  const app = await openApp(trials, { as: 'farmer', answers: { [order]: { delay: 'held', times: 1 } } })
  await openTrial(app)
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
