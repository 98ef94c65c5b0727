import { expect, test } from 'vitest'
import { openApp } from '../../test/app'

test('pull-down refresh: works again after the service has refused a reload', async () => {
  const posts = 'tarvex.categorypost.list.get'
  const app = await openApp('/page-share/crop-home/crop-home?SharePostCategoryID=101', { as: 'farmer' })
  await app.screen.locator('.list img').first().waitFor()
  await app.answer(posts, { reply: { Status: 'Failed', ErrMsg: '服务繁忙' } })
  for (const count of [2, 3]) {
    await app.finger([200, 400], [200, 750])
    await app.sent(posts, count)
    await expect.poll(() => app.screen.locator('.van-pull-refresh__head > *').count()).toBe(0)
  }
})

test('pull-down refresh: a popup that is opened during the refresh stays in its place', async () => {
  const goods = 'tarvex.score.goods.list.get'
  const app = await openApp('/page-person/redeem/redeem', { as: 'farmer' })
  await app.see('帆布劳保手套 积分换好物')
  await app.answer(goods, { delay: 'held' })
  await app.finger([200, 400], [200, 750])
  await app.sent(goods, 2)
  await app.screen.locator('.product-list .icon-button').first().click()
  const button = await app.see('立即兑换')
  await expect.poll(async () => (await button.boundingBox())!.y).toBeLessThan(844)
})

test('pull-down refresh: works in the empty space below a short list', async () => {
  const goods = 'tarvex.score.goods.list.get'
  const app = await openApp('/page-person/redeem/redeem', {
    as: 'farmer',
    answers: { [goods]: { reply: { Data: {} } } }
  })
  await app.see('暂无商品')
  await app.finger([200, 700], [200, 840])
  await app.sent(goods, 2)
})
