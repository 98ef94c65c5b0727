import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('review: shown in full, with its pictures and video', async () => {
  const app = await openApp('/page-module/evaluate-detail/evaluate-detail?&GoodsCommentID=1')
  await app.see(/比原来的便宜/)
  await app.see('非常好')
  await app.see(/^平台回复：/)
  await app.screen.getByRole('button', { name: '看图片' }).nth(1).click()
  await app.see(/^2 ?\/ ?3$/)
  await app.page.goBack()
  await app.screen.getByRole('button', { name: '看视频' }).click()
  await expect
    .poll(() => app.screen.locator('.my-video video').evaluate(video => (video as HTMLVideoElement).currentTime))
    .toBeGreaterThan(0)
})

test('review: damaged attributes are left out, and the rest is shown', async () => {
  const GoodsCommentDetail = {
    GoodsAliasName: '尿素',
    GoodsAttribute: '[{"Attr',
    Nickname: '王大山',
    IsAnonymous: 1,
    GoodsScore: 3,
    CommentContent: '还行'
  }
  const app = await openApp('/page-module/evaluate-detail/evaluate-detail?GoodsCommentID=1', {
    answers: { 'tarvex.comment.detail.get': { reply: { Data: { GoodsCommentDetail } } } }
  })
  await app.see('匿名用户')
  await app.see('一般')
})
