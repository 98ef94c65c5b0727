import { expect, test } from 'vitest'
import { openFixture } from '../../../test/app'

test('viewer: a video plays only while it is shown, and a long press saves a picture', async () => {
  const app = await openFixture('/src/components/media/viewer.fixture.vue')
  const swipeTo = (index: number) =>
    app.page
      .locator('.strip')
      .evaluate((strip, to) => strip.scrollTo({ left: to * strip.clientWidth, behavior: 'smooth' }), index)
  const isPaused = () => app.page.locator('video').evaluate(video => (video as HTMLVideoElement).paused)
  await app.tap('听一听')
  await app.see('在听')
  await app.tap('第1个')
  await swipeTo(1)
  await expect.poll(isPaused).toBe(false)
  await expect.poll(() => app.page.getByText('听一听').count()).toBe(1)
  await app.page.locator('video').click({ position: { x: 100, y: 300 } })
  await app.see('打开在2')
  await swipeTo(2)
  await expect.poll(isPaused).toBe(true)

  const hold = async () => {
    await app.page.mouse.move(200, 420)
    await app.page.mouse.down()
    await app.tap('保存至相册')
    await app.page.mouse.up()
  }
  const saved = app.page.waitForEvent('download')
  await hold()
  expect((await saved).suggestedFilename()).toBe('corn-1-720x480.jpg')
  await app.see('已保存至相册')
  await app.page.route('**/photo/*', route => route.abort())
  await hold()
  await app.see('下载失败')
  await app.see('打开在3')
  // Lifting the finger after a long press does not close the menu.
  await app.finger([200, 300], undefined, 700)
  await app.page.waitForTimeout(400)
  await app.tap('取消')
  await app.gone('保存至相册')
  await app.page.mouse.click(200, 420)
  await app.see('已关闭')
})
