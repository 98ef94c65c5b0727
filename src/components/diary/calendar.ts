import { lunarDay, type LunarDayInfo } from './lunar'

/** A day of the calendar. Dates are texts such as "2026-05-01". */
export interface DayCell {
  date: string
  year: number
  /** 1 to 12 */
  month: number
  day: number
  /** 0: Sunday */
  week: number
  lunar: LunarDayInfo
  dayLunar: string
  isHoliday: boolean
}

/** Calculates in UTC, where summer time cannot shift a day. */
const dayOf = (date: string) => new Date(`${date.slice(0, 10)}T00:00:00Z`)
const textOf = (day: number | Date) => new Date(day).toISOString().slice(0, 10)

const holidays = ['元旦', '春节', '清明节', '劳动节', '端午节', '中秋节', '国庆节']
const cells = new Map<string, DayCell>()

export function dayCell(date: string): DayCell {
  let cell = cells.get(date)
  if (!cell) {
    const time = dayOf(date)
    const lunar = lunarDay(date)
    const dayLunar =
      lunar.festival || lunar.lunarFestival || lunar.Term || (lunar.IDayCn === '初一' ? lunar.IMonthCn : lunar.IDayCn)
    cell = {
      date,
      year: time.getUTCFullYear(),
      month: time.getUTCMonth() + 1,
      day: time.getUTCDate(),
      week: time.getUTCDay(),
      lunar,
      dayLunar,
      isHoliday: holidays.includes(dayLunar)
    }
    cells.set(date, cell)
  }
  return cell
}

export const addDays = (date: string, days: number) => textOf(dayOf(date).getTime() + days * 86400000)

/** Returns the same day of another month, or its last day if it is shorter. */
export function addMonths(date: string, months: number): string {
  const day = dayOf(date)
  const last = new Date(Date.UTC(day.getUTCFullYear(), day.getUTCMonth() + months + 1, 0))
  return textOf(last.setUTCDate(Math.min(day.getUTCDate(), last.getUTCDate())))
}

export const monthOf = (date: string) => date.slice(0, 7)

/** Returns the week that contains a day. */
export function weekDays(date: string, startsOnMonday: boolean): string[] {
  const first = -((dayOf(date).getUTCDay() + (startsOnMonday ? 6 : 0)) % 7)
  return Array.from({ length: 7 }, (_, index) => addDays(date, first + index))
}

/** Returns the month that contains a day, as six full weeks. */
export function monthDays(date: string, startsOnMonday: boolean): string[] {
  const [first] = weekDays(`${monthOf(date)}-01`, startsOnMonday)
  return Array.from({ length: 42 }, (_, index) => addDays(first!, index))
}

/** Cached lists. The same days always give the same array, so that `CalendarDays` is not rendered again. */
const lists = new Map<string, DayCell[]>()
function cellsOf(days: string[]): DayCell[] {
  const name = `${days[0]} ${days.length}`
  if (!lists.has(name)) lists.set(name, days.map(dayCell))
  return lists.get(name)!
}
export const weekCells = (date: string, startsOnMonday: boolean) => cellsOf(weekDays(date, startsOnMonday))
export const monthCells = (date: string, startsOnMonday: boolean) => cellsOf(monthDays(date, startsOnMonday))
