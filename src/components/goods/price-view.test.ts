import { expect, test } from 'vitest'
import { openFixture } from '../../../test/app'

test('PriceView formats prices, and MyImage opens a picture full screen', async () => {
  const app = await openFixture('/src/components/goods/price-view.fixture.vue')
  expect((await app.screen.locator('p').allInnerTexts()).map(text => text.replace(/\s+/g, ' ').trim())).toEqual([
    '￥12.50 ￥99',
    '套装价￥123,456.00 ￥200000',
    '-￥5.00',
    '￥0.00',
    '￥8',
    ''
  ])

  const [goods, own] = await app.screen.locator('.my-image').all()
  expect(await goods!.getAttribute('src')).toMatch(/\/service\/[\w-]+\/goods\/seed-1\.jpg$/)
  expect(await own!.getAttribute('src')).toMatch(/static\/close_x\.png$/)
  await own!.click()
  await app.see('点了 1 次')
  await goods!.click()
  await app.see('点了 2 次')
  await app.page.locator('.van-image-preview').waitFor()
  await app.page.locator('.van-image-preview__close-icon').click()
  await app.page.locator('.van-image-preview').waitFor({ state: 'hidden' })

  await app.screen.getByLabel('清空').click()
  await app.screen.getByLabel('清空').waitFor({ state: 'detached' })
})
