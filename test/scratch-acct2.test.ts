import { test } from 'vitest'
import { openFixture } from './app'
for (const [width, height] of [[390, 844], [320, 568]] as const) {
  test(`fixture ${width}`, async () => {
    const app = await openFixture('/test/scratch-acct.fixture.vue', { as: 'farmer', size: { width, height } })
    const shot = async (name: string) => { await app.page.waitForTimeout(600); await app.page.screenshot({ path: `/tmp/acct/fx-${name}-${width}.png` }) }
    await shot('bar')
    await app.tap('notice'); await shot('alert'); await app.tap('取消')
    await app.tap('guide'); await shot('guide')
  })
}
