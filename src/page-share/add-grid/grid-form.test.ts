import { expect, test } from 'vitest'
import { missingInGrid, missingInKinds, newGrid } from './grid-form'

const field = { ...newGrid(), GridName: '村东大棚', CityID: 441900, Location: '三元朱村' }
const on = (ThresholdValue: string, ForecastRangeID: string) => ({
  IndividualSubscribeStatusID: '1',
  ThresholdValue,
  ForecastRangeID
})

test.each([
  [{}, ''],
  [{ GridName: '' }, '请输入网格名称'],
  [{ GridName: '田'.repeat(14) }, ''],
  [{ GridName: '田'.repeat(15) }, '网格名称最大限制14个字'],
  [{ CityID: 0, Location: '' }, '请选择网格位置'],
  [{ Location: '' }, '请输入详细地址'],
  [{ StartMonth: '', EndMonth: '' }, '请设置订阅周期']
])('missingInGrid: a grid with %o returns "%s"', (change, missing) => {
  expect(missingInGrid({ ...field, ...change })).toBe(missing)
})

test.each([
  [{ LowTemperature: on('0', '3') }, ''],
  [{ LowTemperature: on('', '3') }, '请选择低温触发条件'],
  [{ StrongWind: on('6', '0'), Precipitation: on('', '') }, '请选择降水触发条件'],
  [{ StrongWind: on('6', '0'), IsSubscribeIndividual: '0' }, '请选择大风预测范围'],
  [{ PersistentOvercast: on('', '5') }, '']
])('missingInKinds: a grid with %o returns "%s"', (change, missing) => {
  expect(missingInKinds({ ...field, ...change })).toBe(missing)
})
