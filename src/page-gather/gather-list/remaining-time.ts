import { now as clock } from '../../platform/clock'
import { parseDateTime } from '../../utils/dates'

/** Returns the time left until one day after `EndDate`, or an empty text later. The last hour is given in tenths. */
export function getRemainingTime(EndDate: string, now = clock()): string {
  const left = Number(parseDateTime(EndDate)) + 86400000 - now
  if (!(left > 0)) return ''
  const days = Math.floor(left / 86400000)
  const hours = Math.floor((left % 86400000) / 3600000)
  const minutes = Math.floor((left % 3600000) / 60000)
  return `${days ? `${days}天` : ''}${days || hours ? hours : (Math.round(minutes / 6) / 10).toFixed(1)}小时`
}
