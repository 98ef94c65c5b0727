import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => vi.unstubAllEnvs())

test.each([
  ['VITE_WS_URL', 'wss://im.example.com:7443/ws', true],
  ['VITE_WS_URL', 'ws://localhost:7070/ws', true],
  ['VITE_WS_URL', 'ws://127.0.0.1:7070/ws', true],
  ['VITE_WS_URL', 'ws://[::1]:7070/ws', true],
  ['VITE_WS_URL', '/service/main/messaging', true],
  ['VITE_WS_URL', 'ws://im.example.com/ws', false],
  ['VITE_WS_URL', 'http://im.example.com/ws', false],
  ['VITE_WS_URL', 'ws://localhost.example.com/ws', false],
  ['VITE_BASE_URL', 'https://service.example.com', true],
  ['VITE_BASE_URL', 'http://localhost:8080', true],
  ['VITE_BASE_URL', 'http://service.example.com', false]
])('settings: %s=%s is accepted: %s', async (name, address, allowed) => {
  vi.stubEnv(name, address)
  vi.resetModules()
  const start = import('./settings')
  await (allowed
    ? expect(start).resolves.toHaveProperty('settings')
    : expect(start).rejects.toThrow(`${name} must be a safe address`))
})

test('settings: the base address loses its last slash, the messaging address keeps it', async () => {
  vi.stubEnv('VITE_BASE_URL', 'https://service.example.com/app/')
  vi.stubEnv('VITE_WS_URL', 'wss://im.example.com/ws/')
  vi.resetModules()
  expect((await import('./settings')).settings).toMatchObject({
    baseUrl: 'https://service.example.com/app',
    wsUrl: 'wss://im.example.com/ws/'
  })
})
