import { afterEach, expect, test, vi } from 'vitest'
import { isOnMobileData } from './network'

afterEach(() => void vi.unstubAllGlobals())

test.each([
  ['wifi', false],
  ['cellular', true],
  ['unknown', false],
  [undefined, false]
])('network type %s counts as mobile data: %s', (type, isMobile) => {
  vi.stubGlobal('navigator', { userAgent: 'iPhone Mobile', connection: type && { type } })
  expect(isOnMobileData()).toBe(isMobile)
})
