import { afterEach, expect, test, vi } from 'vitest'
import { isOnMobileData } from './network'

afterEach(() => void vi.unstubAllGlobals())

const phone = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) Mobile/15E148'
test.each([
  ['wifi', phone, false],
  ['ethernet', phone, false],
  ['cellular', phone, true],
  ['unknown', phone, true],
  [undefined, phone, true],
  [undefined, 'Mozilla/5.0 (X11; Linux x86_64)', false]
])('a film over %s on %s asks first: %s', (type, userAgent, asks) => {
  vi.stubGlobal('navigator', { userAgent, connection: type && { type } })
  expect(isOnMobileData()).toBe(asks)
})
