import { getRegeo } from '../api/location'
import { getTimelyWeather, type WeatherDetail } from '../api/weather'
import { setStorage } from '../platform/storage'
import { setState, state } from '../store'

/** The stored position as the weather actions take it. */
export const weatherPlace = () => ({
  Longitude: state.longitude ?? '',
  Latitude: state.latitude ?? '',
  LocationTypeID: state.IsPositioning ? 2 as const : 1 as const
})

/** The current weather at the stored position. Kept, so that the home tab shows it at its next start. */
export async function getWeather(): Promise<WeatherDetail | undefined> {
  const { Status, Data } = await getTimelyWeather(weatherPlace())
  if (Status !== 'Success') return undefined
  setStorage('TodayWeather', Data.WeatherDetail)
  return Data.WeatherDetail
}

/** Names the province, city and county of the stored position. */
export async function $getCoordinate(): Promise<void> {
  const { Status, Data } = await getRegeo({ Longitude: state.longitude ?? '', Latitude: state.latitude ?? '' })
  if (Status === 'Success') setState('PositionData', Data)
}
