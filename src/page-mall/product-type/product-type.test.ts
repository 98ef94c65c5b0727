import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const route = '/page-mall/product-type/product-type'
const goodsList = 'page-mall/product-list/product-list'
const [first, second] = ['tarvex.category.list.get', 'tarvex.subcategory.list.get']
const tiers = (ShowCategoryTierTypeID: number) => ({
  'tarvex.subsystem.config.get': {
    reply: { Data: { ShowCategoryTierTypeID, GoodsMainImageWidth: 1, GoodsMainImageHeight: 1 } }
  }
})

test('categories: tiles lead to the goods list, and banners to their own screens', async () => {
  const app = await openApp(route)
  await app.screen.getByLabel('种子种苗').click()
  // The query has no category name, because no category has been tapped yet.
  expect(await app.at(goodsList)).toMatchObject({ ShowCategoryID: '1101', CategoryName: '' })
  await app.page.goBack()

  await app.tap('肥料农具')
  await app.tap('尿素')
  expect(await app.at(goodsList)).toMatchObject({ CategoryName: '尿素' })
  await app.see('尿素 总氮46%')
  expect(await app.screen.locator('article').count()).toBe(1)
  await app.page.goBack()
  await app.screen.getByLabel('滴灌设备').click()
  await app.at('page-module/product-detail/product-detail')
  await app.see('滴灌套装')
  await app.page.goBack()
  await app.screen.getByLabel('肥料农具').click()
  await app.at('page-mall/coupon-center/coupon-center')
  await app.page.goBack()

  await app.tap('积分好物')
  await app.at('page-person/redeem/redeem')
  await app.page.goBack()
  expect(await app.screen.locator('nav [aria-pressed=true]').innerText()).toBe('肥料农具')
})

test('categories: subcategories are never shown under another category, and can be loaded again after a failure', async () => {
  const app = await openApp(`${route}?ShowCategoryID=1102`)
  await app.see('杀菌剂')
  await app.answer(second, { delay: 'held', times: 1 })
  await app.tap('种子种苗')
  await app.sent(second, 2)
  await app.tap('肥料农具')
  await app.see('叶面肥')
  await app.release(second)
  await app.gone('番茄种子')

  await app.answer(second, { reply: { ErrMsg: '服务繁忙' }, times: 1 })
  await app.tap('种子种苗')
  await app.see('加载失败，点击重试')
  await app.gone('叶面肥')
  await app.tap('加载失败，点击重试')
  await app.see('番茄种子')
})

test('categories with two tiers: long names are cut to five characters; a wrong link and an empty category show a message', async () => {
  const node = { BannerPath: '', IconPath: '', LinkPageID: '0', LinkParameter: '', IndividualLink: '' }
  const app = await openApp(`${route}?ShowCategoryID=9`, {
    answers: {
      ...tiers(2),
      [first]: {
        reply: {
          Data: [
            { ...node, ShowCategoryID: 1, CategoryName: '一二三四五六七' },
            { ...node, ShowCategoryID: 2, CategoryName: '别处', IndividualLink: 'no/such' }
          ]
        }
      },
      [second]: { reply: { Data: [{ ...node, ShowCategoryID: 11, CategoryName: '甲乙丙丁戊己庚' }] } }
    }
  })
  // With an unknown category none is selected in the list, but its subcategories are shown.
  await app.see('甲乙丙丁戊')
  expect(await app.sent(second)).toMatchObject({ ShowCategoryID: '9' })
  expect(await app.screen.locator('nav [aria-pressed=true]').count()).toBe(0)
  await app.tap('别处')
  await app.see('链接页面不存在')
  await app.tap('甲乙丙丁戊')
  expect(await app.at(goodsList)).toEqual({ ShowCategoryID: '11', CategoryName: '甲乙丙丁戊' })
  await app.page.goBack()
  await app.answer(second, { reply: { Data: [] } })
  await app.tap('一二三四五')
  await app.see('暂无相关分类')
})
