import { expect, test, vi } from 'vitest'
import { $getFormateTime, formatDateTime } from './dates'

test.each([
  [undefined, '00:00'],
  [0, '00:00'],
  [65.9, '01:05'],
  [3725, '01:02:05']
])('%s seconds are shown as %s', (seconds, text) => {
  expect($getFormateTime(seconds)).toBe(text)
})

test.each([
  ['2026-05-02 08:30', '08:30'],
  ['2026-05-01 23:59', '昨天 23:59'],
  ['2026-04-30 08:30', '04-30 08:30'],
  ['2025-12-31 08:30', '2025-12-31 08:30']
])('a chat separates messages of %s by "%s"', (time, label) => {
  vi.useFakeTimers({ now: new Date('2026-05-02 09:00') })
  expect(formatDateTime(new Date(time).getTime(), '2')).toBe(label)
  vi.useRealTimers()
})

test('a message keeps its seconds', () => {
  expect(formatDateTime(new Date('2026-05-02 08:30:07').getTime())).toBe('2026-05-02 08:30:07')
})
