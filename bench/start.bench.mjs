import { countCode } from './count-code.mjs'
import { median } from './median.mjs'

/** A cold start of the home tab, compared with an empty page made with Vue. */
export default async function ({ phone, url, report }) {
  const empty = []
  const home = []
  for (let round = 0; round < 9; round++) {
    empty.push(await start('bench/empty.html'))
    home.push(await start(''))
  }
  report(
    'scripts and styles loaded before the home tab is shown',
    median(home.map(({ bytes }) => bytes)) / 1024,
    70,
    'KB'
  )
  report(
    'time until the home tab is shown, relative to an empty page',
    median(home.map(({ shownAt }) => shownAt)) / median(empty.map(({ shownAt }) => shownAt)),
    1.3,
    '×'
  )
  report('first start: time until pictures begin to load', median(home.map(({ picturesAt }) => picturesAt)), 3000, 'ms')
  report('longest task after the home tab is shown', median(home.map(({ laterTask }) => laterTask)), 50, 'ms')

  async function start(path) {
    const { page, context, devtools } = await phone()
    const codeSoFar = await countCode(devtools)
    await page.goto(url + path)
    await page.waitForFunction(() => window.shownAt)
    const result = { shownAt: await page.evaluate(() => window.shownAt), bytes: codeSoFar() }
    if (!path) result.picturesAt = await page.waitForFunction(firstPicture).then(found => found.jsonValue())
    await page.waitForTimeout(2500)
    result.laterTask = await page.evaluate(() => window.longestTask(window.shownAt))
    await context.close()
    return result
  }
}

/** Returns when the first picture began to load. Its address depends on the service's configuration. */
const firstPicture = () =>
  performance.getEntriesByType('resource').find(({ initiatorType }) => initiatorType === 'img')?.startTime
