import { expect, test } from 'vitest'
import { initPriceFun, splitAmount, splitPriceText } from './money'

test.each([
  ['12.5', '12.50'],
  [0.789, '0.79'],
  [-3.456, '-3.46'],
  [0.125, '0.13'],
  [1.005, '1.00'],
  ['1.2.3', '1.23'],
  ['1.2.3.4', '1.20'],
  ['￥88元', '88.00'],
  ['1,234.5', '1234.50'],
  ['面议', '0.00'],
  ['', '0.00'],
  ['5-3', '5.00']
])('price: %s is shown as %s', (value, shown) => {
  expect(`${splitAmount(value, 'before')}.${splitAmount(value, 'after')}`).toBe(shown)
})

test('price: thousands are separated if requested', () => {
  expect(['123', '1234', 123456, -1234567.8].map(value => splitAmount(value, 'before', true))).toEqual([
    '123',
    '1,234',
    '123,456',
    '-1,234,567'
  ])
})

test('list price: the text of the service is not rounded', () => {
  expect(['12.5', '12', '1.2.3', 12.5, null].map(splitPriceText)).toEqual([
    { large: '12.', small: '5' },
    { large: '12', small: '' },
    { large: '1.', small: '2' },
    { large: '12.', small: '5' },
    { large: '', small: '' }
  ])
})

test.each([
  [1234.5, '1234.50'],
  ['12', '12.00'],
  [undefined, '0.00'],
  ['面议', '0.00']
])('account balance: %s is shown as %s', (amount, shown) => {
  expect(initPriceFun(amount)).toBe(shown)
})
