import { expect, test } from 'vitest'
import { openApp, type App, type AppOptions } from '../../../test/app'

const goods = (GoodsID: number, options: AppOptions = { as: 'farmer' }) =>
  openApp(`/page-module/product-detail/product-detail?GoodsID=${GoodsID}&InnerBuyID=0`, options)
/** Taps a button of the popup, not the one with the same text in the bar below. */
const confirm = (app: App, name: string) => app.screen.locator('.popup').getByRole('button', { name }).click()
const order = 'page-mall/creat-order/creat-order'
const add = 'tarvex.cart.info.add'

test('item: receive a coupon, choose a size, add it to the cart and buy', async () => {
  const app = await goods(52801)
  await app.see('到手价')
  await app.see('运费￥12.00')
  await app.tap('领取')
  await app.tap('点击领取')
  await app.see('已领取')
  await app.tap('确定')
  await app.gone('优惠')

  await app.tap('加入购物车')
  await app.tap('10kg')
  await app.see('￥89.00')
  for (let times = 0; times < 2; times++) await app.screen.getByRole('button', { name: '增加' }).click()
  await confirm(app, '加入购物车')
  await app.see('添加成功')
  expect(await app.sent(add)).toMatchObject({
    GoodsID: 52802,
    Count: 3,
    BuyNow: 0,
    SourceName: 'Goods',
    PromotionID: '',
    ProvinceID: 370000,
    CountyID: 370783
  })
  // The screen now shows the added size, which is not among the favourites.
  await app.see(/^10kg,/)
  await app.see(/^关注$/)
  await expect.poll(() => app.screen.locator('.count-badge').innerText()).toBe('17')

  await app.tap('立即购买')
  await confirm(app, '立即购买')
  const { goods: lines, ...query } = await app.at(order)
  expect(lines).toMatch(/^\d+$/)
  expect(query).toEqual({ detailType: '立即购买', goodDetailType: '1', DrawLotsID: '', GroupBuyRuleID: '' })
  expect(await app.sent(add, 2)).toMatchObject({ GoodsID: 52802, Count: 1, BuyNow: 1 })
})

async function confirmLostReply(app: App): Promise<void> {
  await app.see(/没有收到结果/)
  await app.page.locator('.van-dialog__confirm').click()
  await app.gone(/没有收到结果/)
}

test('item: after lost replies the screen shows the real state, and only "立即购买" can be sent again', async () => {
  const actions = ['tarvex.favorite.change', 'tarvex.goods.coupon.receive', add]
  const lost = { fault: 'lost', times: 1 } as const
  const app = await goods(52801, { as: 'farmer', answers: Object.fromEntries(actions.map(name => [name, lost])) })
  await app.tap('已关注')
  await app.see(/^关注$/)
  await app.tap('领取')
  await app.tap('点击领取')
  await confirmLostReply(app)
  await app.see('已领取')
  await app.tap('确定')
  await app.tap('加入购物车')
  await confirm(app, '加入购物车')
  await confirmLostReply(app)
  await app.page.goBack()
  for (const name of actions) expect(await app.received(name)).toHaveLength(1)
  await app.see(/^关注$/)

  // The cart does not show a line that was created for a single order, so this request may be sent again.
  await app.answer(add, lost)
  await app.tap('立即购买')
  await confirm(app, '立即购买')
  await app.see('网络中断，操作没有成功，请重试')
  await confirm(app, '立即购买')
  await app.at(order)
})

test('item: only the size that the popup shows is added, and only once', async () => {
  const app = await goods(52801)
  await app.tap('加入购物车')
  await app.see('20kg')
  await app.answer('tarvex.clicklist.attr.get', { delay: 'held', times: 1 })
  await app.tap('20kg')
  await confirm(app, '加入购物车')
  await app.see('正在查询所选规格，请稍候')
  await app.release('tarvex.clicklist.attr.get')
  await app.see('￥168.00')
  // The tip about bulk prices fails to load, which does not matter.
  await app.answer('tarvex.mass.tips.get', { fault: 'broken' })
  await app.screen.locator('.popup').getByRole('button', { name: '加入购物车' }).dblclick()
  await app.see('添加成功')
  expect((await app.received(add)).map(({ params }) => params.GoodsID)).toEqual([52803])
})

const inHours = (hours: number) =>
  new Date(Date.now() + (hours + 8) * 3600000).toISOString().slice(0, 19).replace('T', ' ')
const query = 'tarvex.goods.info.query'

