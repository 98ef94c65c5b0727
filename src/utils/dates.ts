/** Times travel as text, "2026-05-01 08:30:00", in local time. */

const two = (value: number) => String(value).padStart(2, '0')

export function dateText(date: Date): string {
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`
}

/** A picked day as forms and filters send it: its text and one blank. What is text already stays as it is. */
export function timestampToTime(day: number | string): string {
  return typeof day === 'string' ? day : `${dateText(new Date(day))} `
}

export function $formatDateTimeS(milliseconds: number): string {
  const date = new Date(milliseconds)
  return `${dateText(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`
}

/** Such a text without its seconds. */
export const toMinute = (text?: string) => String(text ?? '').slice(0, 16)

/** Reads such a text; the missing time counts as midnight. */
export function parseDateTime(text: string): Date {
  return new Date(String(text).replace(/-/g, '/'))
}

/** A chat message's time with seconds, or, in mode "2", the label above messages that lie apart. */
export function formatDateTime(milliseconds: number, mode?: '2'): string {
  const text = $formatDateTimeS(milliseconds)
  if (mode !== '2') return text
  const now = new Date()
  const time = text.slice(11, 16)
  if (text.startsWith(dateText(now))) return time
  if (text.startsWith(dateText(new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1)))) return `昨天 ${time}`
  return text.startsWith(`${now.getFullYear()}-`) ? text.slice(5, 16) : text.slice(0, 16)
}

/** The length of a recording or a place in it: 01:05, or 01:02:05. */
export function $getFormateTime(seconds?: number): string {
  const whole = Math.floor(seconds || 0)
  const hours = Math.floor(whole / 3600) % 24
  const rest = `${two(Math.floor(whole / 60) % 60)}:${two(whole % 60)}`
  return hours ? `${two(hours)}:${rest}` : rest
}

/** How long ago something happened: 刚刚, 5分钟前, 3小时前, and then its day. */
export function relativeTime(time: number): string {
  const minutes = Math.round((Date.now() - time) / 60000)
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  return minutes < 24 * 60 ? `${Math.round(minutes / 60)}小时前` : dateText(new Date(time))
}
