import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('weather: a new grid with a frost warning is added to the places', async () => {
  const app = await openApp('/page-share/weather/weather', { as: 'farmer' })
  await app.see('24小时预报')
  await app.screen.getByRole('button', { name: '添加网格' }).click()
  await app.at('page-share/add-grid/add-grid')
  await app.tap('保存')
  await app.see('请输入网格名称')
  await app.screen.getByPlaceholder('请输入网格名称').fill('新番茄棚')
  await app.tap('请选择网格位置')
  await app.tap('确定')
  await app.screen.getByPlaceholder('请输入详细地址').fill('村北')
  await app.screen.getByRole('switch', { name: '低温预警' }).click()
  await app.tap('保存')
  await app.see('请选择低温触发条件')
  await app.tap('请选择阈值')
  await app.tap('确定')
  await app.tap(/^未来3天$/)
  await app.tap('保存')
  expect(await app.sent('tarvex.gridweather.subscribe')).toMatchObject({
    GridName: '新番茄棚',
    LowTemperature: { IndividualSubscribeStatusID: '1', ThresholdValue: '0', ForecastRangeID: '3' }
  })

  await app.at('page-share/weather/weather')
  await app.see('保存成功')
  await expect.poll(() => app.screen.locator('footer i').count()).toBe(5)
  await app.screen.getByRole('button', { name: '管理网格' }).click()
  await app.tap('新番茄棚')
  await app.at('page-share/weather/weather')
  await app.see('村北')
  expect((await app.state()).IsWeatherOperate).toBe(false)
})

test('weather: a place picked from search results is the one that is shown', async () => {
  const app = await openApp('/page-share/weather/weather', { as: 'farmer' })
  await app.see('24小时预报')
  await app.screen.getByRole('button', { name: '管理网格' }).click()
  await app.screen.getByPlaceholder('请输入网格名称').fill('苹果')
  await app.page.keyboard.press('Enter')
  await app.gone('河滩小麦地')
  await app.tap('南坡苹果园')
  await app.see('照旺庄镇南坡')
})

test('weather: returning after some hours loads the forecast again', async () => {
  const hourly = 'tarvex.hourly.weather.get'
  const app = await openApp('/page-share/weather/weather', { as: 'farmer' })
  await app.see('24小时预报')
  const shown = (await app.received(hourly)).length
  await app.open('/page-person/about-platform/about-platform')
  await app.page.goBack()
  await app.see('24小时预报')
  expect(await app.received(hourly)).toHaveLength(shown)
  await app.open('/page-person/about-platform/about-platform')
  await app.page.clock.install({ time: Date.now() + 10 * 3600000 })
  await app.page.goBack()
  await app.sent(hourly, shown + 1)
})

test('weather: after a network error the places and forecasts load by themselves', async () => {
  const [places, daily] = ['tarvex.gridweather.subscribe.forecast', 'tarvex.daily.weather.get']
  const app = await openApp('/page-share/weather/weather', { as: 'farmer' })
  const days = app.screen.locator('.van-swipe-item').first().locator('.chart')
  await days.waitFor()
  await app.answer(places, { fault: 'broken', times: 2 })
  await app.answer(daily, { fault: 'broken', times: 4 })
  const tabs = app.screen.locator('.tab-row')
  const other = tabs.getByText((await app.state()).IsPositioning ? '城市天气' : '网格天气')
  await other.click()
  await app.see('重新加载')
  await app.see('加载失败，点击重试')
  await app.gone('加载失败，点击重试')
  await days.waitFor()
})

test('weather: after the phone has been located, both tabs show the weather there', async () => {
  const app = await openApp('/pages/my/my', {
    as: 'newcomer',
    permissions: ['geolocation'],
    position: { longitude: 108.2, latitude: 34.2 }
  })
  await app.see('赵小禾')
  await app.open('/page-share/weather/weather')
  await app.see('潍坊市寿光市')
  await app.tap('网格天气')
  await app.tap('立即授权')
  await app.see('陕西省咸阳市武功县')
  await app.tap('城市天气')
  await app.see('武功县')
  const ofCity = async () =>
    (await app.received('tarvex.timely.weather.get')).filter(({ params }) => params.LocationTypeID === 1)
  await expect.poll(async () => (await ofCity()).at(-1)!.params.Longitude).toMatch(/^108/)
})

