import { expect, test } from 'vitest'
import { openFixture } from '../../../test/app'

test('reviews: show stars, pictures and video, and open the review', async () => {
  const app = await openFixture('/src/components/goods/evaluate-list.fixture.vue')
  const first = app.screen.locator('li').first()
  await first.getByText('匿名用户').waitFor()
  expect(await first.locator('.stars img[src*=pages_evaluate_check]').count()).toBe(3)

  // The picture preview leaves out the video.
  await first.getByLabel('看图片').first().click()
  await app.see('1 / 2')
  await app.page.locator('.van-image-preview__close-icon').click()
  await app.gone('1 / 2')

  await first.getByLabel('看视频').click()
  const video = app.screen.locator('.my-video video')
  await expect.poll(() => video.evaluate(element => !(element as HTMLVideoElement).paused)).toBe(true)
  await app.screen.locator('.my-video').click({ position: { x: 20, y: 20 } })
  await video.waitFor({ state: 'detached' })

  await first.getByText('喷雾很细').click()
  expect(await app.at('page-module/evaluate-detail/evaluate-detail')).toEqual({ GoodsCommentID: '1' })
})
