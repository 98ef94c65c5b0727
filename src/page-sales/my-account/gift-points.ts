import type { ChargeGiftTier } from '../../api/money/balance'

const whole = (bound: number | string) => parseInt(String(bound))

/** Returns the points given with a recharge. If several tiers contain the amount, the last one counts. */
export function giftPoints(amount: number, tiers?: ChargeGiftTier[] | null): number {
  const tier = tiers?.findLast(
    ({ MinAmount, MaxAmount }) => amount > whole(MinAmount) && (amount <= whole(MaxAmount) || whole(MaxAmount) === 0)
  )
  return tier && amount > 0 ? Math.ceil(amount * Number(tier.ScoreRate)) : 0
}
