import { expect, test } from 'vitest'
import { openFixture } from '../../../test/app'

test('a popup takes its share of the screen, scrolls inside and leaves the screen behind alone', async () => {
  const app = await openFixture('/src/components/popups/popups.fixture.vue', { size: { width: 375, height: 736 } })
  await app.tap(/^打开$/)
  const list = app.page.locator('.popup-content')
  await app.see('选项1')
  await app.page.waitForTimeout(400)
  expect((await list.boundingBox())!.height).toBeCloseTo(368, 0)
  await list.hover()
  await app.page.mouse.wheel(0, 5000)
  await app.see('选项60')
  await app.page.mouse.wheel(0, 500)
  expect(await app.screen.evaluate(screen => screen.scrollTop)).toBe(0)
  await app.screen.getByRole('button', { name: '关闭' }).click()
  await app.gone('选项60')

  await app.tap('打开高的')
  await app.page.waitForTimeout(400)
  expect((await list.boundingBox())!.height).toBeCloseTo(736 * 0.82, 0)
  await app.page.mouse.click(100, 20)
  await app.gone('选项1')
})

test('a notice asks and tells which button was taken', async () => {
  const app = await openFixture('/src/components/popups/popups.fixture.vue')
  await app.tap('提问')
  await app.tap('取消')
  await app.tap('提问')
  await app.tap('确定')
  await app.see('回答：否,是')
})

test('the guide covers the screen until it is tapped, with the picture of this phone', async () => {
  const app = await openFixture('/src/components/popups/popups.fixture.vue', { phone: 'ios' })
  await app.tap('教我')
  const guide = app.screen.getByAltText('把应用添加到桌面')
  expect(await guide.getAttribute('src')).toMatch(/index_guide2\.png$/)
  await app.page.mouse.click(20, 20)
  await guide.waitFor({ state: 'hidden' })
})
