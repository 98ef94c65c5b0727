import { dateText } from '../../src/utils/dates'

export const minutesAgo = (minutes: number) => Date.now() - minutes * 60000
export const hoursAgo = (hours: number) => minutesAgo(hours * 60)

/** How long ago something was written. */
export function showTime(time: number): string {
  const minutes = Math.round((Date.now() - time) / 60000)
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  return minutes < 24 * 60 ? `${Math.round(minutes / 60)}小时前` : dateText(new Date(time))
}
