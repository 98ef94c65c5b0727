import { median } from './median.mjs'
import { visit } from './visit.mjs'

/** Opens and closes a screen whose code is loaded already. */
export default async function ({ phone, url, report }) {
  const { page, context, devtools } = await phone({ slowLine: false })
  await page.goto(url)
  await page.waitForFunction(() => window.shownAt)
  await page.waitForTimeout(5000)
  const open = () => visit(page, 'page-person/about-platform/about-platform')
  const heap = async () => {
    for (let times = 0; times < 3; times++) await devtools.send('HeapProfiler.collectGarbage')
    return (await devtools.send('Runtime.getHeapUsage')).usedSize
  }
  // First let the browser compile the code, which takes memory too.
  for (let times = 0; times < 120; times++) await open()
  const before = await heap()
  const times = []
  for (let count = 0; count < 100; count++) times.push(await open())
  report('from a tap to the first paint of a screen that is loaded already', median(times), 100, 'ms')
  report('memory after opening and closing 100 screens', ((await heap()) / before) * 100 - 100, 10, '%')
  await context.close()
}
