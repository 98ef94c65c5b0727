import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { routeText } from '../../platform/route-text'

const topic = {
  PromotionID: 302,
  PromotionTypeID: '4',
  TopicTitle: '满额送礼',
  MasterColor: '#d0402b',
  MasterImagePath: 'banner/season-750x300.jpg'
}
const goodsList = 'tarvex.showcategorygoods.list.get'

test('gift campaign: search, choose an address, and add an item to the cart', async () => {
  const app = await openApp(
    routeText('page-module/topic-list/topic-list', {
      PromotionTypeName: '满赠',
      PromotionList: [{ ...topic, PromotionID: 8, PromotionTypeID: 8, TopicTitle: '换购' }, topic]
    }),
    { as: 'farmer' }
  )
  await app.see('满赠列表')
  await app.screen.getByLabel('换购').click()
  await app.screen.getByLabel('满额送礼').click()
  expect(JSON.parse((await app.at('page-module/gift-topic/gift-topic')).pageParams!)).toEqual(topic)
  await app.see('满额送礼')

  // The late reply to the first search is ignored.
  await app.answer(goodsList, { delay: 'held', times: 1 })
  const search = app.screen.getByPlaceholder('请输入商品名称')
  await search.fill('种子')
  await search.press('Enter')
  await search.fill('水溶肥 平衡型')
  await search.press('Enter')
  await app.see('大量元素水溶肥 平衡型')
  await app.release(goodsList)
  await app.gone('番茄种子')
  expect(await app.sent(goodsList)).toMatchObject({ PromotionID: 302, Keyword: '水溶肥 平衡型', PageID: 1 })

  await app.answer('tarvex.address.list.get', { reply: { Data: { AddressList: [] } }, times: 1 })
  await app.screen.getByLabel('加入购物车').first().click()
  await app.tap('加入购物车')
  await app.see('请先选择收货地址')
  await app.page.locator('.van-dialog__confirm').click()
  expect(await app.at('page-mall/address/address')).toMatchObject({ type: 'groupList' })
  await app.tap('王大山')
  await app.at('page-module/gift-topic/gift-topic')
  await app.tap('加入购物车')
  await app.see('添加成功')
  expect(await app.sent('tarvex.cart.info.add')).toMatchObject({
    Count: 1,
    SourceName: 'Goods',
    CountyID: expect.any(Number)
  })
})

test('gift campaign: a failed search keeps the list and can be repeated', async () => {
  const app = await openApp(routeText('page-module/gift-topic/gift-topic', { pageParams: topic }), { as: 'farmer' })
  const shown = app.screen.locator('.product')
  await shown.first().waitFor()
  const count = await shown.count()
  await app.answer(goodsList, { fault: 'broken' })
  await app.screen.getByPlaceholder('请输入商品名称').fill('种子')
  await app.screen.getByPlaceholder('请输入商品名称').press('Enter')
  await app.sent(goodsList, 3)
  await app.see('加载失败，点击重试')
  expect(await shown.count()).toBe(count)
  expect(await app.screen.getByRole('status').count()).toBe(0)
  // The end of the list repeats the search instead of loading more of the old list.
  await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
  expect(await app.sent(goodsList, 4)).toMatchObject({ PageID: 1, Keyword: '种子' })
})

test('gift campaign: a word that is typed but not searched does not affect the next page', async () => {
  const app = await openApp(routeText('page-module/gift-topic/gift-topic', { pageParams: topic }), { as: 'farmer' })
  await app.screen.locator('.product').first().waitFor()
  await app.screen.getByPlaceholder('请输入商品名称').fill('种子')
  await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
  expect(await app.sent(goodsList, 2)).toMatchObject({ PageID: 2, Keyword: '' })
})

test('plan: shows its items below banners that lead to other screens', async () => {
  const app = await openApp(
    routeText('page-module/plan-topic/plan-topic', { ShowCategoryID: '1101', CategoryName: '种子种苗' }),
    { as: 'farmer' }
  )
  await app.see('番茄种子')
  expect(await app.sent(goodsList)).not.toHaveProperty('Keyword')
  await app.screen.getByLabel('活动').nth(1).dispatchEvent('click')
  await app.at('page-mall/coupon-center/coupon-center')
})
