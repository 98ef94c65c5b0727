import { lunarDay, type LunarDayInfo } from './lunar'

/** Days travel as text, "2026-05-01". */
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

/** Days are counted without hours: no zone and no summer time moves them. */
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

/** The same day of another month, or its last one. */
export function addMonths(date: string, months: number): string {
  const day = dayOf(date)
  const last = new Date(Date.UTC(day.getUTCFullYear(), day.getUTCMonth() + months + 1, 0))
  return textOf(last.setUTCDate(Math.min(day.getUTCDate(), last.getUTCDate())))
}

export const monthOf = (date: string) => date.slice(0, 7)

/** The week that holds a day. */
export function weekDays(date: string, startsOnMonday: boolean): string[] {
  const first = -((dayOf(date).getUTCDay() + (startsOnMonday ? 6 : 0)) % 7)
  return Array.from({ length: 7 }, (_, place) => addDays(date, first + place))
}

/** The month that holds a day, in six whole weeks. */
export function monthDays(date: string, startsOnMonday: boolean): string[] {
  const [first] = weekDays(`${monthOf(date)}-01`, startsOnMonday)
  return Array.from({ length: 42 }, (_, place) => addDays(first!, place))
}

/** The same days are always the same list, so that what shows them is not drawn again. */
const lists = new Map<string, DayCell[]>()
function cellsOf(days: string[]): DayCell[] {
  const name = `${days[0]} ${days.length}`
  if (!lists.has(name)) lists.set(name, days.map(dayCell))
  return lists.get(name)!
}
export const weekCells = (date: string, startsOnMonday: boolean) => cellsOf(weekDays(date, startsOnMonday))
export const monthCells = (date: string, startsOnMonday: boolean) => cellsOf(monthDays(date, startsOnMonday))
