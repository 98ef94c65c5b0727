import { action } from './action'
import type { Position } from './location'

/** LocationTypeID 2: the position comes from the device; 1: from the network address. */
export type WeatherPlace = Position & { LocationTypeID: 1 | 2 }

export interface WeatherDetail {
  TemperatureText: string
  WeatherIconCodePath: string
  WeatherCondition: string
  SunriseTimeText: string
  SunsetTimeText: string
}
export const getTimelyWeather = action<WeatherPlace, { WeatherDetail: WeatherDetail }>('api/v4/weather', 'tarvex.timely.weather.get')
