import { expect, test } from 'vitest'
import { openApp } from '../../test/app'

test('pictures that failed to load are loaded again when the network returns; a missing file is requested only once more', async () => {
  const app = await openApp('/page-person/about-platform/about-platform', { as: 'farmer' })
  const asked: string[] = []
  let isLineThere = false
  await app.page.route(/\.(png|jpg|svg|webp)/, route => {
    const name = /[^/]+$/.exec(route.request().url())![0]
    asked.push(name)
    if (!isLineThere) return route.abort()
    return asked[0] === name ? route.fulfill({ status: 404 }) : route.continue()
  })
  await app.open('/pages/my/my')
  const drawn = () =>
    app.screen
      .locator('img')
      .evaluateAll(pictures =>
        pictures.map(picture => (picture as HTMLImageElement).naturalWidth > 0 && picture.style.visibility !== 'hidden')
      )
  await expect.poll(async () => (await drawn()).length).toBeGreaterThan(3)
  expect(await drawn()).not.toContain(true)

  isLineThere = true
  const comeBack = () => app.page.evaluate(() => dispatchEvent(new Event('online')))
  await comeBack()
  await expect.poll(async () => (await drawn()).filter(isDrawn => !isDrawn).length).toBe(1)
  const count = asked.length
  await app.page.waitForTimeout(5000)
  expect(asked).toHaveLength(count)
})
