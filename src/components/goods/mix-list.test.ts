import { expect, test } from 'vitest'
import { openFixture } from '../../../test/app'

test('parts of a combined item: texts, folding, after-sales buttons and links', async () => {
  const app = await openFixture('/src/components/goods/mix-list.fixture.vue', { as: 'farmer' })
  const [onPage, inOrder, fixed] = [0, 1, 2].map(index => app.screen.locator('.mix-list').nth(index)) as [
    typeof app.screen,
    typeof app.screen,
    typeof app.screen
  ]
  const parts = async (list: typeof onPage) =>
    (await list.locator('li').allInnerTexts()).map(text => text.replace(/\s+/g, ' '))

  await fixed.waitFor()
  expect(await parts(onPage)).toEqual([])
  await onPage.getByText('共 5 件').click()
  expect((await parts(onPage))[0]).toBe('1.8%阿维菌素乳油 红蜘蛛小菜蛾 100ml ￥9.90 × 1')
  expect(await parts(inOrder)).toEqual([
    '1.8%阿维菌素乳油 红蜘蛛小菜蛾 100ml 88积分 × 3 签收后7天内可申请 申请售后 售后详情',
    '已下架 25%嘧菌酯悬浮剂 白粉病锈病 100ml 88积分 × 3 签收后7天内可申请 申请售后'
  ])
  await inOrder.getByText('申请售后').last().click()
  await app.see('申请9002')
  await inOrder.getByText('售后详情').click()
  await app.see('详情9001')
  await fixed.getByText('组合商品清单').click({ force: true })
  expect(await parts(fixed)).toEqual([])

  await inOrder.getByText('阿维菌素').click()
  expect(await app.at('page-mall/snapshot-detail/snapshot-detail')).toEqual({ GoodsID: '9001', type: '2' })
  await app.page.goBack()
  await onPage.getByText('阿维菌素').click()
  expect(await app.at('page-module/product-detail/product-detail')).toEqual({ GoodsID: '51001', InnerBuyID: '0' })
})
