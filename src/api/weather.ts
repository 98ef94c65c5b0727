import { action } from './action'
import type { Position } from './location'

/** LocationTypeID 2: the position comes from the device; 1: from the network address. */
export type WeatherPlace = Position & { LocationTypeID: 1 | 2 }

export interface WeatherDetail {
  TemperatureText: string
  WeatherIconCodePath: string
  WeatherCondition: string
  /** today's lowest and highest */
  MinTemperatureText: string
  MaxTemperatureText: string
  WindDirection: string
  WindScaleText: string
  SunriseTimeText: string
  SunsetTimeText: string
}
export const getTimelyWeather = action<WeatherPlace, { WeatherDetail: WeatherDetail }>('api/v4/weather', 'tarvex.timely.weather.get')

/** One day of a forecast. The icon paths follow `staticMessageCenterImgeUrl`. */
export interface DailyWeather {
  WeatherDate: string
  WeatherWeek: string
  WeatherMonthDay: string
  DayCondition: string
  DayIconCodePath: string
  DayWindDirection: string
  DayWindScaleText: string
  NightCondition: string
  NightIconCodePath: string
  NightWindDirection: string
  NightWindScaleText: string
  MaxTemperature: number
  MinTemperature: number
  MaxTemperatureText: string
  MinTemperatureText: string
}
export const getDailyWeather = action<WeatherPlace, { DailyWeatherList: DailyWeather[] }>('api/v4/weather', 'tarvex.daily.weather.get')
