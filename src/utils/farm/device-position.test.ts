import { expect, test } from 'vitest'
import { openApp, type AppOptions } from '../../../test/app'
import { kilometresBetween } from './distance'

test.each([
  [[118.79, 36.86], [118.79001, 36.86001], 0.00141],
  [[118.79, 36.86], [118.795, 36.86], 0.5],
  [[118.79, 36.86], [118.79, 36.8547], 0.59],
  [[0, 0], [118.79, 36.86], 12567.71]
] as const)('distance from %j to %j: %f km', (from, to, kilometres) => {
  expect(kilometresBetween([...from], [...to])).toBeCloseTo(kilometres, 2)
})

const field = { longitude: 108.9, latitude: 34.2 }

async function openNear(options: AppOptions) {
  const app = await openApp('/page-person/follow/follow', { as: 'farmer', position: field, ...options })
  await app.sent('tarvex.location.regeo.get')
  /** Requests the position, and returns all values that the callback receives. */
  const locate = (mode?: 0) =>
    app.page.evaluate(`import('/src/utils/farm/device-position.ts').then(async ({ $getLocation }) => {
    const fixes = []
    await $getLocation(fix => fixes.push(fix), ${mode})
    return fixes
  })`)
  return { ...app, locate }
}

test('position: with permission, it is stored; a long move also updates weather and region', async () => {
  const app = await openNear({ permissions: ['geolocation'] })
  // In the coordinates of Chinese maps (GCJ-02).
  const place = { longitude: '108.904581', latitude: '34.198354' }
  expect(await app.locate()).toEqual([{ ...place, Iskilometers: true }])
  expect(await app.state()).toMatchObject({ ...place, IsPositioning: true, PositionData: { CityName: '西安市' } })
  expect(await app.sent('tarvex.daily.weather.get')).toMatchObject({ LocationTypeID: 2, Longitude: place.longitude })
  expect(await app.sent('tarvex.novicetask.location.modify')).toMatchObject({ Latitude: place.latitude })

  await app.page.context().setGeolocation({ ...field, latitude: field.latitude + 0.004 })
  expect(await app.locate()).toMatchObject([{ Iskilometers: false }])
  expect(await app.state()).toMatchObject(place)

  // At the next start, the stored position takes precedence over that of the IP address. iPhones always answer "prompt".
  for (const state of ['granted', 'prompt']) {
    await app.page.addInitScript(`navigator.permissions.query = async () => ({ state: '${state}' })`)
    const asked = (await app.received('tarvex.location.regeo.get')).length
    await app.page.reload()
    await app.sent('tarvex.location.regeo.get', asked + 1)
    expect(await app.state()).toMatchObject({ ...place, IsPositioning: true })
  }
})

test('position: before the permission is given, the callback first receives an empty record', async () => {
  const app = await openNear({ permissions: ['geolocation'] })
  await app.page.evaluate(() => {
    navigator.permissions.query = async () => ({ state: 'prompt' }) as PermissionStatus
  })
  expect(await app.locate()).toMatchObject([{}, { Iskilometers: true }])
})

test('position: without permission, a dialog offers to open the settings, but not with mode 0', async () => {
  const app = await openNear({ permissions: [] })
  expect(await app.locate(0)).toEqual([{}])
  const located = app.locate()
  await app.see('需要获取您的地理位置，是否前往设置修改？')
  await app.tap('确定')
  await app.see(/允许位置信息/)
  await app.tap('我知道了')
  expect(await located).toEqual([{}])
  expect(await app.sent('tarvex.novicetask.location.modify', 2)).toMatchObject({ Longitude: '' })
})
