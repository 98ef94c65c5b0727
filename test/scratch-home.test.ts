import { test } from 'vitest'
import { openApp } from './app'
test('look', async () => {
  for (const as of [undefined, 'farmer', 'newcomer', 'teacher'] as const) {
    const app = await openApp('/pages/share/share', { as })
    await app.page.addInitScript(`window.shifts = []; new PerformanceObserver(list => { for (const e of list.getEntries()) shifts.push([Math.round(e.startTime), e.value.toFixed(4), e.sources.map(s => (s.node?.className ?? s.node?.parentNode?.className) + ' ' + Math.round(s.previousRect.y) + '>' + Math.round(s.currentRect.y)).join(' | ')]) }).observe({ type: 'layout-shift', buffered: true })`)
    await app.page.goto(app.page.url().split('#')[0] + 'logo.svg')
    for (const round of [1, 2]) {
      const url = (process.env.X ?? '') 
      await app.page.goto(app.page.url().replace('logo.svg', '#/pages/index/index'))
      await app.page.reload()
      await app.page.waitForTimeout(2500)
      console.log(as, round, JSON.stringify(await app.page.evaluate('shifts'), null, 1))
      await app.page.goto(app.page.url().split('#')[0] + 'logo.svg')
    }
  }
})
