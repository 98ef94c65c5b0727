import { action, repeatable } from '../action'
import type { CartRegion } from './cart'
import type { CreatedOrder, SettlementQuote } from './checkout'
import type { GoodsBase } from '../goods/goods'
import type { InvoiceChoice } from '../money/invoice'

/** Bulk purchase: each promotion has a separate cart, which can be ordered once it reaches a minimum (the standard). */

/** One item: a single line, or a part of a combined line. */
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
  /** the line's minimum, as money or pieces, depending on the promotion's `CalculateTypeID` */
  Target: number
  /** the current value in the same unit */
  Selected: number
  /** what is still missing */
  TargetText?: string
  RuleText?: string[]
  /** 1: the items in `CombineGoodsList` count together */
  IsCombine: number
  CombineName?: string
  CombineImagePath?: string
  CombineGoodsList?: BulkLeaf[]
  MinMassPrice?: string
  MaxMassPrice?: string
  MinPrice?: string
  MaxPrice?: string
  /** 0: the price does not include freight */
  IncludeFreight?: number
  /** 1: the price includes freight to some provinces */
  PartialFreight?: number
}
export interface BulkStanding {
  /** 1: the cart can be ordered */
  ReachStandard?: number
  CartGoodsCount?: number
  CartGoodsSkuCount?: number
  TotalAmount?: string
}

/** The query for a campaign's items. */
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

/** Texts for the cart that say what is missing for the minimum. */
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
/** Sets the counts of these items; 0 removes an item. */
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

/** The delivery terms of the quote, which the order must repeat. */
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