test('item: replies that arrive while choosing do not change the chosen size and count', async () => {
  const flashDetail = { PromotionID: 1, FlashPrice: '9.90', StartTime: inHours(-1), EndTime: inHours(50 / 3600) }
  const app = await goods(52801, {
    as: 'farmer',
    answers: { 'tarvex.goods.campaign.list.get': { reply: { Data: { flashDetail } } } }
  })
  await app.see('距离结束仅剩')
  const popup = app.screen.locator('.popup')
  const more = popup.getByRole('button', { name: '增加' })
  await app.tap('加入购物车')
  await app.tap('10kg')
  await app.see('商品编号：52802')
  // The screen is still loading the added size when another one is chosen.
  await app.answer(query, { delay: 'held', times: 1 })
  await confirm(app, '加入购物车')
  await app.see('添加成功')
  await app.tap('立即购买')
  await app.answer('tarvex.clicklist.attr.get', { delay: 'held', times: 1 })
  await app.tap('20kg')
  await more.click()
  await more.click()
  await app.release('tarvex.clicklist.attr.get')
  await app.see('商品编号：52803')
  await app.release(query)
  // Then the flash sale ends. The app corrects a clock that is wrong by more than a minute. So do not use `clock.install`,
  // which shows the year 1970 for a moment.
  await app.page.evaluate(() => {
    const { now } = Date
    Date.now = () => now() + 50000
  })
  await app.sent(query, 3)
  await expect.poll(() => popup.locator('.facts').innerText()).toMatch(/￥151\.20.*商品编号：52803/s)
  expect(await popup.getByLabel('数量').inputValue()).toBe('3')
  await confirm(app, '立即购买')
  await app.at(order)
  expect(await app.sent(add, 2)).toMatchObject({ GoodsID: 52803, Count: 3, BuyNow: 1 })
  // The screen shows the ordered size only after the return, because the checkout is loading.
  expect((await app.received(query)).map(({ params }) => params.GoodsID)).toEqual(['52801', 52802, 52802])
  await app.page.goBack()
  expect(await app.sent(query, 4)).toMatchObject({ GoodsID: 52803 })
})

test('item: the colour that was tapped last is bought, for the chosen address', async () => {
  const app = await goods(54601)
  await app.tap('送至')
  await app.screen.locator('.popup').getByText('普集街道农资超市').click()
  await app.answer(query, { delay: 'held', times: 1 })
  await app.screen.getByRole('button', { name: '绿色' }).click()
  await app.tap('立即购买')
  await app.see('商品编号：54602')
  await confirm(app, '立即购买')
  await app.at(order)
  expect(await app.sent(add)).toMatchObject({ GoodsID: 54602, CountyID: 610431 })

  await app.open('/page-module/product-detail/product-detail?GoodsID=55801')
  await app.see('体验价')
  await app.answer(query, { delay: 'held', times: 1 })
  await app.screen.getByRole('button', { name: '军绿' }).click()
  await app.screen.locator('.goods-bar').getByText('体验价').click()
  expect(await app.sent('tarvex.trial.settlement.get')).toMatchObject({ GoodsID: 55807 })
})

test('item: a colour that failed to load is loaded again, and cannot be bought before', async () => {
  const app = await goods(54601, {
    as: 'farmer',
    answers: { 'tarvex.address.list.get': { fault: 'broken', times: 2 } }
  })
  await app.see(/^红色,/)
  await app.screen.getByRole('button', { name: '绿色' }).click()
  // The failed requests are repeated, and the colour stays selected.
  expect(await app.sent(query, 3)).toMatchObject({ GoodsID: 54602 })
  await app.see(/^绿色,/)
  await app.answer(query, { fault: 'broken', times: 4 })
  await app.screen.getByRole('button', { name: '红色' }).click()
  await app.tap('立即购买')
  await app.see('未连接到服务器')
  await app.gone('加载中')
  expect(await app.screen.getByText('商品编号').count()).toBe(0)
  await app.see(/^红色,/)
  await app.tap('立即购买')
  await app.see('商品编号：54601')
})

test('item: without the list of sizes nothing is bought, and a tap loads the list again', async () => {
  const list = 'tarvex.attrlist.goods.get'
  const app = await goods(52801, { as: 'farmer', answers: { [list]: { reply: { ErrMsg: '服务繁忙' }, times: 1 } } })
  await app.see('服务繁忙')
  await app.tap('立即购买')
  await confirm(app, '立即购买')
  await app.see('正在查询所选规格，请稍候')
  await app.tap('20kg')
  await app.see('商品编号：52803')
  expect(await app.received(add)).toEqual([])
})

