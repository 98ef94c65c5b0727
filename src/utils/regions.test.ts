import { expect, test } from 'vitest'
import { setStorage } from '../platform/storage'
import { readRegions, regionPath, regionText } from './regions'

const stored = [
  {
    code: 1,
    name: '甲省',
    sub: [
      {
        code: 11,
        name: '甲市',
        sub: [
          { code: 111, name: '甲县' },
          { code: 112, name: '乙县' }
        ]
      },
      { code: 12, name: '乙市', sub: [{ code: 121, name: '丙县' }] }
    ]
  },
  { code: 2, name: '乙省', sub: [{ code: 21, name: '丙市', sub: null }] },
  { code: 3, name: '丙省' }
]

test.each([
  ['no codes: the first of each level', stored, undefined, '甲省 甲市 甲县'],
  ['codes as text', stored, ['1', '11', '112'], '甲省 甲市 乙县'],
  ['a county of another city: the first county', stored, [1, 12, 112], '甲省 乙市 丙县'],
  ['a city of another province: the first city', stored, [2, 12, 121], '乙省 丙市'],
  ['a province without cities', stored, [3, 12, 121], '丙省'],
  ['no list loaded yet', null, [1, 11, 111], '']
])('region, %s', (_, entry, codes, expected) => {
  setStorage('cityData', entry)
  expect(regionText(regionPath(readRegions(), codes))).toBe(expected)
})
