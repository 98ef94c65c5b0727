/** Counts the transferred bytes of scripts and styles from now on. Call the returned function for the sum so far. */
export async function countCode(devtools) {
  let bytes = 0
  const wanted = new Set()
  devtools.on('Network.responseReceived', ({ requestId, type }) => {
    if (type === 'Script' || type === 'Stylesheet') wanted.add(requestId)
  })
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (wanted.has(requestId)) bytes += encodedDataLength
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
