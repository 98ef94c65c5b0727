import { getTimelyWeather } from '../src/api/weather'
import { answer } from './host/answer'

answer(getTimelyWeather, () => ({
  WeatherDetail: { TemperatureText: '26°', WeatherIconCodePath: '/weather/sunny.png', WeatherCondition: '晴', SunriseTimeText: '05:12', SunsetTimeText: '19:08' }
}))
