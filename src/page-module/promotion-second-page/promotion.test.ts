import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
import { routeText } from '../../platform/route-text'

const choiceScreen = 'page-module/promotion-second-page/promotion-second-page'
const itemsScreen = 'page-module/product-promotion-type/product-promotion-type'
const cart = 'page-mall/shopcart/shopcart'
const row = (app: App, name: string) => app.screen.locator('.slave-row', { hasText: name })
const dialogButton = (app: App) => app.page.locator('.van-dialog__confirm').click()

test('promotion: add items until it applies, choose a gift, and find it in the checkout', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  await app.see('还差13.60元')
  await app.screen.getByText('满100元任选赠品').locator('..').locator('..').getByText('去凑单').click()
  expect(await app.at(itemsScreen)).toMatchObject({ promotionID: '302' })
  await app.see('还差13.60元')
  await app.answer('tarvex.cart.info.add', { delay: 'held', times: 1 })
  await app.screen.locator('.row', { hasText: '氨基酸水溶肥' }).first().getByLabel('加入购物车').dblclick()
  await app.release('tarvex.cart.info.add')
  await app.see('添加成功')
  await app.see('还差185.60元')
  expect((await app.received('tarvex.cart.info.add')).map(({ params }) => params)).toMatchObject([
    { PromotionID: '302', Count: 1, SourceName: 'Goods' }
  ])

  await app.tap('看赠品')
  await app.at(choiceScreen)
  await app.tap('确定')
  await app.see('您还没有选择商品')
  await dialogButton(app)
  for (const name of ['园艺锹', '劳保手套']) await row(app, name).getByRole('checkbox').click()
  await app.tap('确定')
  await app.see('超出可赠送数量')
  await dialogButton(app)
  await row(app, '园艺锹').getByRole('checkbox').click()
  // The gifts of the next tier are shown but cannot be selected.
  await app.tap('满300元')
  await expect.poll(() => row(app, 'SK5修枝剪').getByRole('checkbox').isDisabled()).toBe(true)
  await app.answer('tarvex.promotion.slavegoods.choose', { delay: 'held', times: 1 })
  await app.answer('tarvex.cart.list.get', { delay: 1000, times: 1 })
  await app.screen.getByText('确定', { exact: true }).dblclick()
  await app.release('tarvex.promotion.slavegoods.choose')
  await app.at(cart)
  // The tap comes before the cart has been reloaded, but there is no message about a missing gift.
  await app.tap(/^结算/)
  await app.at('page-mall/creat-order/creat-order')
  await app.see('劳保手套')
  expect((await app.received('tarvex.promotion.slavegoods.choose')).map(({ params }) => params)).toMatchObject([
    { PromotionID: 302, SlaveGoodsCountList: [12] }
  ])
})

test('promotion gifts: sizes of a product can be chosen up to the cap; a count above it keeps the dialog open', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  // The cart is only loaded again on return if it has been shown before.
  await app.see(/^结算/)
  const { Data } = await app.call<{ Data: { GoodsList: { GoodsID: number }[] } }>(
    '/src/api/goods/goods.ts',
    'getShowCategoryGoodsList',
    { Keyword: '滴箭套装', PageID: 1, PageSize: 10 }
  )
  await app.call('/src/api/orders/cart.ts', 'addCartGoods', {
    GoodsID: Data.GoodsList[0]!.GoodsID,
    Count: 30,
    SourceName: 'Goods'
  })
  await app.open(routeText(choiceScreen, { promotionID: 309, GoodsID: Data.GoodsList[0]!.GoodsID }))
  const popup = app.screen.locator('.popup')
  await app.screen.getByText('请选择规格').first().click()
  await popup.getByText('L', { exact: true }).click()
  await popup.getByText('确定').click()
  await app.see('请选择商品属性')
  await popup.getByText('XL', { exact: true }).click()
  await popup.getByText('确定').click()
  await app.see('添加成功')
  await app.tap('确定')
  await app.see('请选择足量赠品')
  await dialogButton(app)
  await row(app, 'XL').getByLabel('数量 1').click()
  const count = app.page.getByLabel('修改赠品数量')
  await count.fill('3')
  await dialogButton(app)
  await app.see('可设置赠品数量（2个），请修改')
  await count.fill('2')
  await dialogButton(app)
  await app.gone('修改赠品数量')
  await app.screen.getByText('请选择规格').first().click()
  await popup.getByText('确定').click()
  await app.see('选择赠品数量已上限')
  await popup.getByLabel('关闭').click()
  await app.tap('确定')
  await app.at(cart)
  await app.see('XL')
  expect(await app.sent('tarvex.promotion.slavegoods.choose')).toMatchObject({
    PromotionID: 309,
    SlaveGoodsCountList: [2]
  })
})

test('package promotion: adds the whole package, and a double tap adds it once', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  const offer = {
    PackageID: 71,
    PromotionID: 305,
    PackageGroupName: '膨果套装',
    GoodsCount: 4,
    PackageAmount: '68.00',
    GoodsDetail: [{ GoodsID: 50101, ThumbImagePath: '', GoodsCount: 2 }]
  }
  await app.open(routeText(choiceScreen, { fromType: 'suit', GoodsIDStr: 7, suitData: [offer] }))
  await app.answer('tarvex.cart.info.add', { delay: 'held', times: 1 })
  await app.screen.getByText('加入购物车').dblclick()
  await app.release('tarvex.cart.info.add')
  await app.see('添加成功')
  expect((await app.received('tarvex.cart.info.add')).map(({ params }) => params)).toMatchObject([
    { PackageID: 71, PromotionID: 305, SourceName: 'Package', Count: 1, CountyID: 370783 }
  ])
})

