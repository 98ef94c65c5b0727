/** Counts the transferred bytes of scripts and styles from now on. Call the returned function for the sum so far. */
export async function countCode(devtools) {
  let bytes = 0
  const wanted = new Map()
  devtools.on('Network.responseReceived', ({ requestId, response: { url } }) => {
    // The app loads each script before it imports it. Count only the first request.
    if (/\.(js|css)$/.test(url) && !wanted.has(url)) wanted.set(url, requestId)
  })
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if ([...wanted.values()].includes(requestId)) bytes += encodedDataLength
  })
  await devtools.send('Network.enable')
  return () => bytes
}

/** Waits until the app has loaded its screens in advance, and counts from then on. */
export async function countCodeAfterPreloading(page, devtools) {
  const codeSoFar = await countCode(devtools)
  let before
  do {
    before = codeSoFar()
    await page.waitForTimeout(8000)
  } while (codeSoFar() !== before)
  return () => codeSoFar() - before
}