test('item: a tip about bulk prices is shown before the checkout opens', async () => {
  const app = await goods(53801, {
    as: 'farmer',
    answers: { 'tarvex.mass.tips.get': { reply: { Data: { Tips: '再买2件可享批发价' } } } }
  })
  await app.tap('立即购买')
  await confirm(app, '立即购买')
  await app.see('再买2件可享批发价')
  await app.tap('我知道了')
  await app.at(order)
})

test('group buy: the price follows the chosen group size, and closing the popup ends the choice', async () => {
  const app = await goods(53001)
  await app.see('查看全部拼团 >')
  await app.screen.locator('.goods-bar').getByText('去拼团').click()
  await app.see(/还差\s2\s人 立即成团发货/)
  await app.tap('5人团')
  await app.screen.locator('.popup').getByText('106').waitFor()
  await app.screen.getByRole('button', { name: '关闭' }).click()
  await app.tap('直接购买')
  await app.gone('拼团类型')
  await confirm(app, '立即购买')
  expect(await app.at(order)).toMatchObject({ goodDetailType: '1', GroupBuyRuleID: '' })

  await app.page.goBack()
  await app.screen.locator('.goods-bar').getByText('去拼团').click()
  await app.tap('10人团')
  await app.tap('50kg')
  await app.screen.locator('.popup').getByText('187').waitFor()
  await app.tap('立即拼团')
  expect(await app.at(order)).toMatchObject({ goodDetailType: '2', detailType: '立即拼团', GroupBuyRuleID: '5013' })
  expect(await app.sent(add, 2)).toMatchObject({ GoodsID: 53002, PromotionID: 501, BuyNow: 1 })
})

test('group buy: ordering waits for the rules of the chosen size', async () => {
  const app = await goods(53001)
  await app.screen.locator('.goods-bar').getByText('去拼团').click()
  await app.see(/还差\s2\s人/)
  const text = (hours: number) =>
    new Date(Date.now() + (hours + 8) * 3600000).toISOString().slice(0, 19).replace('T', ' ')
  const rule = {
    GroupBuyRuleID: 77,
    GoodsPrice: '190.00',
    PurchaserCount: 4,
    GroupDetail: { LeftPurchaserCount: 3, PurchaserCount: 1 }
  }
  const groupBuyDetail = {
    PromotionID: 599,
    PromotionName: '大袋拼团',
    StartTime: text(-1),
    EndTime: text(30),
    RoundTypeID: 2,
    RuleList: [rule]
  }
  await app.answer('tarvex.goods.campaign.list.get', { delay: 'held', times: 1, reply: { Data: { groupBuyDetail } } })
  await app.tap('50kg')
  await app.see('商品编号：53002')
  await app.tap('立即拼团')
  await app.see('正在查询所选规格，请稍候')
  await app.release('tarvex.goods.campaign.list.get')
  await app.screen.locator('.popup').getByText('190').waitFor()
  await app.tap('立即拼团')
  expect(await app.at(order)).toMatchObject({ goodDetailType: '2', GroupBuyRuleID: '77' })
  expect((await app.received(add)).map(({ params }) => [params.GoodsID, params.PromotionID])).toEqual([[53002, 599]])
})

test('trial: orders the chosen size, and returns to the last one if a size is sold out', async () => {
  const app = await goods(54501)
  await app.tap('已选')
  await app.tap('12Ah')
  await app.see('商品编号：54502')
  await confirm(app, '体验价')
  await app.see('确认订单')
  expect(await app.sent('tarvex.trial.settlement.get')).toMatchObject({ GoodsID: 54502, GoodsCount: 1 })
  await app.tap('18L')
  await app.see('暂无库存')
  await app.tap('我知道了')
  await app.see('商品编号：54502')
  expect(await app.screen.locator('.trial-order .value.on').allInnerTexts()).toEqual(['16L', '12Ah'])
  await app.tap('去支付')
  await app.at('page-mall/pay-order/pay-order')
  expect(await app.sent('tarvex.trial.order.add')).toMatchObject({ GoodsID: 54502, GoodsCount: 1 })
})

test('trial: the count is that of the trial, not the minimum of an ordinary order', async () => {
  const app = await goods(55101)
  await app.tap('已选')
  await confirm(app, '体验价')
  await app.see('确认订单')
  expect(await app.sent('tarvex.trial.settlement.get')).toMatchObject({ GoodsCount: 10 })
  await app.screen.locator('.trial-order').getByLabel('减少').click()
  expect(await app.screen.locator('.trial-order').getByLabel('数量').inputValue()).toBe('10')
})

