import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { routeText } from '../../platform/route-text'

const entry = { type: 'note', CategoryID: 101, CategoryName: '番茄', dateTime: '2024-05-15' }

test.each([
  [
    'day',
    routeText('page-share/record-farming/record-farming', { param: entry }),
    2,
    /^2024-05-/,
    /^2024-05-/,
    /^2024-05-15/
  ],
  ['material', '/page-module/element-computed/element-computed', 0, '选择原料', '氮含量(%)', '尿素']
])('wheels: "确定" on a turning wheel takes the value that it is turning to (%s)', async (...row) => {
  const [, path, place, opener, chosen, first] = row
  const app = await openApp(path, { as: 'farmer' })
  await app.tap(opener)
  const wheel = app.page.locator('.van-picker-column').nth(place)
  await wheel.click({ trial: true })
  const { x, y, width, height } = (await wheel.boundingBox())!
  const [middle, centre] = [x + width / 2, y + height / 2]
  await app.finger([middle, centre + 30], [middle, centre - 30])
  await app.tap('确定')
  await app.gone('确定')
  await app.see(chosen)
  expect(await app.screen.getByText(first).count()).toBe(0)
})
