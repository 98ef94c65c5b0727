import { test } from 'vitest'
import { openApp } from './app'
test('look', async () => {
  const actions = ['tarvex.index.basicinfo.get', 'tarvex.timely.weather.get', 'tarvex.promotion.topic.ongoing.list.get', 'tarvex.index.taskinfo.get', 'tarvex.indexpost.list.get', 'quelmora.system.config.get', 'tarvex.promotion.type.ongoing.get', 'tarvex.index.menubadgestat.get', 'tarvex.newest.notice.get', 'tarvex.location.ip.get', 'tarvex.client.bind', 'tarvex.message.totalunreadcount.get']
  const a = await openApp('/pages/index/index', { answers: Object.fromEntries(actions.map(a => [a, { fault: 'broken' as const }])) , as: 'farmer', storage: { TodayWeather: { TemperatureText: '12°', WeatherCondition: '晴' , WeatherIconCodePath: '/weather_sunny.png', SunriseTimeText: '07:12', SunsetTimeText: '17:08' } } })
  await a.page.waitForTimeout(2500)
  await a.page.screenshot({ path: `/tmp/home-0.png` })
  const b = await openApp('/pages/index/index', { answers: Object.fromEntries(actions.filter(x => !/config|bind/.test(x)).map(a => [a, { reply: { Data: {} } }])) , as: 'farmer', size: { width: 390, height: 1200 } })
  await b.page.waitForTimeout(2500)
  await b.page.screenshot({ path: `/tmp/home-1.png` })
  const d = await openApp('/pages/index/index', { answers: Object.fromEntries(actions.filter(x => !/config|bind/.test(x)).map(a => [a, { reply: { Data: null } }])) , as: 'farmer', size: { width: 390, height: 1200 } })
  await d.page.waitForTimeout(2500)
  await d.page.screenshot({ path: `/tmp/home-2.png` })
  const c = await openApp('/pages/index/index', { as: 'newcomer'})
  await c.page.waitForTimeout(2500)
  await c.page.screenshot({ path: `/tmp/home-3.png` })
})
