import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, onTestFinished, test } from 'vitest'
import { openApp } from '../../test/app'

test('upload: a slow one that makes progress has no timeout', async () => {
  const server = createServer((request, reply) => {
    // Simulates a slow network.
    request.on('data', () => {
      request.pause()
      setTimeout(() => request.resume(), 20)
    })
    request.on('end', () => reply.writeHead(200, { 'access-control-allow-origin': '*' }).end('arrived'))
  })
  await new Promise<void>(resolve => server.listen(0, 'localhost', resolve))
  onTestFinished(() => void server.close())
  const { page } = await openApp()
  const sent = await page.evaluate(`(async () => {
    const { requestWatched } = await import('/src/platform/upload.ts')
    const since = performance.now()
    const url = 'http://localhost:${(server.address() as AddressInfo).port}'
    const { text } = await requestWatched(url, { body: 'x'.repeat(16e6), timeout: 3000 }, () => {})
    return { text, isLate: performance.now() - since > 3000 }
  })()`)
  expect(sent).toEqual({ text: 'arrived', isLate: true })
})
