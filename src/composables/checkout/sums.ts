import type { AssetTerms } from '../../api/orders/checkout'
import type { MemberCoupon } from '../../api/goods/coupon'
import { cents } from '../../utils/money'
import { plainNumber } from '../../utils/plain-number'

// The sums that the service leaves to the phone, in whole cents.

/** A typed count of points: whole, and at most what the order takes. */
export const pointsOf = (typed: string | number) => Math.max(0, parseInt(plainNumber(String(typed))) || 0)

export const worthOfPoints = (points: number, { ScoreProportion }: AssetTerms) => {
  const proportion = parseInt(String(ScoreProportion))
  return proportion > 0 ? Math.round((points * 100) / proportion) : 0
}

export interface Amounts extends AssetTerms {
  TotalAmount?: string
  FaceValue?: string
  CouponCodeList?: Pick<MemberCoupon, 'CouponCodeID' | 'FaceValue' | 'Discount'>[]
  BalanceNeedPayAmount?: string
}
/** What a coupon takes off the order. Some quotes say it, of others only the coupon itself does. */
export function worthOfCoupon({ TotalAmount, FaceValue, CouponCodeList }: Amounts, CouponCodeID: number): number {
  if (!CouponCodeID) return 0
  const coupon = CouponCodeList?.find(each => each.CouponCodeID === CouponCodeID)
  // In tenths of the price: 9 takes off a tenth.
  const tenths = Number(coupon?.Discount) || 10
  return cents(FaceValue) || cents(coupon?.FaceValue) || Math.round((cents(TotalAmount) * (10 - tenths)) / 10)
}

/** What is left to be paid when no balance is used. */
export function dueBeforeBalance(quote: Amounts, CouponCodeID: number, usesPoints: boolean): number {
  if (quote.BalanceNeedPayAmount) return cents(quote.BalanceNeedPayAmount)
  const byPoints = usesPoints ? cents(quote.ScoreDeductAmount) : 0
  return Math.max(0, cents(quote.TotalAmount) - worthOfCoupon(quote, CouponCodeID) - byPoints)
}

/** A typed amount of balance: at most what the account holds and the order still costs. `told` is said of one that was cut. */
export function balanceOf(typed: string | number, usable: number, due: number): { amount: number; told?: string } {
  const wanted = Math.max(0, cents(typed))
  const told =
    wanted > usable && usable >= due
      ? '使用余额不能大于账户可用余额'
      : wanted <= usable && wanted > due
        ? '使用余额不能大于剩余应收余额'
        : undefined
  return { amount: Math.min(wanted, usable, due), told }
}
