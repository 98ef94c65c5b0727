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
