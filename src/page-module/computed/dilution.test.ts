import { expect, test } from 'vitest'
import { forms, resultText } from './dilution'

test.each([
  [1, 1, [500, 25, 15], '30'],
  [1, 2, [500, 25, 30], '15'],
  [1, 2, [500, 4, 30], '2.4'],
  [1, 2, [100, 1, 10], '1'],
  [1, 2, [5000, 0.25, 1000], '-0.5'],
  // exactly 100-fold, although the quotient is computed as slightly more than 100
  [1, 2, [7, 0.07, 1000], '99'],
  [1, 2, [29, 0.29, 1000], '99'],
  [2, 1, [800, 30], '37.5'],
  [2, 2, [50, 200], '9.8'],
  [2, 2, [1000, 15], '15'],
  [2, 2, [100, 20], '2'],
  [3, 1, [20, 15, 45], '60'],
  [3, 2, [20, 15, 30], '22.5'],
  [3, 1, [1, 1, 0.15], '0.2'],
  [3, 1, [20, 0, 45], '0.0'],
  [2, 1, [0, 0], '0.0'],
  [3, 1, [0, 5, 5], '0.0'],
  [2, 1, [NaN, 3], '0.0']
] as const)('dilution: form %i, direction %i with %j gives %s', (kind, direction, values, result) => {
  expect(resultText(forms[kind]![direction]!.compute(...values))).toBe(result)
})
