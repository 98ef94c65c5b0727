import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const route = '/page-mall/product-list/product-list'
const goodsList = 'tarvex.showcategorygoods.list.get'
const sorts = async (app: App) =>
  (await app.received(goodsList)).map(({ params }) => `${params.SortField}/${params.SortWay}/${params.PageID}`)
const toEnd = (app: App) => app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))

test('goods list: filters by price, brand and attribute, and resets the filter', async () => {
  const app = await openApp(`${route}?ShowCategoryID=1103&CategoryName=${encodeURIComponent('肥料农具')}`)
  await app.see('硫酸钾型复合肥')
  expect(await app.sent(goodsList)).toMatchObject({
    ShowCategoryID: '1103',
    SortField: 'SortID',
    SortWay: 'desc',
    BrandID: [],
    PageID: 1
  })

  await app.tap('筛选')
  const drawer = app.screen.getByRole('dialog')
  await drawer.getByPlaceholder('最低价').fill('５０')
  await drawer.getByText('丰谷').click()
  await drawer.getByText('绿田').click()
  await drawer.getByText('绿田').click()
  expect(await drawer.getByText('100g').count()).toBe(0)
  await drawer.getByText('全部').first().click()
  await drawer.getByText('100g', { exact: true }).waitFor()
  // Closing the drawer keeps the choice, which applies from the next load.
  await app.page.goBack()
  await drawer.waitFor({ state: 'hidden' })
  expect(await app.received(goodsList)).toHaveLength(1)
  const isFiltered = app.screen.getByRole('button', { name: '筛选', pressed: true })
  await isFiltered.waitFor()
  await toEnd(app)
  expect(await app.sent(goodsList, 2)).toMatchObject({ PageID: 2, MinSalePrice: '', BrandID: [] })
  await app.tap('销量')
  expect(await app.sent(goodsList, 3)).toMatchObject({
    MinSalePrice: '50',
    BrandID: [2],
    SortField: 'SaleCount',
    SortWay: ''
  })

  await app.tap('筛选')
  await drawer.getByText('5kg', { exact: true }).click()
  await drawer.getByText('确定').click()
  const { GoodsAttribute } = (await app.sent(goodsList, 4)) as { GoodsAttribute: { AttributeValue: string[] }[] }
  expect(GoodsAttribute[0]!.AttributeValue).toEqual(['5kg'])
  await app.tap('筛选')
  await drawer.getByText('重置').click()
  expect(await app.sent(goodsList, 5)).toMatchObject({
    MinSalePrice: '',
    BrandID: [],
    GoodsAttribute: [],
    SortField: 'SaleCount'
  })
  await app.screen.locator('article').first().waitFor()
  expect(await isFiltered.count()).toBe(0)
  await app.tap('筛选')
  await drawer.getByText('5kg', { exact: true }).waitFor()
  expect(await drawer.locator('[aria-pressed=true]').count()).toBe(0)
})

test('goods list: each change of the sort order is loaded once, and the layout is remembered', async () => {
  const app = await openApp(`${route}?ShowCategoryID=abc`)
  await app.see('番茄种子')
  expect(await app.sent(goodsList)).toMatchObject({ ShowCategoryID: '1091' })
  for (const [count, sort] of ['价格', '价格', '价格', '销量'].entries()) {
    await app.tap(sort)
    await app.sent(goodsList, count + 2)
  }
  await app.tap('销量')
  await app.screen.locator('article').first().waitFor()
  await toEnd(app)
  await app.sent(goodsList, 6)
  expect(await sorts(app)).toEqual([
    'SortID/desc/1',
    'SalePrice/DESC/1',
    'SalePrice/ASC/1',
    'SalePrice/DESC/1',
    'SaleCount//1',
    'SaleCount//2'
  ])
  await app.tap('列表')
  await app.screen.locator('article.block').first().waitFor()
  await app.open(route)
  await app.screen.locator('article.block').first().waitFor()
})

test('goods list of a coupon: only its items are listed, also after opening one of them', async () => {
  const app = await openApp(route, { storage: { searchGoodsID: [50101, 50201] } })
  await app.see('没有更多数据了')
  expect(await app.screen.locator('article').count()).toBe(2)
  expect(await app.storage('searchGoodsID')).toBeNull()
  await app.screen.locator('h3').first().click()
  await app.at('page-module/product-detail/product-detail')
  await app.page.goBack()
  await app.tap('销量')
  expect(await app.sent(goodsList, 2)).toMatchObject({ GoodsID: [50101, 50201] })
})

test('goods list with one category tier: shows only the category that was chosen last', async () => {
  const app = await openApp(`${route}?keyword=${encodeURIComponent('番茄')}`, {
    answers: {
      'tarvex.subsystem.config.get': {
        reply: { Data: { ShowCategoryTierTypeID: 1, GoodsMainImageWidth: 1, GoodsMainImageHeight: 1 } }
      }
    }
  })
  await app.see('番茄套餐')
  await app.screen.getByLabel('清空').click()
  expect(await app.sent(goodsList, 2)).toMatchObject({ Keyword: '' })
  const choose = async (name: string) => {
    await app.tap('分类')
    await app.screen.getByRole('dialog').getByText(name).click()
    await app.screen.getByRole('dialog').waitFor({ state: 'hidden' })
  }
  await app.answer(goodsList, { delay: 'held', times: 1 })
  await choose('病虫草害')
  await app.sent(goodsList, 3)
  await choose('肥料农具')
  await app.see('大量元素水溶肥')
  await app.release(goodsList)
  await app.gone('吡虫啉')

  await app.answer(goodsList, { reply: { ErrMsg: '服务繁忙' }, times: 1 })
  await choose('推荐')
  await app.tap('加载失败，点击重试')
  await app.see('番茄种子')
  expect(await app.sent(goodsList, 6)).toMatchObject({ ShowCategoryID: '1091', PageID: 1 })
})
