import { onShare } from '../../platform/page-life'
import { state } from '../../store'

/** Sharing any of the calculator screens shares the pesticide calculator. */
export const shareCalculator = () =>
  onShare(() => ({ title: `${state.platformTitle} - ${state.platformSlogon}`, path: '/page-module/computed/computed' }))
