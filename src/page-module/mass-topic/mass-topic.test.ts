import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
import { handOver } from '../../../test/sms'
import { routeText } from '../../platform/route-text'

const topic = {
  PromotionID: 1402,
  TopicTitle: '春耕备货节',
  MasterColor: '#1E9E4A',
  CategoryList: [
    { MassCategoryID: 3, CategoryName: '种子种苗' },
    { MassCategoryID: 4, CategoryName: '肥料农具' }
  ]
}
const openTopic = (as?: 'farmer') =>
  openApp(routeText('page-module/mass-topic/mass-topic', { pageParams: topic }), { as })
const change = 'tarvex.mass.cartgoods.add'
const popup = (app: App) => app.screen.locator('.popup')
const dialogButton = (app: App) => app.page.locator('.van-dialog__confirm').click()
const done = (app: App) => popup(app).getByText('确定', { exact: true }).click()

test('bulk topic: a farmer reaches the target and orders', async () => {
  const app = await openTopic('farmer')
  await app.tap('未满足条件')
  await app.see('方可结算')
  await dialogButton(app)

  await app.tap('硬粉番茄种子')
  const [small, large] = [0, 1].map(index => popup(app).getByLabel('数量').nth(index))
  await small!.fill('4')
  await large!.fill('5')
  await large!.blur()
  await done(app)
  await app.see('不能加入购物车，确定离开？')
  await app.page.locator('.van-dialog__cancel').click()
  await small!.fill('16')
  await done(app)
  expect(await app.sent(change)).toMatchObject({
    Page: 'goods',
    PromotionID: 1402,
    CartGoods: [
      { GoodsID: 50101, GoodsCount: 16 },
      { GoodsID: 50102, GoodsCount: 5 }
    ]
  })
  await app.see('21 / 20')
  // The same total with other sizes is sent, too, and "back" includes the count that is being typed.
  await app.tap('硬粉番茄种子')
  await small!.fill('11')
  await large!.fill('10')
  await app.page.goBack()
  expect(await app.sent(change, 2)).toMatchObject({ CartGoods: [{ GoodsCount: 11 }, { GoodsCount: 10 }] })

  await app.tap('去购物车')
  await app.at('page-module/mass-cart/mass-cart')
  await app.see('已满足大货促销条件')
  await expect.poll(() => app.screen.locator('.bar .price-view').innerText()).toBe('￥3,338.80')
  await app.answer('tarvex.mass.cartgoods.uncheck', { reply: { ErrMsg: '服务繁忙' }, times: 1 })
  await app.tap('全选')
  await app.see('服务繁忙')
  await expect.poll(() => app.screen.getByRole('checkbox', { name: '全选' }).getAttribute('aria-checked')).toBe('true')

  await app.tap('去结算')
  await app.at('page-module/mass-order/mass-order')
  await app.tap('去支付')
  await app.at('page-mall/pay-order/pay-order')
  expect(await app.sent('tarvex.mass.order.add')).toMatchObject({
    PromotionID: 1402,
    AddressID: 1,
    DeliveryModeID: 3,
    Amount: '0.00',
    Score: ''
  })
})