test('weather: a new position does not scroll the grid that is being read', async () => {
  const app = await openApp('/page-share/weather/weather', {
    as: 'farmer',
    permissions: ['geolocation'],
    position: { longitude: 108.2, latitude: 34.2 }
  })
  const shown = app.screen.locator('.van-swipe-item')
  await shown.nth(1).getByText('7日天气预报').scrollIntoViewIfNeeded()
  await app.page.waitForTimeout(300)
  const top = () =>
    shown
      .nth(1)
      .locator('.slide')
      .evaluate(slide => slide.scrollTop)
  const before = await top()
  expect(before).toBeGreaterThan(0)
  await app.call('/src/utils/farm/device-position.ts', '$getLocation')
  await shown.first().getByText('武功县').waitFor({ state: 'attached' })
  await expect
    .poll(async () => (await app.received('tarvex.hourly.weather.get')).map(({ params }) => params.Longitude))
    .toContainEqual(expect.stringMatching(/^108/))
  expect(await top()).toBe(before)
})

test('weather: a phone that asks for permission in each run is located again', async () => {
  const app = await openApp('/pages/my/my', {
    as: 'newcomer',
    permissions: ['geolocation'],
    position: { longitude: 108.2, latitude: 34.2 }
  })
  await app.see('赵小禾')
  await app.sent('tarvex.location.regeo.get')
  await app.page.evaluate(() => {
    navigator.permissions.query = async () => ({ state: 'prompt' }) as PermissionStatus
  })
  // Simulates a position from an earlier run.
  await app.call('/src/store.ts', 'setState', 'IsPositioning', true)
  await app.open('/page-share/weather/weather')
  await app.see('陕西省咸阳市武功县')
})

test('weather: a swipe closes the hint, and the next swipe shows another place', async () => {
  const app = await openApp('/page-person/about-platform/about-platform', {
    as: 'farmer',
    permissions: ['geolocation'],
    position: { longitude: 118.8, latitude: 36.8 }
  })
  await app.call('/src/utils/farm/device-position.ts', '$getLocation')
  await app.open('/page-share/weather/weather')
  const hint = app.page.getByAltText('左右滑动，切换地点')
  await hint.waitFor()
  const swipe = () => app.finger([300, 300], [60, 300])
  await swipe()
  await hint.waitFor({ state: 'detached' })
  await swipe()
  await app.screen.locator('footer i:nth-child(2).current').waitFor()
})

test('weather: a guest sees the local weather, and is sent to sign-in for a subscription', async () => {
  const app = await openApp('/page-share/weather/weather')
  await app.see('我的位置')
  expect(await app.received('tarvex.weatherwarning.list.get')).toEqual([])
  await app.tap('去订阅')
  await app.see(/登录/)
})

test('weather subscriptions: a switch changes at once, and goes back if the service refuses', async () => {
  const enable = 'tarvex.gridweather.subscribe.enable'
  const app = await openApp('/page-share/subscribe-weather/subscribe-weather', {
    as: 'farmer',
    answers: { [enable]: { reply: { ErrMsg: '系统繁忙' }, delay: 'held', times: 1 } }
  })
  const hidden = (await app.see('老村菜地')) && app.screen.getByRole('switch', { name: '老村菜地' })
  await hidden.click()
  await app.sent(enable)
  expect(await hidden.getAttribute('aria-checked')).toBe('true')
  await app.release(enable)
  await app.see('系统繁忙')
  expect(await hidden.getAttribute('aria-checked')).toBe('false')
  await hidden.click()
  await app.sent(enable, 2)
  expect(await hidden.getAttribute('aria-checked')).toBe('true')
  expect(await app.received('tarvex.gridweather.subscribe.list')).toHaveLength(1)
})

test('weather subscriptions: a long address does not push the buttons off the screen', async () => {
  const Location = '山东省潍坊市寿光市孙家集街道三元朱村东头第三排大棚往北走二百米路西'
  const app = await openApp('/page-share/subscribe-weather/subscribe-weather', {
    as: 'farmer',
    answers: {
      'tarvex.gridweather.subscribe.list': {
        reply: { Data: [{ GridWeatherSubscribeID: 1, GridName: '番茄大棚', Location, StartMonth: 10, EndMonth: 3 }] }
      }
    }
  })
  const remove = (await (await app.see('删除')).boundingBox())!
  expect(remove.x + remove.width).toBeLessThanOrEqual(390)
})

