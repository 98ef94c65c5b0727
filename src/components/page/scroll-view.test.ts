import { expect, test } from 'vitest'
import { openFixture } from '../../../test/app'

test('scroll area: emits its position after scrolling, and shows the refresh indicator until `setStatus`', async () => {
  const app = await openFixture('/src/components/page/scroll-view.fixture.vue')
  const area = app.screen.locator('.scroll-view')
  const reports = () => app.screen.locator('[data-reports]').innerText()
  await area.evaluate(async element => {
    for (const top of [500, 1580, 1590, 1600]) {
      element.scrollTop = top
      await new Promise(resolve => setTimeout(resolve, 60))
    }
  })
  await expect.poll(reports).toBe('停在1600 底')
  await area.evaluate(element => {
    element.scrollTop = 0
  })
  await expect.poll(reports).toBe('停在1600 底 停在0 顶')

  await app.finger([200, 150], [200, 350])
  await expect.poll(reports).toMatch(/刷新$/)
  await app.page.waitForTimeout(600)
  await app.see('加载中...')
  const spinner = area.locator('.van-loading')
  expect(await spinner.isVisible()).toBe(true)
  await app.tap('刷新好了')
  await spinner.waitFor({ state: 'hidden' })
})
