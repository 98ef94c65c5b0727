import { expect, test } from 'vitest'
import { applyCount } from './count'

test.each([
  ['+ of 2', applyCount.plus(2, 3), 3, undefined],
  ['+ at the most', applyCount.plus(3, 3), 3, '不能超过最多申请数量'],
  ['+ with none left', applyCount.plus(0, 0), 1, undefined],
  ['- at 1', applyCount.minus(1), 1, '申请数量已降至最少'],
  ['typed 2', applyCount.typed('2', 3), 2, undefined],
  ['typed 5', applyCount.typed('5', 3), 3, '不能超过最多申请数量'],
  ['typed nothing', applyCount.typed('', 3), 3, '申请数量不能为空'],
  ['typed 0', applyCount.typed('0', 3), 3, '申请数量不能为0'],
  ['typed -2', applyCount.typed('-2', 3), 1, '申请数量已降至最少'],
  ['typed 2.7', applyCount.typed('2.7', 3), 2, undefined],
  ['typed words', applyCount.typed('两个', 3), 3, '申请数量不能为空']
])('applyCount: %s', (_name, change, count, message) => expect(change).toEqual({ count, ...(message && { message }) }))
