import { countCode } from './count-code.mjs'
import { longestAfter } from './longest-after.mjs'
import { median } from './median.mjs'
import { visit } from './visit.mjs'

const goods = 'page-module/product-detail/product-detail?GoodsID=52801'

/** The item page. */
export default async function ({ phone, url, report }) {
  const { page, context, devtools } = await phone({ slowLine: false })
  // Gives the item a description of thirty pictures.
  await page.route('**/sharemall/v1/goods', async route => {
    const reply = await route.fetch()
    const body = await reply.json()
    if (body.Data?.GoodsDetail)
      body.Data.GoodsDetail.GoodsImageList[3] = Array.from(
        { length: 30 },
        (_, n) => `goodsdetail/fertiliser-${n + 1}.jpg`
      )
    await route.fulfill({ response: reply, json: body })
  })
  // After this event the app loads screens in advance, which would be counted as code of the item page.
  await page.addInitScript(() => addEventListener('load', event => event.stopImmediatePropagation()))
  await page.goto(url, { waitUntil: 'networkidle' })

  const codeSoFar = await countCode(devtools)
  await page.evaluate(address => {
    location.hash = `/${address}`
  }, goods)
  await page.locator('.details img').first().waitFor()
  report('scripts and styles loaded for the item page', codeSoFar() / 1024, 65, 'KB')

  await page.waitForTimeout(3000)
  const scroll = () =>
    page.evaluate(async () => {
      const screen = document.querySelector('.page.top')
      for (let step = 0; step < 60; step++) {
        screen.scrollBy(0, 60)
        await new Promise(requestAnimationFrame)
      }
    })
  report(
    'longest task while a goods page with thirty pictures scrolls',
    await longestAfter(page, scroll, 300),
    50,
    'ms'
  )

  await page.goBack()
  const times = []
  for (let count = 0; count < 12; count++) {
    // Wait for the replies of the last visit.
    await page.waitForTimeout(400)
    times.push(await visit(page, goods))
  }
  report('from the tap on an item to the first paint of its page', median(times), 100, 'ms')
  await page.unrouteAll({ behavior: 'ignoreErrors' })
  await context.close()
}
