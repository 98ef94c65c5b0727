import { LunarFestival, SolarDay, SolarFestival } from 'tyme4ts'
import { dateText } from '../../utils/dates'

export interface LunarDayInfo {
  /** the lunar day, such as "初一", and its month */
  IDayCn: string
  IMonthCn: string
  festival: string
  lunarFestival: string
  /** the solar term that begins on this day */
  Term: string
}

// Looking for a day's festivals is slow, a year's list of them is not.
const festivals = new Map<number, Map<string, string>>()
const lunarFestivals = new Map<number, Map<string, string>>()

interface Feast { getName: () => string; getDay: () => unknown }
function feastsOf<Found extends Feast>(known: typeof festivals, year: number, find: (year: number, index: number) => Found | null, dayOf: (feast: Found) => SolarDay): Map<string, string> {
  let feasts = known.get(year)
  if (!feasts) {
    known.set(year, feasts = new Map())
    for (let index = 0, feast = find(year, 0); feast; feast = find(year, ++index)) {
      const day = dayOf(feast)
      feasts.set(dateText(new Date(day.getYear(), day.getMonth() - 1, day.getDay())), feast.getName())
    }
  }
  return feasts
}

/** A day, such as "2026-05-01", in the Chinese calendar. */
export function lunarDay(date: string): LunarDayInfo {
  const [year, month, day] = date.split('-').map(Number) as [number, number, number]
  const solar = SolarDay.fromYmd(year, month, day)
  const lunar = solar.getLunarDay()
  const term = solar.getTermDay()
  return {
    IDayCn: lunar.getName(),
    IMonthCn: lunar.getLunarMonth().getName(),
    festival: feastsOf(festivals, year, SolarFestival.fromIndex, feast => feast.getDay()).get(date) ?? '',
    lunarFestival: feastsOf(lunarFestivals, lunar.getYear(), LunarFestival.fromIndex, feast => feast.getDay().getSolarDay()).get(date) ?? '',
    Term: term.getDayIndex() === 0 ? term.getName() : ''
  }
}
