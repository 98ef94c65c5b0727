import { countCode } from './count-code.mjs'

/** The weather page is opened in the field, on the worst line. */
export default async function ({ phone, url, report }) {
  const { page, context, devtools } = await phone()
  await page.goto(url)
  await page.waitForFunction(() => window.shownAt)
  // On this line the screens that are fetched ahead take a while.
  const ahead = await countCode(devtools)
  for (let before = -1; ahead() !== before;) {
    before = ahead()
    await page.waitForTimeout(8000)
  }
  const codeSoFar = await countCode(devtools)
  await page.goto(`${url}#/page-share/weather/weather`)
  await page.getByText('7日天气预报').first().waitFor()
  report('script and style that the weather page adds to the running app', codeSoFar() / 1024, 40, 'KB')
  await context.close()
}
