import { countCodeAfterPreloading } from './count-code.mjs'
import { longestAfter } from './longest-after.mjs'

const topic = { PromotionID: 1402, TopicTitle: '春耕备货节', MasterColor: '#1E9E4A' }

/** The cart and the list of a bulk campaign, each with 100 items. */
export default async function ({ phone, url, report }) {
  const { page, context, devtools } = await phone({ slowLine: false })
  const started = await (
    await fetch(`${url}service/main/~control`, { method: 'POST', body: JSON.stringify({ start: 'farmer' }) })
  ).json()
  await context.addInitScript(
    entries => {
      for (const [key, value] of Object.entries(entries)) localStorage.setItem(key, JSON.stringify(value))
    },
    { browserId: started.deviceId, ClientID: started.ClientID, hoteKeyData: started.state }
  )

  /** Repeats the stand-in's lines until there are 100. */
  const multiply = (lines, change) =>
    Array.from({ length: 100 }, (_, place) => ({ ...lines[place % lines.length], ...change(place) }))
  await page.route(/sharemall\/v1\/(cart|mass)$/, async route => {
    const reply = await route.fetch()
    const body = await reply.json()
    const { notPromotionList, GoodsList } = body.Data ?? {}
    if (notPromotionList?.length)
      body.Data.notPromotionList = multiply(notPromotionList, place => ({ CartGoodsID: 9000 + place }))
    if (GoodsList?.length)
      body.Data.GoodsList = multiply(GoodsList, place =>
        place < GoodsList.length ? {} : { MassGoodsID: 9000 + place }
      )
    await route.fulfill({ response: reply, json: body })
  })
  await page.goto(url)
  await page.waitForFunction(() => window.shownAt)
  const codeSoFar = await countCodeAfterPreloading(page, devtools)
  await page.evaluate(() => {
    location.hash = '/page-mall/shopcart/shopcart'
  })
  const screen = page.locator('.page.top')
  const marks = screen.locator('.cart-row').getByRole('checkbox')
  await marks.nth(50).waitFor()
  report('scripts and styles loaded for the cart', codeSoFar() / 1024, 40, 'KB')
  await page.waitForTimeout(3000)

  report(
    'longest task after a tap on a checkbox in a cart of 100 items',
    await longestAfter(page, time => marks.nth(time).click(), 1200),
    50,
    'ms'
  )

  await page.evaluate(
    address => {
      location.hash = address
    },
    `/page-module/mass-topic/mass-topic?pageParams=${encodeURIComponent(JSON.stringify(topic))}`
  )
  await screen.getByText('薄皮甜瓜').first().click()
  const plus = screen.locator('.popup').getByLabel('增加')
  await plus.click()
  await page.waitForTimeout(3000)
  const place = () => screen.evaluate(element => element.scrollTop)
  const before = await place()
  const fiveTaps = async () => {
    for (let count = 0; count < 5; count++) await plus.click()
  }
  report(
    'longest task while five taps on "+" reload 100 bulk items',
    await longestAfter(page, fiveTaps, 2000),
    50,
    'ms'
  )
  report('movement of that list while it reloads', Math.abs((await place()) - before), 0, 'px')
  await context.close()
}
