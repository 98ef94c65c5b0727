import { action, repeatable } from '../action'
import type { CartRegion } from './cart'
import type { CreatedOrder, SettlementQuote } from './checkout'
import type { GoodsBase } from '../goods/goods'
import type { InvoiceChoice } from '../money/invoice'

/** Buying in bulk: each promotion has a cart of its own, which may be ordered once its standard is reached. */

/** What is sold on its own: a single line, or a part of a combined one. */
export interface BulkLeaf {
  CartGoodsID?: number
  GoodsDetail: Pick<GoodsBase, 'GoodsID' | 'GoodsAliasName' | 'ThumbImagePath' | 'GoodsAttributeList' | 'Price'> & {
    GoodsStatusID: number
  }
  MassPrice: string | number
  GoodsCount: number
  StockCount: number
  IsChecked?: number
  CanDelivery?: number
}
export interface BulkCartLine extends BulkLeaf {
  GoodsID: number
  MassGoodsID: number
  MinBuyCount: number
  /** what the line must reach and has reached: money or pieces, by the promotion's `CalculateTypeID` */
  Target: number
  Selected: number
  /** what it still lacks */
  TargetText?: string
  RuleText?: string[]
  /** 1: goods of one kind that count together */
  IsCombine: number
  CombineName?: string
  CombineImagePath?: string
  CombineGoodsList?: BulkLeaf[]
  MinMassPrice?: string
  MaxMassPrice?: string
  MinPrice?: string
  MaxPrice?: string
  /** 0: freight comes on top; with PartialFreight 1 some provinces have none */
  IncludeFreight?: number
  PartialFreight?: number
}
export interface BulkStanding {
  ReachStandard?: number
  CartGoodsCount?: number
  CartGoodsSkuCount?: number
  TotalAmount?: string
}

/** What a list of a campaign's goods is asked for. */
export interface TopicQuery {
  PromotionID: number | string
  Keyword: string
  PageID: number
  PageSize: number
  SortField: 'SortID'
  SortWay: ''
  MinSalePrice: ''
  MaxSalePrice: ''
  BrandID: number[]
  GoodsAttribute: object[]
}
export interface TopicPage<Entry> {
  GoodsCount?: number
  GoodsList?: Entry[]
  FilterList?: { GoodsAttribute?: object[] }
}

interface BulkPage extends TopicPage<BulkCartLine>, BulkStanding {
  /** 1 money, 2 pieces */
  CalculateTypeID?: number
  MassLackPromptMessage?: string
  MassLackButtonMessage?: string
}
export const getMassGoods = repeatable<TopicQuery & { MassCategoryID: number | '' }, BulkPage>(
  'sharemall/v1/mass',
  'tarvex.mass.goods.list.get'
)

/** Where the member stands against the standard, as the cart says it. */
export interface PromotionMessage {
  Title?: string
  Message?: string
  BtnText?: string
}
export interface BulkChange {
  GoodsID: number
  GoodsCount: number
  IsChecked?: number
}
/** Sets the counts of these goods; 0 takes one out. */
export const setMassCart = repeatable<
  { Page: 'goods' | 'cart'; PromotionID: number | string; CartGoods: BulkChange[]; CountyID?: number | '' },
  BulkStanding & { PromotionMessage?: PromotionMessage }
>('sharemall/v1/mass', 'tarvex.mass.cartgoods.add')
export const getMassCart = repeatable<
  CartRegion & { PromotionID: number | string; Page: 'goods' | 'cart'; IsChangeCountyID?: 0 | 1 },
  BulkStanding & { GoodsList?: BulkCartLine[]; PromotionMessage?: PromotionMessage; Tips?: string }
>('sharemall/v1/mass', 'tarvex.mass.cartgoods.list')
interface BulkTick {
  PromotionID: number | string
  CartGoodsID: number[]
  CountyID: number | ''
}
export const checkMassCart = repeatable<BulkTick, BulkStanding & { PromotionMessage?: PromotionMessage }>(
  'sharemall/v1/mass',
  'tarvex.mass.cartgoods.check'
)
export const uncheckMassCart = repeatable<BulkTick, BulkStanding & { PromotionMessage?: PromotionMessage }>(
  'sharemall/v1/mass',
  'tarvex.mass.cartgoods.uncheck'
)

/** How the goods are delivered; the order repeats it. */
interface DeliveryTerms {
  SpreadID?: number
  PerformID?: number
  CarrierID?: number
  DeliveryModeID?: number
  DeliveryDays?: number | string
}
interface BulkQuote
  extends
    Pick<
      SettlementQuote,
      | 'IsEnableScorePay'
      | 'IsEnableBalancePay'
      | 'ScoreProportion'
      | 'UseScoreAmount'
      | 'ScoreDeductAmount'
      | 'MaxScoreAmount'
      | 'AccountDetail'
      | 'IdentificationRankID'
      | 'CanDelivery'
      | 'TotalAmount'
      | 'promotionAmount'
      | 'NeedPayAmount'
      | 'DeliveryAmount'
      | 'CouponCodeList'
      | 'CannotUseCouponCodeList'
      | 'FaceValue'
      | 'UseBalanceAmount'
      | 'IsUseVirtualAssetsVerify'
      | 'InvoiceApplyNode'
      | 'IsInvoiceRequired'
    >,
    DeliveryTerms {
  GoodsList?: BulkCartLine[]
  ReachStandard?: number
}
export const getMassSettlement = repeatable<
  CartRegion & {
    PromotionID: number | string
    HasModifyAmount: 0 | 1
    HasModifyScore: 0 | 1
    HasModifyCoupon: 0
    CouponCodeID: 0
  },
  BulkQuote
>('sharemall/v1/mass', 'tarvex.mass.settlement.get')
interface BulkSubmission extends CartRegion, DeliveryTerms, InvoiceChoice {
  PromotionID: number | string
  CouponCodeID: number
  AuthCode: string
  AddressID?: number
  Score: number | ''
  Amount: string
}
export const addMassOrder = action<BulkSubmission, CreatedOrder>('sharemall/v1/mass', 'tarvex.mass.order.add')
