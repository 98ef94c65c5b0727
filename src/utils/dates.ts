import { now } from '../platform/clock'

/**
 * The service sends times as text, "2026-05-01 08:30:00", in Shanghai's time. The app calculates in the same time zone,
 * whatever the phone is set to.
 */
const zone = 8 * 3600000

const two = (value: number) => String(value).padStart(2, '0')

/** Returns a date whose UTC fields show Shanghai's time. */
const clockOf = (time: Date | number) => new Date(Number(time) + zone)

/** Returns the day, "2026-05-01"; by default today. */
export function dateText(time: Date | number = now()): string {
  const clock = clockOf(time)
  return `${clock.getUTCFullYear()}-${two(clock.getUTCMonth() + 1)}-${two(clock.getUTCDate())}`
}

export function $formatDateTimeS(milliseconds: number): string {
  const clock = clockOf(milliseconds)
  return `${dateText(milliseconds)} ${two(clock.getUTCHours())}:${two(clock.getUTCMinutes())}:${two(clock.getUTCSeconds())}`
}

/** Returns a picked day as the service expects it in forms and filters: with a blank at the end. Texts stay as they are. */
export function timestampToTime(day: number | string): string {
  return typeof day === 'string' ? day : `${dateText(day)} `
}

/** Removes the seconds from a time text. */
export const toMinute = (text?: string) => String(text ?? '').slice(0, 16)

/** Parses a time text. Without a time, it means midnight. */
export function parseDateTime(text: string): Date {
  const [year = NaN, month = 1, day = 1, hour = 0, minute = 0, second = 0] = (String(text).match(/\d+/g) ?? []).map(
    Number
  )
  return new Date(Date.UTC(year, month - 1, day, hour, minute, second) - zone)
}

/** Formats the time of a chat message, with seconds. Mode "2" returns the short text above messages. */
export function formatDateTime(milliseconds: number, mode?: '2'): string {
  const text = $formatDateTimeS(milliseconds)
  if (mode !== '2') return text
  const time = text.slice(11, 16)
  if (text.startsWith(dateText())) return time
  if (text.startsWith(dateText(now() - 86400000))) return `昨天 ${time}`
  return text.slice(0, 4) === dateText().slice(0, 4) ? text.slice(5, 16) : text.slice(0, 16)
}

/** Returns how long ago something happened: 刚刚, 5分钟前, 3小时前; after a day, its date. */
export function relativeTime(time: number): string {
  const minutes = Math.round((now() - time) / 60000)
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  return minutes < 24 * 60 ? `${Math.round(minutes / 60)}小时前` : dateText(time)
}
