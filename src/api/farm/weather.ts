import { repeatable } from '../action'
import type { Position } from '../member/location'

/** LocationTypeID 2: the position comes from the device; 1: from the network address. */
type WeatherPlace = Position & { LocationTypeID: 1 | 2 }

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
  HumidityText: string
  PrecipitationText: string
}
export const getTimelyWeather = repeatable<WeatherPlace, { WeatherDetail: WeatherDetail }>(
  'api/v4/weather',
  'tarvex.timely.weather.get'
)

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
export const getDailyWeather = repeatable<WeatherPlace, { DailyWeatherList: DailyWeather[] }>(
  'api/v4/weather',
  'tarvex.daily.weather.get'
)

export interface HourlyWeather {
  WeatherTimeText: string
  WeatherIconCodePath: string
  /** 1: rain or snow is expected, with the probability PoPText */
  IsRainySnowWeather: Flag
  PoPText: string
  TemperatureText: string
  WindScale: number
}
export const getHourlyWeather = repeatable<WeatherPlace, { HourlyWeatherList: HourlyWeather[] }>(
  'api/v4/weather',
  'tarvex.hourly.weather.get'
)

/** Arrives as a number or as text: compare it by `isOn`. */
export type Flag = number | string
export const isOn = (flag?: Flag | null) => Number(flag) === 1
