import { expect, test } from 'vitest'
import { openFixture, type App, type AppOptions } from '../../../test/app'

const openMall = (options: AppOptions = { as: 'farmer' }) =>
  openFixture('/src/components/goods/quick-add.fixture.vue', options)
const tapCart = (app: App, goods: string) =>
  app.screen.locator('.product', { hasText: goods }).getByLabel('加入购物车').click()
const inPopup = (app: App, button: string) =>
  app.screen.getByRole('dialog').getByRole('button', { name: button, exact: true })
const addButton = (app: App) => inPopup(app, '加入购物车')

test('quick add: the chosen item and count go into the cart for the default address', async () => {
  const app = await openMall({
    as: 'farmer',
    answers: {
      'tarvex.location.ip.get': { reply: { Data: { Longitude: 108.2, Latitude: 34.2 } } },
      // Some services do not know the action for bulk tips.
      'tarvex.mass.tips.get': { reply: { ErrMsg: '没有此接口' } }
    }
  })
  await tapCart(app, '电动喷雾器')
  await app.see('商品编号：54501')
  await inPopup(app, '12Ah').click()
  expect(await app.sent('tarvex.clicklist.attr.get')).toMatchObject({
    CurrentModelAttributeID: 1,
    ModelAttributeID: [0, 1],
    ModelAttributeValue: ['16L', '12Ah']
  })
  await inPopup(app, '20L').click()
  await app.see('商品编号：54505')
  await app.screen.getByLabel('增加').click()
  await addButton(app).click()
  await app.see('添加成功')
  expect(await app.sent('tarvex.cart.info.add')).toMatchObject({
    GoodsID: 54505,
    Count: 2,
    SourceName: 'Goods',
    ProvinceID: 370000,
    CityID: 370700,
    CountyID: 370783
  })
  await app.see('购物车 12 种')
  await app.sent('tarvex.mass.tips.get')
  expect(await app.page.getByText('没有此接口').count()).toBe(0)

  await tapCart(app, '电动喷雾器')
  await inPopup(app, '18L').click()
  await app.see('暂时缺货')
})

test('quick add: only the item that is shown can be added', async () => {
  const app = await openMall()
  await app.answer('tarvex.clicklist.attr.get', { delay: 'held', times: 1 })
  await app.answer('tarvex.clicklist.attr.get', { reply: { ErrMsg: '服务繁忙' }, times: 1 })
  await tapCart(app, 'SK5修枝剪')
  await inPopup(app, '绿色').click()
  await addButton(app).click()
  await app.see('正在查询所选规格，请稍候')
  await inPopup(app, '橙色').click()
  await app.see('服务繁忙')
  // "加入购物车" asks again after a refusal.
  await addButton(app).click()
  await app.see('商品编号：54603')
  // The late reply to the first tap is ignored.
  await app.release('tarvex.clicklist.attr.get')
  await app.page.waitForTimeout(200)
  await app.see('商品编号：54603')
  expect(await app.received('tarvex.cart.info.add')).toEqual([])

  await inPopup(app, '绿色').click()
  await app.see('商品编号：54602')
  await inPopup(app, '绿色').click()
  await app.see('请选择颜色')
  expect(await app.sent('tarvex.clicklist.attr.get', 5)).toMatchObject({
    CurrentModelAttributeID: '',
    ModelAttributeID: [],
    ModelAttributeValue: []
  })
  await inPopup(app, '绿色').click()
  await app.gone('请选择颜色')
  await addButton(app).click()
  expect(await app.sent('tarvex.cart.info.add')).toMatchObject({ GoodsID: 54602, Count: 1 })
})

test('quick add: a typed count is limited by the stock and rounded to the step, with a toast', async () => {
  const app = await openMall()
  await tapCart(app, '液体硼肥')
  const count = app.screen.getByLabel('数量')
  await count.fill('30')
  await app.tap('选择加购商品')
  expect(await count.inputValue()).toBe('8')
  await app.screen.getByLabel('减少').click()
  await app.screen.getByLabel('增加').click()
  await app.see('超过最大库存量')
  await count.fill('99')
  await count.press('Enter')
  expect(await count.inputValue()).toBe('8')

  // A corrected count is shown first, and only the next tap adds it.
  await inPopup(app, '取消').click()
  await tapCart(app, '尿素')
  await count.fill('7')
  await addButton(app).click()
  await app.see('每次只能加减5件')
  expect(await count.inputValue()).toBe('10')
  await addButton(app).click()
  await app.see('添加成功')
  expect((await app.received('tarvex.cart.info.add')).map(({ params }) => params.Count)).toEqual([10])
})

test('quick add: without a saved address the current position is used', async () => {
  const app = await openMall({ as: 'newcomer' })
  for (const count of [1, 2]) {
    await tapCart(app, '尿素')
    await addButton(app).click()
    // The minimum count of this item.
    expect(await app.sent('tarvex.cart.info.add', count)).toMatchObject({ Count: 5, CountyID: 370783 })
    await app.see('购物车 1 种')
    await app.gone('添加成功')
  }
  expect(await app.received('tarvex.address.list.get')).toHaveLength(1)
})

