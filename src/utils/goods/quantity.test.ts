import { expect, test } from 'vitest'
import { cartQuantity, gridQuantity, mallQuantity, partQuantity, reloadingQuantity, trialQuantity } from './quantity'

const limits = (min: number, step: number, stock: number) => ({ min, step, stock })

test.each([
  ['product popup', gridQuantity, limits(2, 3, 10), { 4: 5, 1: 2, 0: 2, '': 2, 12: 8, 9: 8, 8: 8 }],
  ['product popup, more stock', gridQuantity, limits(2, 3, 20), { 9: 11, 25: 20, 1: 2 }],
  ['product popup, stock below the minimum', gridQuantity, limits(7, 5, 1), { 7: 0, 1: 0 }],
  ['points for four pieces', gridQuantity, { ...limits(1, 1, 100), affordable: 4 }, { 7: 4, 3: 3, 101: 4 }],
  ['points for four pieces, step 2', gridQuantity, { ...limits(1, 2, 100), affordable: 4 }, { 7: 3 }],
  ['points for less than the minimum', gridQuantity, { ...limits(5, 5, 100), affordable: 4 }, { 5: 0 }],
  ['reloading popup', reloadingQuantity, limits(2, 3, 20), { 7: 9, 1: 2, 25: 20, 19: 20, '': 2 }],
  ['reloading popup without stock', reloadingQuantity, limits(2, 3, 0), { 5: 2, 1: 2 }],
  ['part of a combined item', partQuantity, limits(1, 1, 12), { 1000: 12, '-3': 0, 5: 5, 多: 0 }],
  ['trial', trialQuantity, { ...limits(1, 1, 50), allowed: 3 }, { 10: 3, 2: 2, '': 1 }],
  ['trial, step 3', trialQuantity, { ...limits(2, 3, 20), allowed: 9 }, { 6: 8, 1: 2, 30: 8 }],
  ['cart', cartQuantity, limits(1, 5, 12), { 30: 12, 0: 0, 7: 7, '': 5, '-3': 5 }]
])('quantity: typed count, %s', (_name, policy, given, cases) => {
  const typed = Object.keys(cases).map(text => [text, policy.typed(text, given, 5)])
  expect(Object.fromEntries(typed)).toEqual(cases)
})

test.each([
  ['+ in the mall', mallQuantity.plus, limits(2, 3, 10), 2, [5, 8, 8], [undefined, '超过最大库存量', '超过最大库存量']],
  ['- in the mall', mallQuantity.minus, limits(2, 3, 10), 8, [5, 2, 2], []],
  ['- below the minimum', mallQuantity.minus, limits(3, 1, 10), 1, [3], []],
  ['- to a count below the minimum', reloadingQuantity.minus, limits(3, 2, 10), 4, [2, 3], []],
  ['+ in the product popup', gridQuantity.plus, limits(2, 3, 20), 17, [20, 20], []],
  [
    '+ up to the limit of the points',
    gridQuantity.plus,
    { ...limits(1, 1, 100), affordable: 4 },
    3,
    [4, 4],
    [undefined, '当前账户积分最多兑换4件']
  ],
  [
    '+ beyond the stock, with a price in points',
    gridQuantity.plus,
    { ...limits(1, 1, 3), affordable: 4 },
    3,
    [3],
    ['超过最大库存量']
  ],
  ['- without enough stock', gridQuantity.minus, limits(5, 5, 3), 0, [0], []],
  ['+ in a trial', trialQuantity.plus, { ...limits(1, 1, 50), allowed: 2 }, 1, [2, 2], [undefined, '已达购买上限']],
  ['+ in a trial beyond the stock', trialQuantity.plus, { ...limits(1, 1, 1), allowed: 1 }, 1, [1], ['暂无库存']],
  ['+ for a part of a combined item', partQuantity.plus, limits(1, 1, 12), 11, [12, 12], [undefined, '超过最大库存量']],
  ['- for a part of a combined item', partQuantity.minus, limits(1, 1, 0), 1, [0, 0], []],
  ['+ in the cart', cartQuantity.plus, limits(1, 5, 12), 5, [10, 10], [undefined, '商品库存不足']],
  ['+ in the cart without stock', cartQuantity.plus, limits(1, 5, 0), 5, [5], ['商品暂无库存']],
  ['- in the cart', cartQuantity.minus, limits(1, 5, 12), 10, [5, 5], [undefined, '购买数量不能小于5']],
  ['- of an odd count in the cart', cartQuantity.minus, limits(1, 5, 12), 6, [1], []]
])('quantity: %s', (_name, change, given, start, counts, messages) => {
  let count = start
  for (const [index, expected] of counts.entries()) {
    const changed = change(count, given)
    expect([changed.count, changed.message]).toEqual([expected, messages[index]])
    count = changed.count
  }
})
