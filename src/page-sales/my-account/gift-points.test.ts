import { expect, test } from 'vitest'
import { giftPoints } from './gift-points'

const tiers = [
  { MinAmount: 0, MaxAmount: '100', ScoreRate: '0.05', ShowScoreRate: '' },
  { MinAmount: '100', MaxAmount: 0, ScoreRate: 0.1, ShowScoreRate: '' }
]
test.each([
  [100, 5],
  [100.5, 11],
  [0, 0],
  [-3, 0]
])('giftPoints: a recharge of %d gives %i points', (amount, points) => {
  expect(giftPoints(amount, tiers)).toBe(points)
})
test('giftPoints: the last of overlapping tiers counts; below all tiers there are no points', () => {
  expect(giftPoints(50, [...tiers, { MinAmount: 10, MaxAmount: 60, ScoreRate: 1, ShowScoreRate: '' }])).toBe(50)
  expect(giftPoints(50, [{ MinAmount: 60, MaxAmount: 0, ScoreRate: 1, ShowScoreRate: '' }])).toBe(0)
})
