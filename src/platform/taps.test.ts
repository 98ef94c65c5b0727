import { expect, test } from 'vitest'
import { openFixture } from '../../test/app'

test('a second tap hits only what stood there at the first one', async () => {
  const app = await openFixture('/src/platform/taps.fixture.vue')
  const twice = async (name: string, pause = 0) => {
    const { x, y, width, height } = (await app.screen.getByRole('button', { name }).boundingBox())!
    for (const rest of [pause, 0]) {
      await app.page.touchscreen.tap(x + width / 2, y + height / 2)
      await app.page.waitForTimeout(rest)
    }
    // The next tap is one of its own.
    await app.page.waitForTimeout(600)
  }
  await twice('加 0')
  await twice('结算', 100)
  await app.see('付款 0')
  await twice('付款', 600)
  await app.see('付款 2')
  expect(await app.screen.getByRole('button', { name: '加 2' }).count()).toBe(1)
  await twice('关注', 100)
  expect(await app.screen.getByRole('button').allTextContents()).toContain('已关注')
})
