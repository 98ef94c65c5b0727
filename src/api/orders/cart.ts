import { action, repeatable } from '../action'
import type { SubGoods } from '../goods/goods'

/** The region that a line is delivered to. */
export interface CartRegion {
  ProvinceID?: number
  CityID?: number
  CountyID?: number
}

export interface CartGoodsRequest extends CartRegion {
  GoodsID: number | string
  Count: number
  SourceName: 'Goods' | 'Package'
  InnerBuyID?: number | string
  DrawLotsID?: number | string
  PromotionID?: number | string
  PackageID?: number | string
  /** 1: for an immediate order; the item does not appear in the cart */
  BuyNow?: 0 | 1
}
export interface CartGoodsReply {
  CartGoodsIDList: number[]
  CartGoodsSkuCount: number
}
export const addCartGoods = action<CartGoodsRequest, CartGoodsReply>('sharemall/v1/cart', 'tarvex.cart.info.add')

export interface CartBatch {
  CartGoods: { GoodsID: number; GoodsCount: number }[]
  CountyID?: number
}
export const addCartGoodsBatch = action<CartBatch, CartGoodsReply>('sharemall/v1/cart', 'tarvex.cart.info.batchadd')

/** `GoodsSkuCount` is the number of lines, `GoodsCount` the number of pieces. */
export const getCartGoodsCount = repeatable<object, { GoodsSkuCount: number; GoodsCount: number }>(
  'sharemall/v1/cart',
  'tarvex.cart.goodscount.get'
)

export interface CartListItem {
  CartGoodsID: number
  GoodsID: number
  GoodsCount: number
  MinimumCount: number
  StepCount: number
  StockCount: number
  /** 1 on sale */
  GoodsStatusID: number
  ThumbImagePath: string
  GoodsAliasName: string
  GoodsAttributeList: { AttributeValue: string }[]
  Price: string
  MarketPrice: string
}
export const getCartGoodsList = repeatable<object, { GoodsList: CartListItem[] }>(
  'sharemall/v1/cart',
  'tarvex.cart.goods.list'
)

export interface CartLineRequest {
  CartGoodsID: number
  PackageID?: number | ''
  SectionID?: ''
}
export const increaseCartGoods = action<CartLineRequest>('sharemall/v1/cart', 'tarvex.cart.goodscount.incr')
export const decreaseCartGoods = action<CartLineRequest>('sharemall/v1/cart', 'tarvex.cart.goodscount.decr')
export const setCartGoodsCount = repeatable<CartLineRequest & { Count: number }>(
  'sharemall/v1/cart',
  'tarvex.cart.goodscount.customize'
)
export const deleteCartGoods = action<{
  CartGoodsList: { CartGoodsID: number; PackageID: number }[]
  SectionIDList: never[]
}>('sharemall/v1/cart', 'tarvex.cart.goodscount.deletecart')

// The whole cart, grouped by promotion and priced for a region. The order confirmation has the same groups.

export interface CartGoods {
  GoodsID: number
  GoodsAliasName: string
  ThumbImagePath: string
  Price: string
  MinimumCount?: number
  GoodsAttributeList: { AttributeValue: string }[]
  SubGoodsList?: SubGoods[]
  /** 1 on sale */
  GoodsStatusID?: number
}
export interface FreeGiftGoods {
  GoodsID: number
  GoodsCount: number
  /** 0: sold out */
  IsEnough: number
  GoodsDetail: CartGoods
}
export interface CartLine {
  CartGoodsID: number
  GoodsID: number
  PackageID?: number
  GoodsCount: number
  IsChecked: number
  /** 0: can only be ticked in the cart's edit mode */
  CanCheck: number
  CanDelivery: number
  IsEnough: number
  IsNoStock: number
  /** 0: no longer on sale */
  IsShelves: number
  IsInvalid: number
  IsShowLastPrice: number
  LastPrice: string
  SingleDetail?: { RuleText?: string }
  FreeGiftGoodsList?: FreeGiftGoods[]
  GoodsDetail: CartGoods
  /** only in an order. 1: bought at the lower `Price` together with other items */
  IsExtraBuy?: number
  Price?: string
}
/** An item that a promotion gives away or sells at a lower price. */
export interface CartSlaveGoods {
  GoodsID: number
  IsChecked: number
  GiftCount?: number
  GoodsCount?: number
  CanDelivery?: number
  IsEnough: number
  IsNoStock?: number
  IsShelves?: number
  /** most pieces at the price `ExtraBuyPrice` */
  ExtraBuyCount?: number
  ExtraBuyPrice?: string
  GoodsDetail: CartGoods
}
export interface CartGroup {
  PromotionID: number
  /** 4 gifts to choose, 8 items at a lower price, 13 gifts with certain items */
  PromotionTypeID: number
  RuleMemo?: string
  Objective?: string
  ObjectiveText?: string
  FullGiftGroupID?: number
  ExtraBuyRuleID?: number
  ExtraGiftGroupID?: number
  GoodsList: CartLine[]
  GoodsIDList?: number[]
  SlaveGoodsList?: CartSlaveGoods[]
  SlaveGoodsName?: string
  SlaveText?: string
  IsShowSlaveText?: number
  NeedSelectGift?: number
}
export interface CartPackage {
  PackageID: number
  CartGoodsID?: number
  IsChecked: number
  CanCheck: number
  CanDelivery: number
  PackageCount: number
  TotalPackagePrice: string
  Objective?: string
  ObjectiveText?: string
  GoodsList: CartLine[]
}
/** The lists of promotion groups. Requests name the lines in this order. */
export const groupKinds = [
  'buyMoreList',
  'deductionList',
  'drawLotsList',
  'fullGiftList',
  'reductionList',
  'extraBuyList',
  'flashList',
  'extraGiftList'
] as const
export type GroupKind = (typeof groupKinds)[number]
export interface CartLists extends Record<GroupKind, CartGroup[]> {
  notPromotionList: CartLine[]
  packageList: CartPackage[]
  invalidList: CartLine[]
  /** 1: the member must still choose a gift */
  fullGiftNeedSelectGift?: number
}
export interface CartContents extends CartLists {
  totalAmount?: string
  promotionAmount?: string
  totalGoods?: number
}
/** For an empty cart, `Data` is an empty list. */
export const getCart = repeatable<CartRegion, Partial<CartContents>>('sharemall/v1/cart', 'tarvex.cart.list.get')

/**
 * To tick entries: lines by `CartGoodsID`, packages by `PackageID`. To untick entries, `CartGoodsIDList` contains the
 * ids of both, and `PackageIDList` the packages that stay ticked.
 */
export interface CartSelection {
  PackageIDList: number[]
  SectionIDList: never[]
  CartGoodsIDList: number[]
}
export const checkCartGoods = repeatable<CartSelection>('sharemall/v1/cart', 'tarvex.cart.check.checked')
export const uncheckCartGoods = repeatable<CartSelection>('sharemall/v1/cart', 'tarvex.cart.check.unchecked')
export interface CartPair {
  CartGoodsID: number
  PackageID: number
}
/** Moves lines from the cart to the member's favourites. */
export const favoriteCartGoods = action<{
  CartGoodsList: CartPair[]
  SectionIDList: never[]
}>('sharemall/v1/cart', 'tarvex.cart.favorite.query')