test('grid editor: a grid that could not be loaded cannot be saved', async () => {
  const app = await openApp('/page-share/add-grid/add-grid?type=edit&id=2', {
    as: 'farmer',
    answers: { 'tarvex.gridweather.subscribe.get': { fault: 'broken', times: 2 } }
  })
  await app.see('重新加载')
  expect(await app.page.getByText('保存').count()).toBe(0)
  await app.tap('重新加载')
  await app.see('保存')
  expect(await app.screen.getByPlaceholder('请输入网格名称').inputValue()).toBe('河滩小麦地')
})

test("grid editor: a grid with missing data is shown, and saved with only the user's changes", async () => {
  const field = { GridName: '河滩小麦地', ProvinceID: 370000, CityID: 370700, CountyID: 370784, Location: '景芝镇' }
  const flags = { GridWeatherSubscribeStatusID: '1', IsSubscribeExtreme: '0', IsSubscribeIndividual: '1' }
  const HighTemperature = { IndividualSubscribeStatusID: '1', ThresholdValue: '35', ForecastRangeID: '3' }
  const app = await openApp('/page-share/weather-detail/weather-detail?id=2', {
    as: 'farmer',
    answers: {
      'tarvex.gridweather.subscribe.get': {
        reply: {
          Data: {
            GridWeatherSubscribeDetail: { ...field, ...flags, StartMonth: null, EndMonth: null, IsNextYear: 0 },
            IndividualSubscribeDetail: { Precipitation: null, HighTemperature, StrongWind: null }
          }
        }
      },
      'tarvex.individualweather.config.get': { reply: { Data: { Precipitation: null, DropTemperature: null } } }
    }
  })
  await app.see('触发条件：高于35°')
  await app.open('/page-share/add-grid/add-grid?type=edit&id=2')
  await app.tap('保存')
  await app.see('请设置订阅周期')
  await app.tap('设置订阅周期')
  await app.tap('确定')
  await app.tap('保存')
  expect(await app.sent('tarvex.gridweather.subscribe.edit')).toMatchObject({
    ...field,
    ...flags,
    HighTemperature,
    StrongWind: { IndividualSubscribeStatusID: '2', ThresholdValue: '', ForecastRangeID: '' }
  })
})

test('weather places: dragging a grid saves the new order', async () => {
  const app = await openApp('/page-share/weather-list/weather-list', { as: 'farmer' })
  const [from, to] = [
    await (await app.see('南坡苹果园')).boundingBox(),
    await (await app.see('河滩小麦地')).boundingBox()
  ]
  await app.page.mouse.move(from!.x + 20, from!.y + 10)
  await app.page.mouse.down()
  await app.page.waitForTimeout(450)
  await app.page.mouse.move(to!.x + 20, to!.y, { steps: 12 })
  await app.page.waitForTimeout(200)
  await app.page.mouse.up()
  expect((await app.sent('tarvex.gridweather.subscribe.sort')).SortList).toEqual([1, '3', '2'])
})

test('warning list: opened from the local weather it shows the warnings of that place, until the filter is reset', async () => {
  const app = await openApp('/page-share/weather/weather', { as: 'farmer' })
  await app.screen.getByText('全部预警').first().click()
  await app.see('寿光市气象台发布寒潮蓝色预警')
  await app.gone('村东番茄大棚低温预警')
  await app.screen.getByRole('button', { name: '筛选' }).click()
  await app.tap('重置')
  await app.tap('确定')
  await app.see('村东番茄大棚低温预警')
})

test('warning list: opens the warning from the link, and marks the others as read with one button', async () => {
  const app = await openApp('/page-share/early-warning/early-warning?TypeID=2&IndividualWarningID=701', {
    as: 'neighbour'
  })
  await app.see('我知道了')
  expect(await app.sent('tarvex.warningnotice.read')).toMatchObject({ WarningNoticeID: 100201 })
  await app.tap('我知道了')
  await app.tap('全部')
  await app.see('寿光市气象台发布寒潮蓝色预警')
  const readAll = async () => {
    await app.screen.getByRole('button', { name: '全部标为已读' }).click()
    await app.tap('确定')
  }
  // The button still works after the list has failed to reload.
  await app.answer('tarvex.weatherwarning.list.get', { fault: 'broken', times: 2 })
  await readAll()
  await app.see('加载失败，点击重试')
  await readAll()
  await app.sent('tarvex.warningnotice.readall', 2)
  await app.gone('加载失败，点击重试')
  await app.screen.getByRole('button', { name: '全部标为已读' }).click()
  await app.see('暂无新的未读预警')
})
