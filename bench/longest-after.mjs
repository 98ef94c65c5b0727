import { median } from './median.mjs'

/** The longest task from the begin of `act` until `rest` ms after it, as the median of a few times. */
export async function longestAfter(page, act, rest, times = 5) {
  const longest = []
  for (let time = 0; time < times; time++) {
    const began = await page.evaluate(() => performance.now())
    await act(time)
    await page.waitForTimeout(rest)
    longest.push(await page.evaluate(since => window.longestTask(since), began))
  }
  return median(longest)
}
