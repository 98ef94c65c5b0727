import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
import { routeText } from '../../platform/route-text'

const topic = { PromotionID: 1501, TopicTitle: '新品体验', MasterColor: '#1F6DB5' }
const list = routeText('page-module/experience/experience-list', { pageParams: topic })
const order = 'tarvex.trial.order.add'
const popup = (app: App) => app.screen.locator('.popup').first()
const buy = (app: App, goods: string) =>
  app.screen.locator('.trial-card', { hasText: goods }).getByLabel('体验').click()
const dialogButton = (app: App) => app.page.locator('.van-dialog__confirm').click()

test('trial order: a farmer chooses another address and orders', async () => {
  const app = await openApp(list, { as: 'farmer' })
  await buy(app, '苦参碱')
  await popup(app).getByText('寿光市').waitFor()
  await popup(app).getByLabel('增加').click()
  await popup(app).getByLabel('增加').click()
  await app.see('已达购买上限')
  expect(await app.sent('tarvex.trial.settlement.get', 2)).toMatchObject({
    GoodsID: 51601,
    GoodsCount: 2,
    MemberUseBalance: '0.00'
  })
  expect((await app.received('tarvex.address.list.get')).length).toBe(1)

  await popup(app).getByText('寿光市').click()
  await app.at('page-mall/address/address')
  await app.screen.getByText('王小海').click()
  await app.at('page-module/experience/experience-list')
  await popup(app).getByText('王小海').waitFor()
  expect(await app.sent('tarvex.trial.settlement.get', 3)).toMatchObject({ CountyID: 610431, GoodsCount: 2 })

  await app.tap('去支付')
  await app.at('page-mall/pay-order/pay-order')
  expect(await app.sent(order)).toMatchObject({ PromotionID: 1501, GoodsID: 51601, GoodsCount: 2, AddressID: 2 })
  await app.page.goBack()
  await app.at('page-module/experience/experience-list')
  expect(await app.screen.locator('.popup').count()).toBe(0)
})

test('trial order: coupon and balance follow the quote', async () => {
  const Data = {
    CanDelivery: '1',
    TotalAmount: '20.00',
    NeedPayAmount: '12.00',
    CouponCodeID: '7',
    FaceValue: '5.00',
    IsEnableBalancePay: '1',
    BalanceNeedPayAmount: '12.00',
    UseBalanceAmount: '0.00',
    AccountDetail: { AccountUsableAmount: '100.00' }
  }
  const app = await openApp(list, { as: 'farmer', answers: { 'tarvex.trial.settlement.get': { reply: { Data } } } })
  await buy(app, '苦参碱')
  await app.tap('账户余额')
  await app.see('暂不使用余额')
  await app.screen.locator('.asset').getByText('使用余额', { exact: true }).click()
  await app.see('剩余应付金额￥ 0.00')
  await popup(app).getByRole('textbox', { name: '使用余额' }).fill('50')
  await popup(app).getByRole('textbox', { name: '使用余额' }).blur()
  await app.see('订单金额已满额抵扣')
  await app.tap('确定')
  expect(await app.sent('tarvex.trial.settlement.get', 2)).toMatchObject({ MemberUseBalance: '12.00', CouponCodeID: 7 })
  await app.tap('账户余额')
  await app.tap('暂不使用余额')
  await app.gone('剩余应付金额')
  expect(await app.sent('tarvex.trial.settlement.get', 3)).toMatchObject({ MemberUseBalance: '0.00' })
})

test('trial order: a balance chosen while a new count is being priced is used', async () => {
  const price = 'tarvex.trial.settlement.get'
  const app = await openApp(list, { as: 'farmer' })
  await buy(app, '枯草芽孢杆菌')
  await app.see('去支付')
  await app.answer(price, { delay: 'held', times: 1 })
  await popup(app).getByLabel('增加').click()
  await app.sent(price, 2)
  await app.tap('账户余额')
  await app.screen.locator('.asset').getByText('使用余额', { exact: true }).click()
  await app.tap('确定')
  await app.gone('暂不使用余额')
  await app.release(price)
  expect(await app.sent(price, 3)).toMatchObject({ HasModifyAmount: 1, MemberUseBalance: '9.90' })
})

test('trial order: paying while the service refuses the count shows the refusal and creates no order', async () => {
  const app = await openApp(list, { as: 'farmer' })
  await buy(app, '枯草芽孢杆菌')
  await app.see('去支付')
  await app.answer('tarvex.trial.settlement.get', { reply: { ErrMsg: '商品库存不足' }, delay: 'held', times: 1 })
  await popup(app).getByLabel('增加').click()
  await app.sent('tarvex.trial.settlement.get', 2)
  await app.tap('去支付')
  await app.release('tarvex.trial.settlement.get')
  await app.see('商品库存不足')
  await dialogButton(app)
  expect(await app.received(order)).toHaveLength(0)
  await app.tap('去支付')
  await app.at('page-mall/pay-order/pay-order')
  expect(await app.sent(order)).toMatchObject({ GoodsCount: 1 })
})

test('trial order: no order is created if the service refuses to price a new address', async () => {
  const price = 'tarvex.trial.settlement.get'
  const quote = { CanDelivery: 1, TotalAmount: '20.00', IsEnableBalancePay: 1, UseBalanceAmount: '3.00' }
  const app = await openApp(list, {
    as: 'farmer',
    answers: { [price]: { reply: { Data: { ...quote, NeedPayAmount: '17.00' } } } }
  })
  await buy(app, '苦参碱')
  await popup(app).getByText('17.00').waitFor()
  await app.answer(price, { reply: { ErrMsg: '该地区暂不参加体验' } })
  await popup(app).getByText('寿光市').click()
  await app.tap('王小海')
  await app.see('该地区暂不参加体验')
  expect(await app.sent(price)).toMatchObject({ MemberUseBalance: '3.00' })
  await dialogButton(app)
  await app.gone('该地区暂不参加体验')
  await app.tap('去支付')
  await app.see('该地区暂不参加体验')
  expect(await app.received(order)).toEqual([])
})

