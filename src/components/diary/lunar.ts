import { SolarDay } from 'tyme4ts'

export interface LunarDayInfo {
  /** the lunar day, such as "初一", and its month */
  IDayCn: string
  IMonthCn: string
  festival: string
  lunarFestival: string
  /** the solar term that begins on this day */
  Term: string
}

/** Festivals by lunar month and day, or by solar term. The library's own search is too slow for a whole month. */
const feasts: Record<string, string> = {
  '1-1': '春节',
  '1-15': '元宵节',
  '2-2': '龙抬头',
  '3-3': '上巳节',
  '5-5': '端午节',
  '7-7': '七夕节',
  '7-15': '中元节',
  '8-15': '中秋节',
  '9-9': '重阳节',
  '12-8': '腊八节',
  清明: '清明节',
  冬至: '冬至节'
}

/** Returns the lunar date and the festivals of a day such as "2026-05-01". */
export function lunarDay(date: string): LunarDayInfo {
  const solar = SolarDay.fromYmd(...(date.split('-').map(Number) as [number, number, number]))
  const lunar = solar.getLunarDay()
  const month = lunar.getLunarMonth()
  const term = solar.getTermDay()
  const Term = term.getDayIndex() === 0 ? term.getName() : ''
  const isLast = month.getMonthWithLeap() === 12 && lunar.getDay() === month.getDayCount()
  return {
    IDayCn: lunar.getName(),
    IMonthCn: month.getName(),
    festival: solar.getFestival()?.getName() ?? '',
    lunarFestival: isLast ? '除夕' : (feasts[`${month.getMonthWithLeap()}-${lunar.getDay()}`] ?? feasts[Term] ?? ''),
    Term
  }
}
