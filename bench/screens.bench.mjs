import { median } from './median.mjs'

/** Opens and closes a screen that has been loaded once. */
export default async function ({ phone, url, report }) {
  const { page, context, devtools } = await phone({ slowLine: false })
  await page.goto(url)
  await page.waitForFunction(() => window.shownAt)
  await page.waitForTimeout(5000)
  const visit = () => page.evaluate(async () => {
    const link = document.createElement('a')
    link.href = '#/page-person/about-platform/about-platform'
    const began = performance.now()
    link.click()
    while (!document.querySelector('.page.top[data-route$="about-platform"] h1')) await new Promise(requestAnimationFrame)
    await new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
    const took = performance.now() - began
    history.back()
    while (document.querySelector('.page[data-route$="about-platform"]')) await new Promise(requestAnimationFrame)
    return took
  })
  const heap = async () => {
    for (let times = 0; times < 3; times++) await devtools.send('HeapProfiler.collectGarbage')
    return (await devtools.send('Runtime.getHeapUsage')).usedSize
  }
  // The engine compiles what runs often: that memory is not the screens'.
  for (let times = 0; times < 120; times++) await visit()
  const before = await heap()
  const times = []
  for (let count = 0; count < 100; count++) times.push(await visit())
  report('from a tap to the first paint of a known screen', median(times), 100, 'ms')
  report('memory after opening and closing 100 screens', (await heap()) / before * 100 - 100, 10, '%')
  await context.close()
}
