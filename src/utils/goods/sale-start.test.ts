import { computed } from 'vue'
import { afterEach, expect, test, vi } from 'vitest'
import { opensAt } from './sale-start'

afterEach(() => void vi.useRealTimers())

test('sale start: the screen updates at the moment when the sale begins', () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 1, 7, 59, 50) })
  const shown = ['2026-05-01 08:30:00', '2026-05-01 08:00:00', ''].map(time => computed(() => opensAt(time)))
  const texts = () => shown.map(({ value }) => value)
  expect(texts()).toEqual(['2026-05-01 08:30:00', '2026-05-01 08:00:00', ''])
  vi.advanceTimersByTime(10000)
  expect(texts()).toEqual(['2026-05-01 08:30:00', '', ''])
  vi.advanceTimersByTime(30 * 60000)
  expect(texts()).toEqual(['', '', ''])
})

test('sale start: a sale that began while the phone slept is open when it wakes', () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 1, 7, 50) })
  const shown = computed(() => opensAt('2026-05-01 08:00:00'))
  expect(shown.value).toBe('2026-05-01 08:00:00')
  vi.setSystemTime(new Date(2026, 4, 1, 8, 1))
  vi.advanceTimersByTime(1000)
  expect(shown.value).toBe('')
})
