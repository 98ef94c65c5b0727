export const minutesAgo = (minutes: number) => Date.now() - minutes * 60000
export const hoursAgo = (hours: number) => minutesAgo(hours * 60)

export { relativeTime as showTime } from '../../src/utils/dates'
