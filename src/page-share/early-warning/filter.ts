import type { WarningLocationEntry } from '../../api/farm/own-weather'

export interface WarningFilter {
  /** `locationID` of a place; empty for all */
  place: string
  /** 1 of the weather bureaus, 2 by own thresholds */
  type: '' | 1 | 2
  /** days as filters send them, "2026-05-01 " */
  StartDate: string
  EndDate: string
}
export const noFilter = (): WarningFilter => ({ place: '', type: '', StartDate: '', EndDate: '' })

/** One id for places of both sorts: fields, and what is none, such as the member's own position. */
export const locationID = ({ GridWeatherSubscribeID, WeatherLocationID }: WarningLocationEntry) =>
  String(GridWeatherSubscribeID || WeatherLocationID || '')

/** The chosen place as the list of warnings takes it. */
export function placeFields(places: WarningLocationEntry[], id: string) {
  const isField = places.find(place => locationID(place) === id)?.LocationType
  if (!id || isField === undefined) return { GridWeatherSubscribeID: '', WeatherLocationID: '' }
  return isField === 'GridLocation'
    ? { GridWeatherSubscribeID: id, WeatherLocationID: '' }
    : { GridWeatherSubscribeID: '', WeatherLocationID: id }
}