test('bulk order: the amount due is the price less coupon and balance', async () => {
  const app = await openTopic('farmer')
  const count = popup(app).getByLabel('数量')
  await app.tap('薄皮甜瓜')
  await count.click()
  await app.page.keyboard.type('12')
  expect(await count.inputValue()).toBe('12')
  await popup(app).getByText('已选 12 / 20').waitFor()
  // The minimum replaces a smaller count, and the user can see it before it is sent.
  await count.fill('1')
  await done(app)
  await app.see(/最少购买/)
  expect(await app.received(change)).toEqual([])
  await count.fill('24')
  // A refused count stays in the popup, to be sent again.
  await app.answer(change, { reply: { ErrMsg: '服务繁忙' }, times: 1 })
  await done(app)
  await app.see('服务繁忙')
  expect(await count.inputValue()).toBe('24')
  await done(app)
  await app.see('24 / 20')

  // The open list shows the counts of the service, also after a refusal and on return from the cart.
  await app.tap('商品明细')
  await app.answer(change, { reply: { ErrMsg: '库存不足' }, times: 1 })
  await popup(app).getByLabel('增加').click()
  await app.see('库存不足')
  await expect.poll(() => count.inputValue()).toBe('24')
  await popup(app).getByText('去购物车').click()
  await app.at('page-module/mass-cart/mass-cart')
  await app.screen.getByLabel('增加').click()
  await app.sent(change, 4)
  await app.page.goBack()
  await expect.poll(() => count.inputValue()).toBe('25')

  await popup(app).getByText('去购物车').click()
  await app.tap('去结算')
  await app.see('-￥10.00')
  await app.tap('账户余额')
  // The row behind the popup has the same text.
  await popup(app).getByText('使用余额', { exact: true }).click()
  // 25 × 33.83, less 10.00 (coupon) and 164.20 (balance)
  await app.see('剩余应付金额￥ 671.55')
  await done(app)
  const due = app.screen.locator('.foot-bar .price-view')
  await expect.poll(() => due.innerText()).toBe('￥671.55')
  await app.tap('去支付')
  await app.tap('获取验证码')
  await app.see('已发送')
  await app.screen.getByPlaceholder('请输入验证码').fill(String(await app.control({ sentCode: '13800000001' })))
  await done(app)
  await app.at('page-mall/pay-order/pay-order')
  await app.see(/671\.55/)
})

test.each([
  ['page-module/mass-topic/mass-topic', 'tarvex.mass.goods.list.get', { AttributeValue: [], length: 6 }],
  ['page-module/experience/experience-list', 'tarvex.trial.goods.list.get', { AttributeValue: [] }]
])('%s: a search sends the offered attributes back', async (route, list, more) => {
  const offered = { AttributeTitle: '规格', AttributeValues: ['1kg'] }
  const Data = { GoodsList: [], FilterList: { GoodsAttribute: [offered] } }
  const app = await openApp(routeText(route, { pageParams: topic }), { answers: { [list]: { reply: { Data } } } })
  await app.see('暂无商品')
  await app.screen.getByPlaceholder('请输入商品名称').fill('种子')
  await app.page.keyboard.press('Enter')
  expect((await app.sent(list, 2)).GoodsAttribute).toEqual([{ ...offered, ...more }])
})

test('bulk order: removing the points raises the amount due and keeps the balance', async () => {
  const settlement = 'tarvex.mass.settlement.get'
  const app = await openApp(routeText('page-module/mass-order/mass-order', { pageParams: { PromotionID: 1401 } }), {
    as: 'farmer'
  })
  const due = () => app.screen.locator('.foot-bar .price-view').innerText()
  await app.see('去支付')
  await app.tap('积分')
  await app.screen.getByRole('textbox', { name: '使用积分' }).fill('100')
  await done(app)
  await app.see('-￥10.00')
  // 680.00, less 10.00 (points) and 164.20 (balance)
  await expect.poll(due).toBe('￥505.80')
  await app.tap('积分')
  await app.tap('暂不使用积分')
  await done(app)
  await expect.poll(due).toBe('￥515.80')
  expect(await app.sent('tarvex.cart.usevirtualassets', 2)).toMatchObject({ Score: 0, CartTypeID: '2' })
  expect(await app.sent(settlement)).toMatchObject({ HasModifyScore: 1 })
})

test.each([
  [routeText('page-module/mass-order/mass-order', { pageParams: { PromotionID: 1401 } }), 'tarvex.mass.settlement.get'],
  ['page-person/redeem/creat-order-redeem?GoodsID=55901&GoodsCount=1', 'tarvex.score.settlement.get']
])('%s: a member without an address can add one, even if the service refuses a price', async (order, price) => {
  const answers = { [price]: { reply: { ErrMsg: '请选择收货地址' } } }
  const app = await openApp(order, { as: 'newcomer', answers })
  await app.tap('取消')
  await app.tap('新增地址')
  await app.at('page-mall/address-detail/address-detail')
})

