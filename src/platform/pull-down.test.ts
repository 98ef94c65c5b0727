import { expect, test } from 'vitest'
import { openApp } from '../../test/app'

test('a list whose reload was refused can be pulled again', async () => {
  const posts = 'tarvex.categorypost.list.get'
  const app = await openApp('/page-share/crop-home/crop-home?SharePostCategoryID=101', { as: 'farmer' })
  await app.sent(posts)
  await app.answer(posts, { reply: { Status: 'Failed', ErrMsg: '服务繁忙' } })
  for (const count of [2, 3]) {
    await app.finger([200, 400], [200, 750])
    await app.sent(posts, count)
    await expect.poll(() => app.screen.locator('.van-pull-refresh__head > *').count()).toBe(0)
  }
})