test.each([
  ['final price', 52801, '立即购买', '10kg', '￥80.10'],
  ['flash sale', 52601, '立即购买', '0.5L', '￥53.47'],
  ['draw', 53601, '立即购买', '25kg', '￥49.00'],
  ['group buy', 53001, '去拼团', '50kg', '￥217.55']
])('item (%s): the checkout shows the chosen size, count and price', async (_way, id, way, pack, price) => {
  const app = await goods(id)
  await app.screen.locator('.goods-bar').getByText(way).click()
  await app.tap(pack)
  const popup = app.screen.locator('.popup')
  await expect.poll(() => popup.locator('.facts').innerText()).toContain(price)
  await popup.getByRole('button', { name: '增加' }).click()
  await popup.locator('.popup-bottom button').click()
  await app.at(order)
  await app.see('× 2')
  const text = await app.screen.locator('main').innerText()
  expect(text).toContain(pack)
  expect(text).toContain(price)
})

test('combined item: its parts are ordered as chosen, without other lines of the cart', async () => {
  const app = await goods(52701)
  await app.tap('立即购买')
  await app.see('选择加购商品')
  await confirm(app, '立即购买')
  await app.at(order)
  await app.see('0.01%芸苔素内酯 保花保果')
  expect((await app.screen.getByText(/^× \d+$/).allInnerTexts()).filter(text => text !== '× 12')).toEqual([
    '× 1',
    '× 1',
    '× 1',
    '× 1'
  ])
})

test('item: sold out if the stock is below the minimum count', async () => {
  const Data = { ValidCount: 3, ProductValidCount: 3, DeliveryAmount: '0.00', IsSupportDelivery: 1 }
  const app = await goods(53101, { as: 'farmer', answers: { 'tarvex.goods.stock.get': { reply: { Data } } } })
  await app.tap('立即购买')
  await app.see('暂时缺货')
})

test('draw: book, draw a lot, and buy as a winner', async () => {
  const app = await goods(53201)
  await app.answer('tarvex.goods.campaign.drawlots.tobook', { fault: 'lost', times: 1 })
  await app.tap('立即预约')
  await confirmLostReply(app)
  await app.see('已预约')
  await app.open('/page-module/product-detail/product-detail?GoodsID=53501')
  await app.see('立即抽签')
  // The new state fails to load, and is loaded again automatically.
  await app.answer('tarvex.goods.campaign.list.get', { fault: 'broken', times: 2 })
  await app.tap('立即抽签')
  await app.see('已中签')
  await app.open('/page-module/product-detail/product-detail?GoodsID=53601')
  await app.tap('立即购买')
  await confirm(app, '立即购买')
  expect(await app.at(order)).toMatchObject({ goodDetailType: '3', DrawLotsID: '83' })
})

const someGroup = {
  PromotionID: 9,
  PromotionName: '拼团',
  StartTime: inHours(-1),
  EndTime: inHours(9),
  RuleList: [{ GroupBuyRuleID: 77, GoodsPrice: '5.00', PurchaserCount: 2, GroupDetail: { LeftPurchaserCount: 1 } }]
}
const wonLot = {
  DrawLotsID: 8,
  PromotionID: 9,
  FlowNode: 'DrawSell',
  RecordDetail: { DrawLotsRecordID: 1, IsWin: 1, CoreOrderID: 0 }
}
test.each([
  ['not sold alone, in a group buy', 56201, { groupBuyDetail: someGroup }, '去拼团', '立即拼团'],
  ['not sold alone, after winning a draw', 56201, { drawLotsDetail: wonLot }, '立即购买', '立即购买'],
  ['not yet on sale, after winning a draw', 55301, { drawLotsDetail: wonLot }, '立即购买', '立即购买']
])('item can be bought: %s', async (_what, id, Data, way, button) => {
  const app = await goods(id, { as: 'farmer', answers: { 'tarvex.goods.campaign.list.get': { reply: { Data } } } })
  await app.tap(way)
  await confirm(app, button)
  expect(await app.sent(add)).toMatchObject({ GoodsID: id, PromotionID: 9, BuyNow: 1 })
})

test('package: the chosen one is added as a single cart line', async () => {
  const app = await goods(53801, {
    as: 'farmer',
    answers: { 'tarvex.address.list.get': { fault: 'broken', times: 2 } }
  })
  await app.tap('保花套装')
  await app.see('￥24.90')
  // The failed requests are repeated.
  await app.sent('tarvex.goods.campaign.list.get', 2)
  await app.see('送至')
  await app.screen.locator('.packages').getByText('加入购物车').click()
  await app.see('添加成功')
  const sent = await app.sent(add)
  expect(sent).toMatchObject({ PackageID: 72, Count: 1, SourceName: 'Package', BuyNow: 0 })
  expect(sent).not.toHaveProperty('PromotionID')
})