test('discounted item: shows both prices, and can be deselected after it has sold out', async () => {
  const shirt = { ProductID: 9, ThumbImagePath: '', Price: '29.00' }
  const slave = { GoodsID: 91, ProductID: 9, ExtraBuyRuleID: 5, ExtraBuyPrice: '1.90' }
  const Data = {
    PromotionDetail: { PromotionID: 9, PromotionTypeID: 8, SlaveSelectTypeID: 1 },
    BasicInfo: {
      SlaveCanSelectiveCount: 1,
      SlaveCanSelectiveSkuCount: 1,
      CalculateTypeID: 1,
      SlaveBottomBuyHint: [],
      SlaveIsShowBottom: 1
    },
    ProductList: [{ ...shirt, GoodsID: 91, ProductName: '防晒衣' }],
    SlaveList: [slave],
    SlavePriceGroup: [{ PriceTitle: '满30元', ExtraBuyRuleID: 5, SlaveList: [slave] }],
    SelectedSaveList: [
      {
        GoodsID: 92,
        ProductID: 9,
        GiftCount: 1,
        IsChecked: 1,
        IsEnough: 0,
        GoodsDetail: { ...shirt, GoodsID: 92, GoodsAliasName: '防晒衣 XL', GoodsAttributeList: [] }
      },
      // from a lower tier, which no longer applies
      { GoodsID: 81, ProductID: 8, GiftCount: 1, IsChecked: 1, GoodsDetail: { ...shirt, GoodsID: 81, ProductID: 8 } }
    ]
  }
  const app = await openApp(routeText(choiceScreen, { promotionID: 9, GoodsID: 50101 }), {
    as: 'farmer',
    answers: { 'tarvex.campaign.detail.get': { reply: { Data } } }
  })
  await expect.poll(() => row(app, '防晒衣 XL').innerText()).toMatch(/1\s*\.\s*90[^]*￥29\.00/)
  const tick = row(app, '防晒衣 XL').getByRole('checkbox')
  await tick.click()
  await app.see(/已选 0/)
  expect(await tick.isDisabled()).toBe(true)
})

test('promotion: a product without attributes shows its final price, and is added with the chosen count', async () => {
  const gloves = {
    GoodsID: 50901,
    ProductID: 509,
    GoodsAliasName: '劳保手套',
    ThumbImagePath: '',
    GoodsAttributeList: [],
    Price: '12.00',
    MarketPrice: '12.00',
    MinimumCount: 1,
    StepCount: 1,
    GoodsStatusID: 1,
    SizeMapImagePath: 'static/size_chart.png'
  }
  const Data = {
    PromotionDetail: { PromotionID: 9, PromotionTypeID: 6, MasterSelectTypeID: 1 },
    BasicInfo: {},
    ProductList: [{ ...gloves, ProductName: '劳保手套' }],
    MasterList: [{ GoodsID: 50901, ProductID: 509 }]
  }
  const LastPriceInfo = { IsShowLastPrice: 1, LastPrice: '9.60' }
  const app = await openApp(routeText(itemsScreen, { promotionID: 9, GoodsIDStr: 50901 }), {
    as: 'farmer',
    answers: {
      'tarvex.campaign.detail.get': { reply: { Data } },
      'tarvex.goods.info.query': {
        reply: { Data: { GoodsDetail: gloves, LastPriceInfo, SelectAttribute: [], ProductSkcInfo: {} } }
      }
    }
  })
  await app.screen.getByLabel('加入购物车').click()
  await app.see('预估到手')
  await app.tap('查看尺码表')
  expect(await app.at('page-mall/size-detail/size-detail')).toEqual({ SizeMapImagePath: 'static/size_chart.png' })
  await app.page.goBack()
  await app.screen.getByLabel('加入购物车').click()
  expect(await app.screen.locator('.popup .price').innerText()).toContain('9.60')
  // The item is added before its stock has been loaded.
  await app.answer('tarvex.goods.stock.get', { delay: 1000, times: 1 })
  await app.screen.getByLabel('增加').click()
  await app.screen.locator('.popup').getByText('加入购物车').click()
  expect(await app.sent('tarvex.cart.info.add')).toMatchObject({ GoodsID: 50901, Count: 2 })
})

test('promotion: gifts without a choice are listed, also if it offers whole products', async () => {
  const Data = {
    PromotionDetail: { PromotionID: 9, PromotionTypeID: '3', SlaveSelectTypeID: '1' },
    BasicInfo: { SlaveTopTitle: '赠品' },
    GoodsList: [
      {
        GoodsID: '52801',
        ProductID: 528,
        GoodsAliasName: '劳保手套',
        ThumbImagePath: '',
        GoodsAttributeList: [{ AttributeValue: '12双' }]
      }
    ],
    SlaveList: [{ GoodsID: 52801, GoodsCount: 2, IsEnough: 1 }]
  }
  const app = await openApp(routeText(choiceScreen, { promotionID: 9, GoodsID: 50101 }), {
    as: 'farmer',
    answers: { 'tarvex.campaign.detail.get': { reply: { Data } } }
  })
  await app.see('劳保手套')
  await app.see(/× ?2/)
})

test.each([
  [choiceScreen, { fromType: 'suit', suitData: '[{' }, '该商品不存在'],
  [choiceScreen, {}, '该商品不存在'],
  ['page-module/topic-list/topic-list', { PromotionTypeName: '满赠', PromotionList: '[{' }, '暂无进行中的专题活动'],
  ['page-module/gift-topic/gift-topic', { pageParams: '{' }, '暂无商品']
])('%s: shows an empty state if its query is incomplete', async (route, query, text) => {
  const app = await openApp(routeText(route, query), { as: 'farmer' })
  await app.see(text)
})
