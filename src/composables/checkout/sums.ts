import type { AssetTerms } from '../../api/orders/checkout'
import type { MemberCoupon } from '../../api/goods/coupon'
import { cents } from '../../utils/money'
import { plainNumber } from '../../utils/plain-number'

// Amounts that the app calculates itself, in whole cents.

/** Parses a typed number of points. */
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
/** Returns the discount of a coupon: from the quote, or from the coupon if the quote does not contain it. */
export function worthOfCoupon({ TotalAmount, FaceValue, CouponCodeList }: Amounts, CouponCodeID: number): number {
  if (!CouponCodeID) return 0
  const coupon = CouponCodeList?.find(each => each.CouponCodeID === CouponCodeID)
  // In tenths of the price: 9 means 10% off.
  const tenths = Number(coupon?.Discount) || 10
  return cents(FaceValue) || cents(coupon?.FaceValue) || Math.round((cents(TotalAmount) * (10 - tenths)) / 10)
}

/** Returns the amount to pay before any balance is used. */
export function dueBeforeBalance(quote: Amounts, CouponCodeID: number, usesPoints: boolean): number {
  if (quote.BalanceNeedPayAmount) return cents(quote.BalanceNeedPayAmount)
  const byPoints = usesPoints ? cents(quote.ScoreDeductAmount) : 0
  return Math.max(0, cents(quote.TotalAmount) - worthOfCoupon(quote, CouponCodeID) - byPoints)
}

/** Limits a typed amount to the usable balance and the amount due. `message` is set if it is reduced to the latter. */
export function limitBalance(
  typed: string | number,
  usable: number,
  due: number
): { amount: number; message?: string } {
  const wanted = Math.max(0, cents(typed))
  const message =
    wanted > usable && usable >= due
      ? '使用余额不能大于账户可用余额'
      : wanted <= usable && wanted > due
        ? '使用余额不能大于剩余应收余额'
        : undefined
  return { amount: Math.min(wanted, usable, due), message }
}