test('bulk topic: quick taps on "+" send only the first and the last count; a guest is sent to sign-in', async () => {
  const app = await openTopic('farmer')
  await app.tap('薄皮甜瓜')
  await popup(app).getByLabel('增加').click()
  expect(await popup(app).getByLabel('数量').inputValue()).toBe('10')
  await done(app)
  await app.see('10 / 20')
  await app.tap('商品明细')
  await app.answer(change, { delay: 'held', times: 1 })
  for (let tap = 0; tap < 5; tap++) await popup(app).getByLabel('增加').click()
  await app.release(change)
  await app.see('15 / 20')
  expect(
    (await app.received(change)).map(({ params }) => (params.CartGoods as { GoodsCount: number }[])[0]!.GoodsCount)
  ).toEqual([10, 11, 15])

  const guest = await openTopic()
  await guest.tap('薄皮甜瓜')
  await guest.page.waitForURL(/login/)
})

test('bulk topic: the list of chosen goods waits for a count that is still being sent', async () => {
  const app = await openTopic('farmer')
  await app.tap('薄皮甜瓜')
  await popup(app).getByLabel('增加').click()
  await app.answer(change, { delay: 'held', times: 1 })
  await popup(app).getByLabel('关闭').click()
  await app.tap('商品明细')
  await app.release(change)
  await popup(app).getByText('薄皮甜瓜').waitFor()
  expect(await popup(app).getByText('暂无商品').count()).toBe(0)
})

test('bulk cart: below the minimum "+" updates the missing count, and only "-" asks whether to remove the goods', async () => {
  const cart = 'tarvex.mass.cartgoods.list'
  const part = (GoodsID: number, GoodsCount: number) => ({
    GoodsDetail: { GoodsID, GoodsAliasName: '番茄种子', GoodsStatusID: 1, Price: '9.00' },
    MassPrice: '8.00',
    GoodsCount,
    StockCount: 50,
    CanDelivery: 1,
    IsChecked: 1
  })
  const reply = (TargetText: string, first: number) => ({
    Data: {
      ReachStandard: 0,
      GoodsList: [
        {
          MassGoodsID: 1,
          IsCombine: 1,
          CombineName: '番茄种子 拼购',
          CombineGoodsList: [part(1, first), part(2, 4)],
          MinBuyCount: 10,
          IsChecked: 1,
          TargetText
        }
      ]
    }
  })
  const app = await openApp(routeText('page-module/mass-cart/mass-cart', { pageParams: topic }), {
    as: 'farmer',
    answers: { [cart]: { reply: reply('还差12件', 4) }, [change]: { reply: { Data: { ReachStandard: 0 } } } }
  })
  await app.see('还差12件')
  await app.answer(cart, { reply: reply('还差11件', 5) })
  await app.screen.getByLabel('增加').first().click()
  expect(await app.sent(change)).toMatchObject({ CartGoods: [{ GoodsCount: 5 }, { GoodsCount: 4 }] })
  await app.see('还差11件')
  await app.screen.getByLabel('减少').first().click()
  await app.see('促品数量低于起购数 10 件， 将被删除?')
})

test('bulk cart: "+" does not remove a sold-out item', async () => {
  const line = {
    MassGoodsID: 1,
    GoodsDetail: { GoodsID: 1, GoodsAliasName: '番茄种子', GoodsStatusID: 1, Price: '9.00' },
    MassPrice: '8.00',
    MinBuyCount: 5,
    GoodsCount: 5,
    StockCount: 0
  }
  const app = await openApp(routeText('page-module/mass-cart/mass-cart', { pageParams: topic }), {
    as: 'farmer',
    answers: { 'tarvex.mass.cartgoods.list': { reply: { Data: { GoodsList: [line] } } } }
  })
  await app.screen.getByLabel('增加').click()
  await app.see('商品暂无库存')
  expect(await app.screen.getByLabel('数量').inputValue()).toBe('5')
  expect(await app.received(change)).toEqual([])
})

