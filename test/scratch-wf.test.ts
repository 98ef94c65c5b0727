import { test } from 'vitest'
import { openFixture } from './app'
const shot = async (app: Awaited<ReturnType<typeof openFixture>>, n: number) => { await app.page.waitForTimeout(700); await app.page.screenshot({ path: `/tmp/wf/${n}.png` }) }
test('viewer', async () => {
  const app = await openFixture('/src/components/viewer.fixture.vue')
  await app.tap('第1个')
  await shot(app, 1)
  await app.page.locator('.strip').evaluate(s => s.scrollTo({ left: 390, behavior: 'smooth' }))
  await shot(app, 2)
  console.log(await app.page.locator('video').evaluate((v: HTMLVideoElement) => [v.paused, v.currentTime, v.muted]))
  await app.page.getByLabel('关闭').click()
  await app.tap('看视频')
  await shot(app, 3)
}, 60000)
test('text', async () => {
  const app = await openFixture('/src/components/read-more.fixture.vue')
  await shot(app, 4)
  await app.tap('谢谢分享')
  await shot(app, 5)
}, 60000)
test('scroll', async () => {
  const app = await openFixture('/src/components/scroll-view.fixture.vue')
  await shot(app, 6)
  await app.tap('骨架list')
  await shot(app, 7)
  await app.tap('骨架block')
  await shot(app, 8)
}, 60000)
