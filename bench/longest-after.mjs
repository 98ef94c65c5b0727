import { median } from './median.mjs'

/** Returns the longest task during `act` and `rest` ms after it, as the median of several runs. */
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