test('bulk cart: a change made while the cart reloads is kept', async () => {
  const cart = 'tarvex.mass.cartgoods.list'
  const app = await openApp(routeText('page-module/mass-cart/mass-cart', { pageParams: { PromotionID: 1401 } }), {
    as: 'farmer'
  })
  const count = () => app.screen.getByLabel('数量').first().inputValue()
  await expect.poll(count).toBe('5')
  await app.answer(change, { delay: 'held', times: 1 })
  await app.screen.getByLabel('增加').first().click()
  await app.sent(change)
  await app.call('/src/platform/pages.ts', 'refreshTop')
  await app.page.waitForTimeout(500)
  await app.release(change)
  await app.sent(cart, 2)
  await app.page.waitForTimeout(300)
  expect(await count()).toBe('6')

  // A reply to a request from before the change is ignored.
  const before = { reply: { Data: { GoodsList: [] } }, delay: 'held', times: 1 } as const
  await app.answer(cart, before)
  await app.call('/src/platform/pages.ts', 'refreshTop')
  await app.sent(cart, 3)
  await app.screen.getByLabel('增加').first().click()
  await app.sent(change, 2)
  await app.release(cart)
  await app.sent(cart, 4)
  await app.page.waitForTimeout(300)
  expect(await count()).toBe('7')

  await app.answer(cart, { delay: 'held', times: 1 })
  await app.call('/src/platform/pages.ts', 'refreshTop')
  await app.sent(cart, 5)
  await app.tap('编辑商品')
  await app.tap('删除')
  await app.release(cart)
  await app.page.waitForTimeout(300)
  await dialogButton(app)
  await app.see('购物车空空如也')
})

test('bulk cart: a count or tick that cannot be sent is reset at once', async () => {
  const app = await openApp(routeText('page-module/mass-cart/mass-cart', { pageParams: { PromotionID: 1401 } }), {
    as: 'farmer'
  })
  const count = () => app.screen.getByLabel('数量').first().inputValue()
  await expect.poll(count).toBe('5')
  await app.page.context().setOffline(true)
  await app.screen.getByLabel('增加').first().click()
  await app.see('未连接到服务器')
  await expect.poll(count).toBe('5')
  const tick = app.screen.locator('.bulk-line').getByRole('checkbox').first()
  await tick.click()
  await app.page.waitForTimeout(300)
  expect(await tick.getAttribute('aria-checked')).toBe('true')
  // The order does not open while the cart cannot be loaded.
  await app.tap('去结算')
  await app.page.waitForTimeout(300)
  await app.at('page-module/mass-cart/mass-cart')
  await app.page.context().setOffline(false)
  await expect.poll(count).toBe('5')
  await app.tap('去结算')
  await app.at('page-module/mass-order/mass-order')
})

test('bulk cart: a refused count is reset, even if another item was changed right after it', async () => {
  const app = await openApp(routeText('page-module/mass-cart/mass-cart', { pageParams: { PromotionID: 1401 } }), {
    as: 'farmer'
  })
  const count = (index: number) => app.screen.getByLabel('数量').nth(index).inputValue()
  await expect.poll(() => count(0)).toBe('5')
  await app.answer(change, { reply: { ErrMsg: '超出限购数量' }, delay: 'held', times: 1 })
  for (const index of [0, 1]) await app.screen.getByLabel('增加').nth(index).click()
  await app.release(change)
  await app.sent(change, 2)
  await expect.poll(() => count(0)).toBe('5')
  expect(await count(1)).toBe('16')
})

