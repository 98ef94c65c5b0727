import { expect, test } from 'vitest'
import { yuan } from '../../utils/money'
import { dueBeforeBalance, limitBalance, pointsOf, worthOfCoupon, worthOfPoints } from './sums'

test.each([
  // total, coupon, points, amount due
  ['100.00', '20.00', '5.00', '75.00'],
  ['0.30', '0.10', '0.00', '0.20'],
  ['10.00', '8.00', '5.00', '0.00'],
  ['19.99', undefined, undefined, '19.99']
])(
  'amount due: %s minus a coupon of %s and points worth %s is %s',
  (TotalAmount, FaceValue, ScoreDeductAmount, left) => {
    expect(yuan(dueBeforeBalance({ TotalAmount, FaceValue, ScoreDeductAmount }, 1, true))).toBe(left)
  }
)

test.each([
  ['in the quote', { FaceValue: '8.00' }, '8.00'],
  [
    'in the coupon',
    {
      CouponCodeList: [
        { CouponCodeID: 2, FaceValue: '5.00' },
        { CouponCodeID: 1, FaceValue: '20.00' }
      ]
    },
    '20.00'
  ],
  ['as a discount in tenths', { CouponCodeList: [{ CouponCodeID: 1, FaceValue: '0.00', Discount: '9.5' }] }, '5.00'],
  ['unknown', {}, '0.00']
])('coupon discount, %s', (_case, quote, worth) => {
  expect(yuan(worthOfCoupon({ TotalAmount: '99.99', ...quote }, 1))).toBe(worth)
  expect(worthOfCoupon({ TotalAmount: '99.99', ...quote }, 0)).toBe(0)
})

test('amount due: `BalanceNeedPayAmount` takes precedence', () => {
  expect(dueBeforeBalance({ TotalAmount: '100.00', FaceValue: '20.00', BalanceNeedPayAmount: '60.00' }, 1, true)).toBe(
    6000
  )
})

test.each([
  // typed, usable, due, amount used, message
  ['30', 5000, 8000, 3000, undefined],
  ['90', 5000, 8000, 5000, undefined],
  ['90', 20000, 8000, 8000, '使用余额不能大于剩余应收余额'],
  ['300', 20000, 8000, 8000, '使用余额不能大于账户可用余额'],
  ['12。5', 5000, 8000, 1250, undefined],
  ['-3', 5000, 8000, 0, undefined],
  ['abc', 5000, 8000, 0, undefined]
])('balance: typing %s yuan with %i cents in the account and %i due uses %i', (typed, usable, due, amount, message) => {
  expect(limitBalance(typed, usable, due)).toEqual({ amount, message })
})

test('points: typed text becomes a whole number, and the service sets their worth', () => {
  expect(['12.9', '１２', '-4', '', 'x', 7].map(pointsOf)).toEqual([12, 12, 0, 0, 0, 7])
  expect(worthOfPoints(250, { ScoreProportion: '100' })).toBe(250)
  expect(worthOfPoints(250, { ScoreProportion: '0' })).toBe(0)
})
