/** The weather page is opened in the field, on the worst line. */
export default async function ({ phone, url, report }) {
  const { page, context, devtools } = await phone()
  await page.goto(url)
  await page.waitForFunction(() => window.shownAt)
  // On this line the screens that are fetched ahead take a while.
  await page.waitForTimeout(30000)
  let bytes = 0
  const wanted = new Set()
  await devtools.send('Network.enable')
  devtools.on('Network.responseReceived', ({ requestId, type }) => {
    if (type === 'Script' || type === 'Stylesheet') wanted.add(requestId)
  })
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (wanted.has(requestId)) bytes += encodedDataLength
  })
  await page.goto(`${url}#/page-share/weather/weather`)
  await page.getByText('7日天气预报').first().waitFor()
  report('script and style that the weather page adds to the running app', bytes / 1024, 40, 'KB')
  await context.close()
}