test('quick add: a combined item is added by its parts, without those that cannot be bought', async () => {
  const part = (GoodsID: number, StockCount: number, CartGoodsCount: number, OpenSaleTime = '') => ({
    GoodsID,
    GoodsAliasName: `商品${GoodsID}`,
    ThumbImagePath: '',
    GoodsAttributeList: [],
    Price: '5.00',
    MarketPrice: '5.00',
    StockCount,
    CartGoodsCount,
    OpenSaleTime
  })
  const app = await openMall()
  await app.answer('tarvex.combinegoods.list.get', {
    reply: {
      Data: {
        GroupName: '套餐',
        ThumbImagePath: '',
        CombineGoodsList: [
          part(52801, 12, 0),
          part(53801, 9, 0),
          part(52101, 0, 1),
          part(55301, 5, 0, '2099-01-01 08:00:00')
        ]
      }
    }
  })
  await tapCart(app, '番茄套餐')
  await app.see('商品52801')
  await addButton(app).click()
  await app.see('请添加商品')

  const [first, , soldOut, soon] = await app.screen.locator('.parts li').all()
  const count = first!.getByLabel('数量')
  for (const [typed, held] of [
    ['-3', '0'],
    ['1000', '12']
  ]) {
    await count.fill(typed!)
    await count.blur()
    expect(await count.inputValue()).toBe(held)
  }
  await first!.getByLabel('增加').click()
  await app.see('超过最大库存量')
  await soldOut!.getByLabel('减少').click()
  expect(await soldOut!.getByLabel('数量').inputValue()).toBe('0')
  await soon!.getByText('尚未开售').waitFor()
  await soon!.locator('.stepper').click()
  await app.see('该商品尚未开售')

  await app.answer('tarvex.cart.info.batchadd', { delay: 300 })
  await addButton(app).dblclick()
  await app.see('添加成功')
  expect(await app.received('tarvex.cart.info.batchadd')).toHaveLength(1)
  expect(await app.sent('tarvex.cart.info.batchadd')).toMatchObject({
    CountyID: 370783,
    CartGoods: [
      { GoodsID: 52801, GoodsCount: 12 },
      { GoodsID: 53801, GoodsCount: 0 }
    ]
  })
  await app.gone('选择加购商品')
})

test('quick add: the last part of a combined item can be reached on a low screen', async () => {
  const app = await openMall({ as: 'farmer', size: { width: 375, height: 480 } })
  await tapCart(app, '番茄套餐')
  const bottomOf = async (place: string) => {
    const { y, height } = (await app.screen.locator(place).last().boundingBox())!
    return y + height
  }
  await app.screen.locator('.parts .stepper').last().waitFor()
  await expect
    .poll(async () => {
      await app.finger([150, 380], [150, 260])
      return (await bottomOf('.parts .stepper')) - (await bottomOf('.popup-content'))
    })
    .toBeLessThanOrEqual(0)
})

test('quick add: while a combined item is loading, no other item can be tapped', async () => {
  const parts = 'tarvex.combinegoods.list.get'
  const app = await openMall()
  await app.answer(parts, { delay: 'held', times: 1 })
  await tapCart(app, '番茄套餐')
  await app.see('加载中')
  const other = app.screen.locator('.product', { hasText: '电动喷雾器' }).getByLabel('加入购物车')
  await expect(other.click({ timeout: 5000 })).rejects.toThrow('intercepts pointer events')
  await app.release(parts)
  await app.see('选择加购商品')
})

test('quick add: a guest is sent to sign-in', async () => {
  const app = await openMall({})
  await tapCart(app, '尿素')
  await app.at('page-person/login/login-accredit/login-accredit')
})

test('quick add: an item on sale can be added although the first one is not, with the count set while loading', async () => {
  const colours = { 橙色: '橙色', 绿色: '绿色' }
  const variety = (GoodsID: number, Value: string, OpenSaleTime?: string) => ({
    GoodsID,
    Price: '45.00',
    StockCount: 9,
    MinimumCount: 1,
    StepCount: 1,
    OpenSaleTime,
    GoodsAttrList: [{ Title: '颜色', Value }]
  })
  const app = await openMall()
  await app.answer('tarvex.attrlist.goods.get', {
    reply: {
      Data: {
        AttributeList: [{ Title: '颜色', Value: colours, IsClick: { 橙色: 1, 绿色: 1 } }],
        AttrGoodsList: [variety(54601, '橙色', '2099-01-01 08:00:00'), variety(54602, '绿色')]
      }
    }
  })
  await app.answer('tarvex.clicklist.attr.get', { delay: 'held', times: 1 })
  await tapCart(app, 'SK5修枝剪')
  await app.see('2099-01-01 08:00:00 开售')
  await inPopup(app, '绿色').click()
  await app.screen.getByLabel('增加').click()
  await app.release('tarvex.clicklist.attr.get')
  await app.see('商品编号：54602')
  await addButton(app).click()
  expect(await app.sent('tarvex.cart.info.add')).toMatchObject({ GoodsID: 54602, Count: 2 })
})
