import { expect, test } from 'vitest'
import { hexToRgb } from './colours'

test.each([
  ['#FF9328', undefined, 'rgb(255, 147, 40, 0.1)'],
  ['#1e9e4a', 0.3, 'rgb(30, 158, 74, 0.3)'],
  ['red', 0.3, ''],
  ['', 1, '']
])('hexToRgb: %s with alpha %s', (colour, alpha, tint) => {
  expect(hexToRgb(colour, alpha)).toBe(tint)
})
