import { expect, test, vi } from 'vitest'
import { now, setClock } from '../platform/clock'
import { $formatDateTimeS, dateText, formatDateTime, parseDateTime } from './dates'

test.each([
  ['2026-05-02 08:30', '08:30'],
  ['2026-05-01 23:59', '昨天 23:59'],
  ['2026-04-30 08:30', '04-30 08:30'],
  ['2025-12-31 08:30', '2025-12-31 08:30']
])('dates: the time above a chat message of %s is "%s"', (time, label) => {
  vi.useFakeTimers({ now: new Date('2026-05-02 09:00') })
  expect(formatDateTime(new Date(time).getTime(), '2')).toBe(label)
  vi.useRealTimers()
})

test('dates: the time of a chat message has seconds', () => {
  expect(formatDateTime(new Date('2026-05-02 08:30:07').getTime())).toBe('2026-05-02 08:30:07')
})

test.each(['Asia/Urumqi', 'America/New_York', 'Pacific/Kiritimati'])(
  "dates: a phone in the time zone %s reads and writes Shanghai's time",
  zone => {
    const own = process.env.TZ
    process.env.TZ = zone
    for (const text of ['2026-05-02 00:30:07', '2026-12-31 23:59:59', '2026-03-08 02:30:00'])
      expect($formatDateTimeS(parseDateTime(text).getTime())).toBe(text)
    expect(parseDateTime('2026-05-02').getTime()).toBe(Date.parse('2026-05-02T00:00:00+08:00'))
    expect(dateText(Date.parse('2026-05-01T16:00:00Z'))).toBe('2026-05-02')
    process.env.TZ = own
  }
)

test('dates: a text without a date is parsed as NaN', () => {
  for (const text of ['', '尽快']) expect(parseDateTime(text).getTime()).toBeNaN()
})

test("dates: the service's clock corrects a wrong phone clock, and small differences are ignored", () => {
  const hour = 3600000
  const header = (ahead: number) => new Date(Date.now() - ahead).toUTCString()
  const cases: [header: string | null, ahead: number][] = [
    [header(72 * hour), 72 * hour],
    [null, 72 * hour],
    [header(72 * hour + 9000), 72 * hour],
    [header(-hour), -hour],
    [header(9000), 0]
  ]
  for (const [date, ahead] of cases) {
    setClock(date)
    expect(Math.round((Date.now() - now() - ahead) / 10000)).toBe(0)
  }
})
