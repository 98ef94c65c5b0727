import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => vi.unstubAllEnvs())

test.each([
  ['wss://im.example.com:7443/ws', true],
  ['ws://localhost:7070/ws', true],
  ['ws://127.0.0.1:7070/ws', true],
  ['ws://[::1]:7070/ws', true],
  ['/service/main/messaging', true],
  ['ws://im.example.com/ws', false],
  ['http://im.example.com/ws', false],
  ['ws://localhost.example.com/ws', false]
])('the messaging password may go to %s: %s', async (address, allowed) => {
  vi.stubEnv('VITE_WS_URL', address)
  vi.resetModules()
  const start = import('./settings')
  await (allowed
    ? expect(start).resolves.toHaveProperty('settings.wsUrl', expect.stringMatching(/^wss?:/))
    : expect(start).rejects.toThrow('VITE_WS_URL must be a wss address'))
})
