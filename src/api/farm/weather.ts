import { repeatable } from '../action'
import type { Position } from '../member/location'

/** `LocationTypeID` 1: the weather in the position's city; 2: at the exact position. */
type WeatherPlace = Position & { LocationTypeID: 1 | 2 }

export interface WeatherDetail {
  TemperatureText: string
  WeatherIconCodePath: string
  WeatherCondition: string
  /** lowest and highest temperature of today */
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

/** The forecast for one day. The icon paths are relative to `staticMessageCenterImgeUrl`. */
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
  /** 1: rain or snow is expected, with the probability `PoPText` */
  IsRainySnowWeather: Flag
  PoPText: string
  TemperatureText: string
  WindScale: number
}
export const getHourlyWeather = repeatable<WeatherPlace, { HourlyWeatherList: HourlyWeather[] }>(
  'api/v4/weather',
  'tarvex.hourly.weather.get'
)

/** A number, or the same number as text: use `isOn` to check for 1. */
export type Flag = number | string
export const isOn = (flag?: Flag | null) => Number(flag) === 1
