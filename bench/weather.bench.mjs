import { countCodeAfterPreloading } from './count-code.mjs'

/** The size of the code that the weather screen loads. */
export default async function ({ phone, url, report }) {
  const { page, context, devtools } = await phone()
  await page.goto(url)
  await page.waitForFunction(() => window.shownAt)
  const codeSoFar = await countCodeAfterPreloading(page, devtools)
  await page.goto(`${url}#/page-share/weather/weather`)
  await page.getByText('7日天气预报').first().waitFor()
  report('scripts and styles loaded for the weather screen', codeSoFar() / 1024, 40, 'KB')
  await context.close()
}