test('points item: the count is limited by the points, and a toast or dialog says what prevents the order', async () => {
  const app = await goods(55901)
  await app.tap('立即兑换')
  await app.screen.getByRole('textbox', { name: '数量' }).fill('9')
  await app.screen.getByRole('textbox', { name: '数量' }).blur()
  await app.see('当前账户积分最多兑换5件')
  await confirm(app, '立即兑换')
  expect(await app.at('page-person/redeem/creat-order-redeem')).toEqual({ GoodsID: '55901', GoodsCount: '5' })
  await app.open('/page-module/product-detail/product-detail?GoodsID=56001')
  await app.tap('立即兑换')
  await app.see('该积分商品有运费，请联系客服处理')
  await app.tap('我知道了')
  // A combined item that is paid with points is ordered as a whole.
  await app.open('/page-module/product-detail/product-detail?GoodsID=56801')
  await app.tap('立即兑换')
  await confirm(app, '立即兑换')
  expect(await app.at('page-person/redeem/creat-order-redeem')).toEqual({ GoodsID: '56801', GoodsCount: '1' })
  // The points do not even pay for one piece.
  await app.answer('tarvex.account.detail.get', { reply: { Data: { AccountDetail: { ScoreUsableAmount: 1 } } } })
  await app.open('/page-module/product-detail/product-detail?GoodsID=55901')
  await app.tap('已选')
  await app.screen.getByLabel('增加').click()
  await confirm(app, '立即兑换')
  await app.see('当前账户积分不够兑换此商品')
})

test('item: the late reply for an earlier colour is ignored', async () => {
  const app = await goods(54601)
  await app.see('3种颜色')
  await app.answer('tarvex.goods.info.query', { delay: 'held', times: 1 })
  await app.screen.getByRole('button', { name: '绿色' }).click()
  await app.screen.getByRole('button', { name: '橙色' }).click()
  await app.see(/^橙色,/)
  await app.release('tarvex.goods.info.query')
  await app.page.waitForTimeout(300)
  await app.see(/^橙色,/)
})

test('item: the end of an offer reloads the item once', async () => {
  const text = (seconds: number) =>
    new Date(Date.now() + seconds * 1000 + 8 * 3600000).toISOString().slice(0, 19).replace('T', ' ')
  const offer = { PromotionID: 1, FlashPrice: '9.90', StartTime: text(-60), EndTime: text(10) }
  const campaigns = 'tarvex.goods.campaign.list.get'
  const app = await goods(53801, {
    as: 'farmer',
    answers: { [campaigns]: { reply: { Data: { flashDetail: { ...offer, PeriodLimitStr: '限购2件' } } } } }
  })
  await app.see('距离结束仅剩')
  await app.gone('距离结束仅剩')
  // The service ends the offer a moment later.
  await app.answer(campaigns, { reply: { Data: {} } })
  await app.gone('限购2件')
  await app.sent('tarvex.goods.info.query', 2)
  await app.page.waitForTimeout(2500)
  expect(await app.received('tarvex.goods.info.query')).toHaveLength(2)
})

test('sharing an item: the poster is saved as a photo, and its code opens the item', async () => {
  const app = await goods(52801)
  await app.screen.getByRole('button', { name: '分享' }).click()
  await app.tap('生成商品海报')
  const [saved] = await Promise.all([app.page.waitForEvent('download'), app.tap('保存图片')])
  expect(saved.suggestedFilename()).toMatch(/\.jpg$/)
  await app.see('保存成功')
  await app.open(
    `/page-module/product-detail/product-detail?scene=${encodeURIComponent('GoodsID=53001&InviterMemberID=1001')}`
  )
  await app.see('硫酸钾型复合肥 15-15-15')
})

test('item: a guest can choose, is sent to sign-in for the rest, and returns to the item', async () => {
  const app = await goods(55901, {})
  await app.tap('立即兑换')
  await app.see('数量')
  await app.open('/page-module/product-detail/product-detail?GoodsID=52801')
  await app.tap('加入购物车')
  await app.see('10kg')
  await confirm(app, '加入购物车')
  await app.at('page-person/login/login-accredit/login-accredit')
  await app.page.goBack()
  await app.open('/page-module/product-detail/product-detail?GoodsID=53001')
  await app.tap('关注')
  await app.at('page-person/login/login-accredit/login-accredit')
  await app.screen.getByRole('checkbox').first().click()
  await app.tap('手机号一键登录')
  await app.page.getByRole('checkbox', { name: '运营商服务条款' }).check()
  await app.tap('本机号码一键登录')
  expect(await app.at('page-module/product-detail/product-detail')).toMatchObject({ GoodsID: '53001' })
})
