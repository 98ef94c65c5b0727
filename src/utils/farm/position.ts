import { getIpLocation, getRegeo } from '../../api/member/location'
import { getDailyWeather, getTimelyWeather, type DailyWeather, type WeatherDetail } from '../../api/farm/weather'
import { setStorage } from '../../platform/storage'
import { setState, setStates, state } from '../../store'

export const storedPosition = () => ({ Longitude: state.longitude ?? '', Latitude: state.latitude ?? '' })

/** Returns the stored position in the form that weather requests need. */
export const weatherPlace = () => ({
  ...storedPosition(),
  LocationTypeID: state.IsPositioning ? (2 as const) : (1 as const)
})

/** Stores the position that belongs to the phone's IP address, or Beijing if the service does not know it. */
export async function locateByNetwork(): Promise<boolean> {
  const { Status, Data } = await getIpLocation()
  if (Status !== 'Success') return false
  setStates({
    longitude: Number(Data?.Longitude || 116.4).toFixed(6),
    latitude: Number(Data?.Latitude || 39.91).toFixed(6)
  })
  return true
}

/** Loads the current weather, and stores it so that the home tab can show it at the next start. */
export async function getWeather(): Promise<WeatherDetail | undefined> {
  const { Status, Data } = await getTimelyWeather(weatherPlace())
  if (Status !== 'Success') return undefined
  setStorage('TodayWeather', Data.WeatherDetail)
  return Data.WeatherDetail
}

/** Loads the weather forecast, and stores it for the diary. */
export async function getWeatherList(): Promise<DailyWeather[] | undefined> {
  const { Status, Data } = await getDailyWeather(weatherPlace())
  if (Status !== 'Success') return undefined
  setStorage('WeatherList', Data.DailyWeatherList)
  return Data.DailyWeatherList
}

/** Loads province, city and county of the stored position. */
export async function $getCoordinate(): Promise<void> {
  if (!state.longitude || !state.latitude) return
  const { Status, Data } = await getRegeo(storedPosition())
  if (Status === 'Success') setState('PositionData', Data)
}
