import { expect, test } from 'vitest'
import { openApp, type App, type AppOptions } from '../../../test/app'

const campaigns = 'tarvex.promotion.topic.ongoing.list.get'
const goodsList = 'tarvex.showcategorygoods.list.get'
/** The mall without its popups. */
const openMall = (options: AppOptions = {}) =>
  openApp('/pages/mall/mall', {
    as: 'farmer',
    ...options,
    answers: { [campaigns]: { reply: { Data: { ActivityList: [] } } }, ...options.answers }
  })
const inPopup = (app: App, label: string) => app.screen.getByRole('dialog').getByLabel(label)
const requests = async (app: App) =>
  (await app.received(goodsList)).map(({ params }) => `${params.ShowCategoryID}/${params.PageID}`)
const category = (app: App, name: string) => app.screen.getByRole('tab', { name }).click()
const chosen = (app: App) => app.screen.getByRole('tab', { selected: true }).innerText()
const lines = (app: App) => app.screen.locator('.cart-bar .count-badge').innerText()

test('mall: choose a category, add an item to the cart, change its count and delete it', async () => {
  const app = await openMall()
  await category(app, '病虫草害')
  await app.see('70%吡虫啉水分散粒剂')
  await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
  await app.see('番茄套餐')
  await app.see('没有更多数据了')
  expect(await requests(app)).toEqual(['/1', '1102/1', '1102/2'])
  await app.screen.getByLabel('回到顶部').click()

  await app.screen.getByLabel('加入购物车').first().click()
  await app.screen.getByRole('dialog').getByRole('button', { name: '加入购物车' }).click()
  await app.see('添加成功')
  expect(await lines(app)).toBe('12')

  await app.tap('商品明细')
  await inPopup(app, '增加').first().click()
  await inPopup(app, '数量').first().fill('900')
  await inPopup(app, '数量').first().blur()
  expect(await app.sent('tarvex.cart.goodscount.customize')).toMatchObject({ Count: 500 })
  await inPopup(app, '减少').last().click()
  await app.see('购买数量不能小于1')
  await app.screen.getByText('删除').first().click()
  await app.page.locator('.van-dialog__confirm').click()
  await expect.poll(() => lines(app)).toBe('11')
  expect(await app.sent('tarvex.cart.goodscount.deletecart')).toMatchObject({
    CartGoodsList: [{ PackageID: 0 }],
    SectionIDList: []
  })
  await app.screen.getByRole('dialog').getByText('去购物车').click()
  await app.at('page-mall/shopcart/shopcart')
})

test('mall cart popup: shows the real count again after a refused change; invalid counts are not sent', async () => {
  const app = await openMall()
  await app.tap('商品明细')
  const count = inPopup(app, '数量').first()
  for (const text of ['-1', '两袋']) {
    await count.fill(text)
    await count.blur()
    expect(await count.inputValue()).toBe('2')
  }
  expect(await app.received('tarvex.cart.goodscount.customize')).toEqual([])

  await app.answer('tarvex.cart.goodscount.incr', { reply: { ErrMsg: '商品限购2件' }, delay: 'held', times: 1 })
  await inPopup(app, '增加').first().click()
  await inPopup(app, '增加').first().click()
  expect(await count.inputValue()).toBe('4')
  await app.release('tarvex.cart.goodscount.incr')
  await app.see('商品限购2件')
  await expect.poll(() => count.inputValue()).toBe('3')

  await app.answer('tarvex.cart.goodscount.deletecart', { reply: { ErrMsg: '服务繁忙' }, delay: 'held' })
  await app.screen.getByText('删除').first().click()
  await app.page.locator('.van-dialog__confirm').click()
  await expect.poll(() => lines(app)).toBe('10')
  await app.release('tarvex.cart.goodscount.deletecart')
  await app.see('服务繁忙')
  await expect.poll(() => lines(app)).toBe('11')
})

test('mall cart popup: changes are sent in order, and the cart opens after the last one', async () => {
  const app = await openMall()
  await app.tap('商品明细')
  await app.answer('tarvex.cart.goodscount.customize', { delay: 'held', times: 1 })
  await inPopup(app, '数量').first().fill('7')
  await inPopup(app, '增加').first().click()
  await app.screen.getByRole('dialog').getByText('去购物车').click()
  await app.sent('tarvex.cart.goodscount.customize')
  expect(await app.received('tarvex.cart.goodscount.incr')).toEqual([])
  const reads = (await app.received('tarvex.cart.goods.list')).length
  await app.release('tarvex.cart.goodscount.customize')
  await app.at('page-mall/shopcart/shopcart')
  expect(await app.received('tarvex.cart.goods.list')).toHaveLength(reads)
  await app.screen.getByLabel('数量 8').waitFor()
})

