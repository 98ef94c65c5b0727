import { action, repeatable } from '../action'
import type { CartRegion } from './cart'
import type { CreatedOrder, UsualDelivery } from './checkout'
import type { MemberCoupon } from '../goods/coupon'
import type { AttrGoodsEntry, AttrListReply, AttrQuery, GoodsBase } from '../goods/goods'
import type { InvoiceChoice } from '../money/invoice'
import type { TopicPage, TopicQuery } from './mass'

/** Trial purchases: the member buys a few pieces at a low price and then gives feedback. */

export interface TrialLimits {
  TrialPrice: string
  LimitGoodsCount?: number
  PurchaseSaleCount?: number
  /** how many pieces the member can still buy at the trial price */
  LeftCanSaleCount?: number
  StockCount: number
}
export interface TrialGoodsEntry extends TrialLimits {
  GoodsCount?: number
  IsCombine?: number
  CombineImagePath?: string
  CombineName?: string
  GoodsDetail: GoodsBase & { GoodsStatusID: number; StockCount?: number }
}
export const getTrialGoodsList = repeatable<TopicQuery & { TrialCategoryID?: number }, TopicPage<TrialGoodsEntry>>(
  'sharemall/v1/trial',
  'tarvex.trial.goods.list.get'
)
/** Returns how many pieces the member has bought in this campaign. */
export const getTrialCount = repeatable<{ PromotionID: number | string }, { TotalCount?: number }>(
  'sharemall/v1/trial',
  'tarvex.trial.totalcount.get'
)

export type TrialAttrGoods = AttrGoodsEntry & TrialLimits
/** `IdentificationRankID` above 0: only for members whose real-name verification has at least this rank. */
interface TrialAttributes extends AttrListReply {
  AttrGoodsList: TrialAttrGoods[]
  GoodsIDList: number[]
  IdentificationRankID?: number
}
export const getTrialAttributes = repeatable<AttrQuery & { PromotionID: number | string }, TrialAttributes>(
  'sharemall/v1/trial',
  'tarvex.trialgoods.attrlist.get'
)

export interface TrialQuote {
  CanDelivery?: number | boolean
  TotalAmount: string
  NeedPayAmount: string
  DeliveryAmount?: string
  IsEnableScorePay?: number
  IsEnableBalancePay?: number
  MaxScoreCount?: number
  UseScoreCount?: number
  ScoreProportion?: string
  ScoreDeductAmount?: string
  UseBalanceAmount?: string
  /** most balance that the order can use */
  BalanceNeedPayAmount?: string
  AccountDetail?: { AccountUsableAmount?: string; ScoreUsableAmount?: number }
  IsUseVirtualAssetsVerify?: number
  InvoiceApplyNode?: number
  IsInvoiceRequired?: number
  CouponCodeID?: number
  FaceValue?: string
  CouponCodeList?: MemberCoupon[]
  CannotUseCouponCodeList?: MemberCoupon[]
}
interface TrialChoice {
  PromotionID: number | string
  GoodsID: number
  GoodsCount: number
}
export const getTrialSettlement = repeatable<
  TrialChoice & {
    CountyID?: number
    HasModifyScore: 0 | 1
    MemberUseScore: number
    HasModifyAmount: 0 | 1
    MemberUseBalance: string
    HasModifyCoupon: 0 | 1
    CouponCodeID: number
  },
  TrialQuote
>('sharemall/v1/trial', 'tarvex.trial.settlement.get')
export const addTrialOrder = action<
  TrialChoice &
    CartRegion &
    InvoiceChoice &
    UsualDelivery & {
      AddressID?: number
      Score: number | ''
      Amount: string
      CouponCodeID: number
      AuthCode: string
      TeacherID?: number
    },
  CreatedOrder
>('sharemall/v1/trial', 'tarvex.trial.order.add')

/** Texts of the feedback choices: `Valid` for satisfied, `Invalid` for dissatisfied members. */
export interface TrialDetail {
  ValidKeyword: string
  ValidMemo: string
  InvalidKeyword: string
  InvalidMemo: string
}
export interface TrialOrderEntry {
  CoreOrderID: number
  TrialOrderID: number
  /** 1 in trial, 2 feedback given, 3 refunded, 4 trial ended, 5 cancelled */
  TrialOrderStatusID: number
  /** 2 to be paid, 3 to be sent, 4 sent, 5 received, 6 refused on delivery, 7 cancelled */
  CoreOrderStatusID: number
  CoreOrderStatus: string
  TotalTrialAmount: string
  IsAllowRefund: number
  IsFeedback: number
  /** why feedback is not possible now */
  DisabledFeedbackTips?: string
  Tips?: string
  WorkOrderID?: number
  /** 1 satisfied, 2 dissatisfied */
  TrialResultID?: number
  /** empty if the promotion has been deleted */
  TrialDetail?: Partial<TrialDetail>
  OrderGoodsList: {
    GoodsID: number
    GoodsImagePath: string
    GoodsAliasName: string
    GoodsAttribute: { AttributeValue: string }[]
    SalePrice: string
    FinalPrice: string
    GoodsCount: number
  }[]
}
export const getTrialOrderList = repeatable<
  { PageID: number; TrialOrderStatusID: number },
  { List?: TrialOrderEntry[] }
>('sharemall/v1/trialorder', 'tarvex.trialorder.list.get')
export const sendTrialFeedback = action<{ TrialResultID: 1 | 2; TrialOrderID: number }>(
  'sharemall/v1/trialorder',
  'tarvex.trialorder.feedback.query'
)
