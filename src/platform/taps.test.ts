import { expect, test } from 'vitest'
import { openFixture } from '../../test/app'

const openTaps = async () => {
  const app = await openFixture('/src/platform/taps.fixture.vue')
  return {
    ...app,
    /** Taps an element several times, `pause` ms apart, and then waits until the next tap counts again. */
    async taps(text: string | RegExp, pause: number, times = 2) {
      const { x, y, width, height } = (await (await app.see(text)).boundingBox())!
      for (let time = 0; time < times; time++) {
        if (time) await app.page.waitForTimeout(pause)
        await app.page.touchscreen.tap(x + width / 2, y + height / 2)
      }
      await app.page.waitForTimeout(600)
    }
  }
}

test('double taps: the second tap is ignored', async () => {
  const { taps, see, screen, page } = await openTaps()
  await taps('结算', 100)
  await see('付款 0')
  await taps('降雨提醒', 100)
  expect(await screen.getByRole('switch').getAttribute('aria-checked')).toBe('true')
  await taps('同意', 100)
  expect(await screen.getByRole('checkbox').isChecked()).toBe(true)
  await taps(/^2点/, 150)
  expect(await screen.locator('output').innerText()).toBe('2')
  await taps('看大图', 150)
  expect(await page.locator('.van-image-preview').isVisible()).toBe(true)
  await page.touchscreen.tap(195, 422)
  await page.locator('.van-image-preview').waitFor({ state: 'hidden' })
})

test('double taps: "+", wheels and slow taps all count', async () => {
  const { taps, see, screen } = await openTaps()
  await taps('加 0', 100, 4)
  await see('加 4')
  await taps(/^1点/, 350, 4)
  expect(await screen.locator('output').innerText()).toBe('4')
  await taps('结算', 600)
  await see('付款 1')
})
