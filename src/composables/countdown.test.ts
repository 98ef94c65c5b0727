import { expect, test } from 'vitest'
import { formatSecondstoDay } from './use-countdown'

test.each([
  [59, ['00', '00', '00', 59]],
  [60, ['00', '00', '01', '00']],
  [3600, ['00', '01', '00', '00']],
  [86400 + 3600 + 61, ['01', '01', '01', '01']],
  [12 * 86400, [12, '00', '00', '00']],
  [-5, ['00', '00', '00', '00']]
])('countdown: %i seconds are %j', (seconds, parts) => {
  expect(Object.values(formatSecondstoDay(seconds))).toEqual(parts)
})