test('trial order: without attributes the order is for the tapped item', async () => {
  const answers = { 'tarvex.trialgoods.attrlist.get': { reply: { ErrMsg: '服务繁忙' } } }
  const app = await openApp(list, { as: 'farmer', answers })
  await buy(app, '苦参碱')
  await app.tap('去支付')
  expect(await app.sent(order)).toMatchObject({ GoodsID: 51601, GoodsCount: 1 })
})

test('trial order: a refused count is reset; at the purchase limit the usual price is offered', async () => {
  const app = await openApp(list, { as: 'farmer' })
  await buy(app, '枯草芽孢杆菌')
  await app.see('去支付')
  await app.answer('tarvex.trial.settlement.get', { reply: { ErrMsg: '库存紧张，限购1件' }, times: 1 })
  await popup(app).getByLabel('增加').click()
  await app.see('库存紧张，限购1件')
  await dialogButton(app)
  expect(await popup(app).getByLabel('数量').inputValue()).toBe('1')
  await app.answer(order, { reply: { ErrMsg: '已售完', Reason: 'Goods_Is_No_Buy', ErrCode: 20001 }, times: 1 })
  await app.tap('去支付')
  await app.see('已售完')
  await app.tap('确认')
  await popup(app).getByLabel('关闭').click()

  await buy(app, '钙镁硼锌')
  await app.see('您的购买数量已达上限')
  await app.tap('销售价购买')
  expect(await app.at('page-module/product-detail/product-detail')).toMatchObject({
    GoodsID: '53901',
    PromotionID: '1501'
  })
})

const entry = (CoreOrderID: number, more: object = {}) => ({
  CoreOrderID,
  TrialOrderID: CoreOrderID,
  TrialOrderStatusID: 1,
  CoreOrderStatusID: 5,
  CoreOrderStatus: '已完成',
  TotalTrialAmount: '9.90',
  IsAllowRefund: 1,
  IsFeedback: 1,
  TrialDetail: { ValidKeyword: '满意', InvalidKeyword: '不满意' },
  OrderGoodsList: [],
  ...more
})

test('trial feedback: a dialog says why it is not possible, and a refund needs a confirmation', async () => {
  const List = [
    entry(1, {}),
    entry(2, { CoreOrderStatusID: 4 }),
    entry(3, { TrialDetail: {}, TrialOrderStatusID: 2 }),
    entry(4, { IsFeedback: 0, DisabledFeedbackTips: '体验满3天后可反馈' })
  ]
  const app = await openApp('page-module/experience/experience-order?type=all', {
    as: 'farmer',
    answers: { 'tarvex.trialorder.list.get': { reply: { Data: { List } } } }
  })
  const feedback = (number: number, button = '体验反馈') =>
    app.screen
      .locator('.trial-order-card')
      .nth(number - 1)
      .getByText(button)
      .click()
  for (const [number, text, button] of [
    [2, '请确认收货后反馈体验'],
    [3, '该促销已被删除，无法反馈体验', '查看反馈'],
    [4, '体验满3天后可反馈']
  ] as const) {
    await feedback(number, button)
    await app.see(text)
    await dialogButton(app)
    await app.gone(text)
  }
  await feedback(1)
  await app.tap('提交')
  await app.see('请选择体验结果')
  await app.screen.getByRole('radio', { name: '不满意' }).click()
  await app.tap('提交')
  await app.see('后续该商品将无法购买')
  await app.answer('tarvex.trialorder.feedback.query', { reply: {} })
  await dialogButton(app)
  await app.see('反馈成功')
  expect(await app.sent('tarvex.trialorder.feedback.query')).toMatchObject({ TrialResultID: 2, TrialOrderID: 1 })
})

test('trial order: a missing invoice title is requested before the SMS code', async () => {
  const quote = {
    CanDelivery: 1,
    NeedPayAmount: '12.00',
    IsEnableBalancePay: 1,
    UseBalanceAmount: '3.00',
    IsUseVirtualAssetsVerify: 1,
    InvoiceApplyNode: 1,
    IsInvoiceRequired: 1
  }
  const app = await openApp(list, {
    as: 'farmer',
    answers: {
      'tarvex.trial.settlement.get': { reply: { Data: quote } },
      'tarvex.account.invoice.query': { reply: { Data: { InvoiceShowTypeList: [] } } }
    }
  })
  await buy(app, '苦参碱')
  await app.tap('去支付')
  await app.page.locator('.van-dialog').getByText('请选择发票抬头').waitFor()
  expect(await app.screen.getByText('获取验证码').count()).toBe(0)
})

test('trial order: the chosen invoice title stays when the invoice type changes', async () => {
  const app = await openApp(list, { as: 'farmer' })
  await buy(app, '苦参碱')
  await app.tap('请选择发票抬头')
  await app.screen.getByRole('button', { name: /^发票抬头/ }).click()
  await app.at('page-invoice/invoice-title/invoice-title')
  const title = '寿光市三元朱果蔬专业合作社'
  await app.tap(title)
  await app.at('page-module/experience/experience-list')
  await app.see(title)
  await app.tap('纸质普通发票')
  await app.see(title)
})
