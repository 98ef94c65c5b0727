import { action, repeatable } from '../action'
import type { CartLists, CartRegion } from './cart'
import type { MemberCoupon } from '../goods/coupon'
import type { InvoiceChoice } from '../money/invoice'

/** How an order comes about: its quote, the order itself, and its payment. */

export interface AssetTerms {
  IsEnableScorePay?: number
  IsEnableBalancePay?: number
  /** points worth one yuan */
  ScoreProportion?: number | string
  UseScoreAmount?: number
  ScoreDeductAmount?: string
  MaxScoreAmount?: number
  AccountDetail?: { AccountUsableAmount?: string; ScoreUsableAmount?: number }
}
/** What the service asks for an order. Amounts are texts with two decimals. */
export interface SettlementQuote extends CartLists, AssetTerms {
  /** above 0: the member's identity must be known to this rank */
  IdentificationRankID?: number
  CanDelivery?: number
  TotalAmount: string
  promotionAmount?: string
  NeedPayAmount: string
  DeliveryAmount?: string
  CouponCodeList?: MemberCoupon[]
  CannotUseCouponCodeList?: MemberCoupon[]
  /** what the applied coupon takes off */
  FaceValue?: string
  UseBalanceAmount?: string
  /** 1: an SMS code is needed to spend points or balance */
  IsUseVirtualAssetsVerify?: number
  InvoiceApplyNode?: number
  IsInvoiceRequired?: number
}
interface SettlementRequest extends CartRegion {
  /** empty: what is ticked in the cart */
  CartGoodsIDList: string[]
  DrawLotsID?: string
  GroupBuyRuleID?: string
  IsSelectedSlaveGoods: 0 | 1
  HasModifyCoupon: 0 | 1
  CouponCodeID: number
  HasModifyAmount: 0 | 1
  HasModifyScore: 0 | 1
}
export const getOrderAccountInfo = repeatable<SettlementRequest, SettlementQuote>(
  'sharemall/v1/account',
  'tarvex.account.info.get'
)

/** Keeps how much of his points or balance the member wants to spend. CartTypeID 1: the mall's cart; 2: the bulk cart. */
export const setVirtualAssets = action<{
  AssetType: 'amount' | 'score'
  Amount: number | string
  Score: number
  CartTypeID: '1' | '2'
}>('sharemall/v1/cart', 'tarvex.cart.usevirtualassets')
export const sendUseAccountAuthCode = action<{ Amount?: string; Score: number }>(
  'sharemall/v1/order',
  'tarvex.useaccount.authcode.send'
)

/** What an order says of its delivery where the service decides. */
export const usualDelivery = {
  CarrierID: 1,
  SpreadID: '',
  PerformID: '',
  DeliveryModeID: '',
  WaybillAmount: '',
  DeliveryDays: '',
  StoreCard: ''
} as const
export type UsualDelivery = typeof usualDelivery
interface OrderSubmission extends CartRegion, InvoiceChoice, UsualDelivery {
  CartGoodsIDList: string[]
  AddressID?: number
  Score: number | ''
  Amount: string
  CouponCodeID: number
  AuthCode: string
  GroupBuyRuleID?: string
  TeacherID?: number
}
export interface CreatedOrder {
  CoreOrderID: number
  PaymentAmount: string
}
export const addGoodsOrder = action<OrderSubmission, CreatedOrder>('sharemall/v1/order', 'tarvex.ordercreate.goods.add')

/** typeid 1 WeChat Pay, 2 Alipay, 3 bank transfer */
export interface PayMode {
  typeid: number
  name: string
  logo: string
}
interface OrderPaying {
  CoreOrderDetail: { CoreOrderID: number; PaymentAmount: string }
  PaymentModesList: PayMode[]
}
export const getCoreOrderPaying = repeatable<{ CoreOrderID: number | string }, OrderPaying>(
  'sharemall/v1/paymodes',
  'tarvex.coreorder.paying.get'
)
/** Begins a payment: what the wallet needs for it. */
export const queryPayModesChange = repeatable<
  { CoreOrderID: number | string; TypeID: number; PayAmount: string },
  { TransactionID?: number | string; OrderInfo?: string }
>('sharemall/v1/paymodes', 'tarvex.paymodes.change.query')
