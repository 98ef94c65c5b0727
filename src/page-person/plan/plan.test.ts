import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('teacher plan: shows the pictures in order, and offers a call and sharing', async () => {
  const app = await openApp('/page-person/plan/plan')
  await app.screen.locator('main img').last().waitFor()
  expect(
    await app.screen
      .locator('main img')
      .evaluateAll(images => images.map(image => (image as HTMLImageElement).src.match(/plan\d/)?.[0]))
  ).toEqual(['plan1', 'plan3', 'plan2', 'plan4'])
  await app.screen.getByRole('button', { name: '拨打电话' }).click()
  await app.see('4000000000')
  await app.tap('取消')
  await app.screen.getByRole('button', { name: '分享' }).click()
  await app.see('/page-person/plan/plan')
})