test('mall cart popup: the cart also shows changes that were still being sent when it opened', async () => {
  const more = 'tarvex.cart.goodscount.incr'
  const app = await openMall()
  await app.tap('商品明细')
  await app.answer(more, { delay: 'held', times: 1 })
  for (let tap = 0; tap < 2; tap++) await inPopup(app, '增加').first().click()
  await app.page.goBack()
  await app.screen.getByRole('dialog').waitFor({ state: 'hidden' })
  await app.tap('去购物车')
  const row = app.screen.locator('.cart-row', { hasText: '平衡型' })
  await row.getByLabel('数量 2').waitFor()
  await app.release(more)
  await row.getByLabel('数量 4').waitFor()
})

test('mall cart popup: on return from an item it shows what was added there', async () => {
  const app = await openMall()
  await app.tap('商品明细')
  const count = app.screen.getByRole('listitem').filter({ hasText: '微喷管' }).getByLabel('数量')
  expect(await count.inputValue()).toBe('1')
  await app.screen.getByRole('dialog').getByText('微喷管').click()
  await app.at('page-module/product-detail/product-detail')
  await app.tap('加入购物车')
  await app.screen.getByRole('dialog').getByText('加入购物车').click()
  await app.see('添加成功')
  await app.page.goBack()
  await app.at('pages/mall/mall')
  await expect.poll(() => count.inputValue()).toBe('2')
})

test('mall: a late reply for another category is dropped, and after a failed load no items are shown', async () => {
  const app = await openMall()
  await app.see('番茄种子')
  await app.answer(goodsList, { delay: 800, times: 1 })
  await category(app, '病虫草害')
  await category(app, '肥料农具')
  await app.see('大量元素水溶肥')
  await app.page.waitForTimeout(900)
  await app.gone('吡虫啉')

  await app.answer(goodsList, { reply: { ErrMsg: '服务繁忙' }, times: 1 })
  await category(app, '种子种苗')
  await app.see('商品加载失败')
  await app.gone('大量元素水溶肥')
  await app.tap('重新加载')
  await app.see('番茄种子')
})

test('mall: the category stays on return from an item, and is reset on return from other screens', async () => {
  const app = await openMall()
  await category(app, '肥料农具')
  await app.screen.locator('h3', { hasText: '水溶肥 平衡型' }).click()
  await app.at('page-module/product-detail/product-detail')
  await app.page.goBack()
  await app.sent(goodsList, 3)
  expect(await chosen(app)).toBe('肥料农具')
  await app.tap('请输入关键词')
  await app.at('page-mall/search/search')
  await app.page.goBack()
  await app.sent(goodsList, 4)
  expect(await chosen(app)).toBe('全部')

  // The category is removed while an item is open.
  await category(app, '肥料农具')
  await app.screen.locator('h3', { hasText: '水溶肥 平衡型' }).click()
  await app.at('page-module/product-detail/product-detail')
  await app.answer('tarvex.recommendshowcategory.list.get', {
    reply: { Data: { ShowCategoryList: [{ ShowCategoryID: '1101', CategoryName: '种子种苗' }] } }
  })
  await app.page.goBack()
  await app.see('番茄种子')
  expect(await chosen(app)).toBe('全部')
  expect(await requests(app)).toEqual(['/1', '1103/1', '1103/1', '/1', '1103/1', '1103/1', '/1'])
})

test('mall: the request for a category contains its id exactly as the service sent it', async () => {
  const ShowCategoryList = [{ ShowCategoryID: '1103', CategoryName: '肥料农具', PromotionID: null }]
  const app = await openMall({
    answers: { 'tarvex.recommendshowcategory.list.get': { reply: { Data: { ShowCategoryList } } } }
  })
  await category(app, '肥料农具')
  expect(await app.sent(goodsList, 2)).toMatchObject({ ShowCategoryID: '1103', PromotionID: '' })
})

test('mall: the scroll position stays on return from an item far down the list', async () => {
  const app = await openMall()
  const names = app.screen.locator('.product h3')
  for (const count of [10, 20, 30]) {
    await expect.poll(() => names.count()).toBe(count)
    if (count < 30) await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
  }
  const goods = names.nth(24)
  await goods.scrollIntoViewIfNeeded()
  const place = await goods.boundingBox()
  await app.answer(goodsList, { delay: 200 })
  await goods.click()
  await app.at('page-module/product-detail/product-detail')
  await app.page.goBack()
  await expect.poll(async () => (await requests(app)).lastIndexOf('/1')).toBeGreaterThan(0)
  await app.page.waitForTimeout(500)
  await expect.poll(() => goods.boundingBox()).toEqual(place)
})

