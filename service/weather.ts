import type { MenuBadgeStat } from '../src/api/home'
import { getDailyWeather, getTimelyWeather, type DailyWeather } from '../src/api/weather'
import { dateText } from '../src/utils/dates'
import { answer } from './host/answer'
import { perWorld } from './host/world'

/** The fields whose weather a member has subscribed to. */
export const fields = perWorld(() => new Map([[1001, { GridName: '村东番茄大棚', Longitude: '118.861200', Latitude: '36.912400' }]]))

/** Warnings in force for a member's fields. */
export const warningCounts = (MemberID?: number): MenuBadgeStat => (MemberID === 1002
  ? { WeatherWarningCount: 3, ExtremeWarningCount: 1, IndividualWarningCount: 2 }
  : { WeatherWarningCount: 0, ExtremeWarningCount: 0, IndividualWarningCount: 0 })

const skies = [['晴', 'sunny'], ['多云', 'cloudy'], ['小雨', 'rain'], ['阴', 'overcast'], ['晴', 'sunny']] as const

/** The same place has the same weather all day. */
answer(getTimelyWeather, ({ Longitude, Latitude }) => {
  const place = Math.round((Number(Longitude) + Number(Latitude)) * 10)
  const [condition, icon] = skies[place % skies.length]!
  const high = 24 + place % 7
  return {
    WeatherDetail: {
      TemperatureText: `${high - 3}°`, WeatherIconCodePath: `/weather_${icon}.png`, WeatherCondition: condition, MinTemperatureText: `${high - 11}°`,
      MaxTemperatureText: `${high}°`, WindDirection: '南风', WindScaleText: `${1 + place % 4}级`, SunriseTimeText: '05:12', SunsetTimeText: '19:08'
    }
  }
})

/** The weather so many days from today, the same for every place. */
export function weatherOn(day: number): DailyWeather {
  const date = new Date(Date.now() + day * 86400000)
  const [condition, icon] = skies[Math.abs(day) % skies.length]!
  const [high, low] = [27 - Math.abs(day) % 4 * 2, 15 - Math.abs(day) % 3]
  return {
    WeatherDate: dateText(date),
    WeatherWeek: day ? `周${'日一二三四五六'[date.getDay()]}` : '今天',
    WeatherMonthDay: `${date.getMonth() + 1}/${date.getDate()}`,
    DayCondition: condition, DayIconCodePath: `/weather_${icon}.png`, DayWindDirection: '南风', DayWindScaleText: '3级',
    NightCondition: condition, NightIconCodePath: `/weather_${icon}.png`, NightWindDirection: '北风', NightWindScaleText: '2级',
    MaxTemperature: high, MinTemperature: low, MaxTemperatureText: `${high}°`, MinTemperatureText: `${low}°`
  }
}
answer(getDailyWeather, () => ({ DailyWeatherList: Array.from({ length: 7 }, (_, day) => weatherOn(day)) }))