test('bulk cart and topic: setting a count to 0 asks before the next screen opens', async () => {
  const app = await openApp(routeText('page-module/mass-cart/mass-cart', { pageParams: { PromotionID: 1401 } }), {
    as: 'farmer'
  })
  await app.screen.getByLabel('数量').first().fill('0')
  const { x, y } = (await (await app.see('去结算')).boundingBox())!
  await app.page.touchscreen.tap(x + 20, y + 10)
  await app.see('将被删除?')
  await dialogButton(app)
  await expect.poll(() => app.screen.getByLabel('数量').count()).toBe(1)
  await app.tap('去结算')
  await app.at('page-module/mass-order/mass-order')

  const topic = await openApp(routeText('page-module/mass-topic/mass-topic', { pageParams: { PromotionID: 1401 } }), {
    as: 'farmer'
  })
  await topic.tap('商品明细')
  await popup(topic).getByLabel('数量').first().fill('0')
  await popup(topic).getByText('去购物车').tap()
  await topic.see('将被删除?')
  await dialogButton(topic)
  await expect.poll(() => popup(topic).getByLabel('数量').count()).toBe(1)
  await popup(topic).getByText('去购物车').click()
  await topic.at('page-module/mass-cart/mass-cart')
})

test('bulk order: does not ask about a county chosen while browsing', async () => {
  const app = await openTopic('farmer')
  const county = { ProvinceID: 610000, CityID: 610400, CountyID: 610431, CountyName: '武功县', Address: '武功县' }
  await app.call('/src/store.ts', 'setState', 'adressRecordInfo', county)
  await app.open(routeText('page-module/mass-order/mass-order', { pageParams: { PromotionID: 1401 } }))
  await app.see('我要开票')
  expect(await app.page.getByText('您在浏览中选择了').count()).toBe(0)
})

test('bulk topic: shows a change that was still being sent when the user left the cart', async () => {
  const app = await openApp(routeText('page-module/mass-topic/mass-topic', { pageParams: { PromotionID: 1401 } }), {
    as: 'farmer'
  })
  await app.see('￥192.50')
  await app.tap('去购物车')
  await app.at('page-module/mass-cart/mass-cart')
  await app.answer(change, { delay: 'held', times: 1 })
  await app.screen.getByLabel('增加').first().click()
  await app.sent(change)
  await app.page.goBack()
  await app.at('page-module/mass-topic/mass-topic')
  await app.sent('tarvex.mass.goods.list.get', 2)
  await app.release(change)
  await app.see('￥231.00')
})

test('bulk cart: unsent changes are dropped when another member signs in', async () => {
  const cart = routeText('page-module/mass-cart/mass-cart', { pageParams: { PromotionID: 1401 } })
  const app = await openApp(cart, { as: 'farmer', phone: 'web' })
  await app.answer(change, { delay: 'held', times: 1 })
  for (const index of [0, 1]) await app.screen.getByLabel('增加').nth(index).click()
  await app.sent(change)
  await handOver(app, '13800000002')
  await app.release(change)
  await app.open(cart)
  await app.see('购物车空空如也')
})

test.each([
  ['bulk topic', routeText('page-module/mass-topic/mass-topic', { pageParams: topic }), '种子种苗', 'goods.list.get'],
  ['groups', 'page-exchange/group-list/group-list?ParentID=100', '瓜果', 'topcategory.chatgroup.list.get']
])('%s: the chosen category stays after the app was in the background', async (_name, screen, category, list) => {
  const app = await openApp(screen, { as: 'farmer' })
  const chosen = () => app.screen.locator('[aria-selected=true], [aria-current=true]').allInnerTexts()
  await app.screen
    .getByRole('tab', { name: category })
    .or(app.screen.getByRole('button', { name: category }))
    .click()
  const loads = async () => (await app.received()).filter(({ action }) => action.endsWith(list)).length
  await expect.poll(loads).toBe(2)
  for (const state of ['hidden', 'visible']) {
    await app.page.evaluate(
      `Object.defineProperty(document, 'visibilityState', { configurable: true, value: '${state}' }); document.dispatchEvent(new Event('visibilitychange'))`
    )
  }
  await expect.poll(loads).toBe(3)
  expect(await chosen()).toEqual([category])
})
