import type { WarningLocationEntry } from '../../api/farm/own-weather'

export interface WarningFilter {
  /** `locationID` of a place; empty for all */
  place: string
  /** 1: official; 2: by the member's own thresholds */
  type: '' | 1 | 2
  /** dates as `DateSpan` returns them, "2026-05-01 " */
  StartDate: string
  EndDate: string
}
export const noFilter = (): WarningFilter => ({ place: '', type: '', StartDate: '', EndDate: '' })

/** Returns the id of a place, which is a grid or another location such as the member's own position. */
export const locationID = ({ GridWeatherSubscribeID, WeatherLocationID }: WarningLocationEntry) =>
  String(GridWeatherSubscribeID || WeatherLocationID || '')

/** Returns the chosen place as parameters of `getWarnings`. */
export function placeFields(places: WarningLocationEntry[], id: string) {
  const locationType = places.find(place => locationID(place) === id)?.LocationType
  if (!id || locationType === undefined) return { GridWeatherSubscribeID: '', WeatherLocationID: '' }
  return locationType === 'GridLocation'
    ? { GridWeatherSubscribeID: id, WeatherLocationID: '' }
    : { GridWeatherSubscribeID: '', WeatherLocationID: id }
}
