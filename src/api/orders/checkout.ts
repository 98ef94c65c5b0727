import { action, repeatable } from '../action'
import type { CartLists, CartRegion } from './cart'
import type { MemberCoupon } from '../goods/coupon'
import type { InvoiceChoice } from '../money/invoice'

export interface AssetTerms {
  IsEnableScorePay?: number
  IsEnableBalancePay?: number
  /** how many points are worth one yuan */
  ScoreProportion?: number | string
  UseScoreAmount?: number
  ScoreDeductAmount?: string
  MaxScoreAmount?: number
  AccountDetail?: { AccountUsableAmount?: string; ScoreUsableAmount?: number }
}
/** The price of an order. Amounts are texts with two decimals. */
export interface SettlementQuote extends CartLists, AssetTerms {
  /** above 0: only members whose real-name verification has at least this rank can order */
  IdentificationRankID?: number
  CanDelivery?: number
  TotalAmount: string
  promotionAmount?: string
  NeedPayAmount: string
  DeliveryAmount?: string
  CouponCodeList?: MemberCoupon[]
  CannotUseCouponCodeList?: MemberCoupon[]
  /** the discount of the applied coupon */
  FaceValue?: string
  UseBalanceAmount?: string
  /** 1: spending points or balance needs an SMS code */
  IsUseVirtualAssetsVerify?: number
  /** 1: an invoice can be requested together with the order */
  InvoiceApplyNode?: number
  IsInvoiceRequired?: number
}
interface SettlementRequest extends CartRegion {
  /** empty: the lines ticked in the cart */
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

/** Saves how many points or how much balance the member wants to spend. `CartTypeID` 1 mall cart, 2 bulk cart */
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

/** The delivery fields of an order whose delivery the service decides. */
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

export interface PayMode {
  /** 1 WeChat Pay, 2 Alipay, 3 bank transfer */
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
/** Begins a payment. Returns the wallet's parameters: for Alipay in `OrderInfo`, for WeChat Pay as fields of `Data`. */
export const queryPayModesChange = repeatable<
  { CoreOrderID: number | string; TypeID: number; PayAmount: string },
  { TransactionID?: number | string; OrderInfo?: string }
>('sharemall/v1/paymodes', 'tarvex.paymodes.change.query')
