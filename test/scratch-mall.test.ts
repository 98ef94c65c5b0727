import { test } from 'vitest'
import { openFixture } from './app'
test('look', async () => {
  const a = await openFixture('/src/components/mix-list.fixture.vue', { as: 'farmer' })
  await a.tap('共 5 件')
  await a.page.waitForTimeout(700)
  await a.page.screenshot({ path: `/tmp/mall-1.png` })
  const b = await openFixture('/src/components/evaluate-list.fixture.vue', { as: 'farmer' })
  await b.page.waitForTimeout(900)
  await b.page.screenshot({ path: `/tmp/mall-2.png` })
})
