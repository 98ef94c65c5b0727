import { onShare } from '../../platform/page-life'
import { state } from '../../store'

/** Every calculator shares the one for pesticides. */
export const shareCalculator = () =>
  onShare(() => ({ title: `${state.platformTitle} - ${state.platformSlogon}`, path: '/page-module/computed/computed' }))
