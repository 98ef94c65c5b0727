import { countCode } from './count-code.mjs'

/** The size of the code that the weather screen loads. */
export default async function ({ phone, url, report }) {
  const { page, context, devtools } = await phone()
  await page.goto(url)
  await page.waitForFunction(() => window.shownAt)
  // Wait until the app has loaded its screens in advance.
  const ahead = await countCode(devtools)
  for (let before = -1; ahead() !== before;) {
    before = ahead()
    await page.waitForTimeout(8000)
  }
  const codeSoFar = await countCode(devtools)
  await page.goto(`${url}#/page-share/weather/weather`)
  await page.getByText('7日天气预报').first().waitFor()
  report('scripts and styles loaded for the weather screen', codeSoFar() / 1024, 40, 'KB')
  await context.close()
}
