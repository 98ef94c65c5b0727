import { now } from '../platform/clock'

/**
 * Times travel as text, "2026-05-01 08:30:00". The service lives in Shanghai's time, and so does all that is reckoned
 * with its times, whatever zone the phone is set to.
 */
const zone = 8 * 3600000

const two = (value: number) => String(value).padStart(2, '0')

/** Its fields in UTC are those of Shanghai's clock. */
const clockOf = (time: Date | number) => new Date(Number(time) + zone)

/** The day on which it is that time; today when absent. */
export function dateText(time: Date | number = now()): string {
  const clock = clockOf(time)
  return `${clock.getUTCFullYear()}-${two(clock.getUTCMonth() + 1)}-${two(clock.getUTCDate())}`
}

export function $formatDateTimeS(milliseconds: number): string {
  const clock = clockOf(milliseconds)
  return `${dateText(milliseconds)} ${two(clock.getUTCHours())}:${two(clock.getUTCMinutes())}:${two(clock.getUTCSeconds())}`
}

/** A picked day as forms and filters send it: its text and one blank. What is text already stays as it is. */
export function timestampToTime(day: number | string): string {
  return typeof day === 'string' ? day : `${dateText(day)} `
}

/** Such a text without its seconds. */
export const toMinute = (text?: string) => String(text ?? '').slice(0, 16)

/** Reads such a text; the missing time counts as midnight. */
export function parseDateTime(text: string): Date {
  const [year = NaN, month = 1, day = 1, hour = 0, minute = 0, second = 0] = (String(text).match(/\d+/g) ?? []).map(
    Number
  )
  return new Date(Date.UTC(year, month - 1, day, hour, minute, second) - zone)
}

/** A chat message's time with seconds, or, in mode "2", the label above messages that lie apart. */
export function formatDateTime(milliseconds: number, mode?: '2'): string {
  const text = $formatDateTimeS(milliseconds)
  if (mode !== '2') return text
  const time = text.slice(11, 16)
  if (text.startsWith(dateText())) return time
  if (text.startsWith(dateText(now() - 86400000))) return `昨天 ${time}`
  return text.slice(0, 4) === dateText().slice(0, 4) ? text.slice(5, 16) : text.slice(0, 16)
}

/** How long ago something happened: 刚刚, 5分钟前, 3小时前, and then its day. */
export function relativeTime(time: number): string {
  const minutes = Math.round((now() - time) / 60000)
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  return minutes < 24 * 60 ? `${Math.round(minutes / 60)}小时前` : dateText(time)
}
