import { longestAfter } from './longest-after.mjs'

/** Scrolls the diary's calendar back by 15 months with entries on every day. */
export default async function ({ phone, url, report }) {
  const { page, context } = await phone({ slowLine: false })
  await page.goto(`${url}bench/app.html#/Calendar`)
  await page.locator('[data-date]').first().waitFor({ state: 'attached' })
  await page.waitForTimeout(2000)
  const turn = async () => {
    for (let month = 0; month < 3; month++) {
      await page.getByRole('button', { name: '上一页' }).evaluate(button => button.click())
      await page.waitForTimeout(700)
    }
  }
  report('longest task while the calendar scrolls by 15 months', await longestAfter(page, turn, 0), 50, 'ms')
  await context.close()
}
