import { test } from 'vitest'
import { openFixture } from './app'
for (const file of ['scratchwf', 'waterfall']) test(file, async () => {
  const app = await openFixture(`/src/components/${file}.fixture.vue`, { as: 'farmer' })
  await app.screen.locator('.post-card').first().waitFor()
  await app.page.waitForTimeout(1500)
  const dev = await app.page.context().newCDPSession(app.page)
  await dev.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const result = await app.page.evaluate(async () => {
    const screen = document.querySelector('.page.top')!
    const button = screen.querySelector('button')!
    const added: number[] = []
    for (let n = 0; n < 12; n++) {
      const began = performance.now()
      button.click()
      await new Promise(resolve => setTimeout(resolve))
      added.push(Math.round((performance.now() - began) * 10) / 10)
      await new Promise(resolve => setTimeout(resolve, 300))
    }
    return added
  })
  console.log(file, JSON.stringify(result))
}, 120000)
