import { expect, test } from 'vitest'
import { openFixture, type AppOptions } from '../../../test/app'

const openList = (options?: AppOptions) =>
  openFixture('/src/components/goods/product-list.fixture.vue', { as: 'farmer', ...options })
const tags = (...words: string[]) => words.map(Keyword => ({ Keyword }))
const goods = (GoodsID: number, fields: object) => ({
  GoodsID,
  GoodsAliasName: `商品${GoodsID}`,
  ThumbImagePath: '',
  CornerImagePath: '',
  GoodsVideoPath: '',
  GoodsAttributeList: [],
  CampaignList: [],
  GoodsTagList: [],
  Price: '9.00',
  MarketPrice: '9.00',
  LastPrice: '',
  IsShowLastPrice: 0,
  ScorePrice: 90,
  ...fields
})

test('goods list: prices, tags and links of the items, in one and two columns', async () => {
  const GoodsList = [
    goods(1, { Price: '0.00', MarketPrice: '5.00' }),
    goods(2, { Price: '15.00', MarketPrice: '20.00', LastPrice: '12.5', IsShowLastPrice: 1 }),
    goods(3, { MarketPrice: '11.00', CampaignList: ['满减', '秒杀'], GoodsTagList: tags('甲', '乙', '丙') }),
    goods(4, { GoodsTagList: tags('甲', '乙', '丙', '丁') }),
    goods(5, { GoodsVideoPath: 'v.mp4', InnerBuyID: 7 })
  ]
  const app = await openList({
    answers: { 'tarvex.showcategorygoods.list.get': { reply: { Data: { GoodsList, GoodsCount: 5 } } } }
  })
  await app.see('商品5')
  const texts = async (part: string) =>
    (await app.screen.locator(part).allInnerTexts()).map(text => text.replace(/\s+/g, ' '))
  await expect
    .poll(() => texts('.product'))
    .toEqual([
      '商品1 敬请期待',
      '商品2 ￥12.5到手价 ￥15.00',
      '商品3 满减 秒杀 甲 ￥9.00 ￥11.00',
      '商品4 甲 乙 丙 ￥9.00',
      '商品5 ￥9.00'
    ])
  expect(await texts('s')).toEqual(['￥11.00'])

  await app.tap('换排列')
  await expect
    .poll(() => texts('.column'))
    .toEqual([expect.stringMatching(/商品1.*商品3.*商品5/), expect.stringMatching(/商品2.*商品4/)])
  const picture = app.screen.locator('.product', { hasText: '商品5' }).locator('.picture')
  await picture.click()
  expect(await app.at('page-share/video-Introduction/video-Introduction')).toMatchObject({ GoodsID: '5' })
  await app.page.goBack()
  await app.tap('积分')
  await app.see('90积分')
  await picture.click()
  expect(await app.at('page-module/product-detail/product-detail')).toMatchObject({
    GoodsID: '5',
    InnerBuyID: '7',
    pageType: 'points'
  })
})

test('goods list popup: adds the item of the last choice, and nothing while the choice is incomplete', async () => {
  const app = await openList()
  await app.screen.locator('.product', { hasText: '5%啶虫脒' }).getByLabel('加入购物车').click()
  const popup = app.screen.getByRole('dialog')
  const tap = (button: string) => popup.getByRole('button', { name: button, exact: true }).click()
  await app.see('商品编号：50901')

  await app.answer('tarvex.attributeselectinfo.get', { delay: 1200, times: 1 })
  await tap('0.5L')
  await tap('1L')
  await app.see('商品编号：50903')
  await app.page.waitForTimeout(1300)
  await app.see('商品编号：50903')

  await tap('1L')
  expect(await app.sent('tarvex.attributeselectinfo.get', 3)).toMatchObject({
    ProductID: 509,
    innerBuyID: 0,
    ModelAttributeID: [],
    ModelAttributeValue: []
  })
  await tap('加入购物车')
  await app.see('请选择商品属性')
  // The service refused to look up the choice: "加入购物车" asks again.
  await app.answer('tarvex.attributeselectinfo.get', { reply: { ErrMsg: '服务繁忙' }, times: 1 })
  await tap('0.5L')
  await app.see('服务繁忙')
  await tap('加入购物车')
  await app.see('商品编号：50902')
  // The tapped count is added although the reply with the stock is late.
  await app.answer('tarvex.goods.stock.get', { delay: 400 })
  await tap('增加')
  await tap('加入购物车')
  await app.see('添加成功')
  const added = await app.received('tarvex.cart.info.add')
  expect(added.map(({ params }) => params)).toMatchObject([
    { GoodsID: 50902, Count: 2, InnerBuyID: '', DrawLotsID: '', SourceName: 'Goods', BuyNow: 0 }
  ])
  await popup.waitFor({ state: 'hidden' })
})

test('goods list popup: a typed count stays when the stock for an earlier step arrives late', async () => {
  const stock = 'tarvex.goods.stock.get'
  const app = await openList()
  await app.screen.locator('.product', { hasText: '5%啶虫脒' }).getByLabel('加入购物车').click()
  const popup = app.screen.getByRole('dialog')
  const count = popup.getByLabel('数量')
  const stepLate = async () => {
    await app.answer(stock, { delay: 'held', times: 1 })
    await popup.getByLabel('增加').click()
  }
  await popup.waitFor()
  await stepLate()
  await count.fill('5')
  await app.release(stock)
  await app.page.waitForTimeout(100)
  expect(await count.inputValue()).toBe('5')
  await stepLate()
  await count.fill('7')
  await count.blur()
  await app.release(stock)
  await popup.getByRole('button', { name: '加入购物车' }).click()
  expect(await app.sent('tarvex.cart.info.add')).toMatchObject({ Count: 7 })
})