/** Waits, by the clock of the page, until a new picture popup accepts taps. */
const settle = (app: App) => app.page.evaluate('new Promise(resolve => setTimeout(resolve, 300))')

test('mall popups: gift campaigns appear one after the other, the festival picture only in its season', async () => {
  const topic = (PromotionID: number, IsPopup: 0 | 1) => ({
    PromotionID,
    TopicTitle: `礼${PromotionID}`,
    IsPopup,
    PopupImagePath: 'banner/gift-600x760.jpg'
  })
  const ActivityList = [
    { PromotionTypeID: '4', TopicName: '满额送礼', PromotionList: [topic(1, 1), topic(2, 0), topic(3, 1)] }
  ]
  const app = await openMall({ answers: { [campaigns]: { reply: { Data: { ActivityList } } } } })
  await app.screen.getByRole('button', { name: '礼1' }).click()
  expect(JSON.parse((await app.at('page-module/gift-topic/gift-topic')).pageParams!)).toMatchObject({
    PromotionID: 1,
    PromotionTypeID: 4
  })
  await app.page.goBack()
  await app.screen.getByRole('button', { name: '礼1' }).waitFor()
  await settle(app)
  await app.screen.locator('.picture-popup').click({ position: { x: 10, y: 100 } })
  await app.screen.getByRole('button', { name: '礼3' }).waitFor()
  await settle(app)
  await app.page.goBack()
  await app.screen.locator('.picture-popup').waitFor({ state: 'detached' })

  await app.page.clock.install({ time: '2025-02-04T16:50:00+08:00' })
  await app.tap('首页')
  await app.at('pages/index/index')
  await app.tap('商城')
  const festival = app.screen.getByRole('button', { name: '节日快乐' })
  await festival.waitFor()
  await settle(app)
  await festival.click()
  await app.screen.locator('.picture-popup').waitFor({ state: 'detached' })
})

test('mall popups: a double tap closes only one popup, and one without its picture stays hidden', async () => {
  const topic = (PromotionID: number, PopupImagePath: string) => ({
    PromotionID,
    TopicTitle: `礼${PromotionID}`,
    IsPopup: 1,
    PopupImagePath
  })
  const ActivityList = [
    {
      PromotionTypeID: 4,
      TopicName: '满额送礼',
      PromotionList: [
        topic(1, 'banner/gift-600x760.jpg'),
        topic(2, 'banner/gift-600x760.jpg'),
        topic(3, 'gone/gone.xyz')
      ]
    }
  ]
  const app = await openMall({ answers: { [campaigns]: { reply: { Data: { ActivityList } } } } })
  await app.screen.getByRole('button', { name: '礼1' }).waitFor()
  await settle(app)
  await app.screen.getByLabel('关闭').click()
  // The second half of the double tap hits the next popup as it appears.
  const tapAgain = `(() => {
    const next = document.querySelector('[aria-label="礼2"]')
    if (next?.offsetWidth) next.parentElement.click()
    return Boolean(next?.offsetWidth)
  })()`
  await expect.poll(() => app.page.evaluate(tapAgain), { interval: 20 }).toBe(true)
  await settle(app)
  await app.screen.getByRole('button', { name: '礼2' }).waitFor()
  await app.screen.getByLabel('关闭').click()
  await settle(app)
  await category(app, '病虫草害')
  expect(await chosen(app)).toBe('病虫草害')
})

test('mall: the category stays after the app was in the background', async () => {
  const app = await openMall()
  await category(app, '病虫草害')
  await app.see('70%吡虫啉水分散粒剂')
  const requests = async () => (await app.received('tarvex.cart.goodscount.get')).length
  const before = await requests()
  for (const state of ['hidden', 'visible']) {
    await app.page.evaluate(
      `Object.defineProperty(document, 'visibilityState', { configurable: true, value: '${state}' }); document.dispatchEvent(new Event('visibilitychange'))`
    )
  }
  await expect.poll(requests).toBeGreaterThan(before)
  expect(await chosen(app)).toBe('病虫草害')
})

test('mall: a guest who opens the cart is sent to sign-in', async () => {
  const app = await openMall({ as: undefined })
  await app.tap('去购物车')
  await app.at('page-person/login/login-accredit/login-accredit')
})
