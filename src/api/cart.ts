import { action } from './action'

/** The region that a line is delivered to. */
export interface CartRegion { ProvinceID?: number; CityID?: number; CountyID?: number }

export interface CartGoodsRequest extends CartRegion {
  ClientID?: number | string
  GoodsID: number | string
  Count: number
  SourceName: 'Goods' | 'Package'
  InnerBuyID?: number | string
  DrawLotsID?: number | string
  PromotionID?: number | string
  PackageID?: number | string
  /** 1: for an order at once, not kept in the cart */
  BuyNow?: 0 | 1
}
export interface CartGoodsReply { CartGoodsIDList: number[]; CartGoodsSkuCount: number }
export const addCartGoods = action<CartGoodsRequest, CartGoodsReply>('sharemall/v1/cart', 'tarvex.cart.info.add')

export interface CartBatch { CartGoods: { GoodsID: number; GoodsCount: number }[]; CountyID?: number }
export const addCartGoodsBatch = action<CartBatch, CartGoodsReply>('sharemall/v1/cart', 'tarvex.cart.info.batchadd')

/** `GoodsSkuCount` counts the lines, `GoodsCount` the pieces. */
export const getCartGoodsCount = action<{ ClientID?: number | string }, { GoodsSkuCount: number; GoodsCount: number }>(
  'sharemall/v1/cart', 'tarvex.cart.goodscount.get')

/** A line of the cart as its short list shows it. */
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
export const getCartGoodsList = action<object, { GoodsList: CartListItem[] }>('sharemall/v1/cart', 'tarvex.cart.goods.list')

export interface CartLineRequest { ClientID?: number | string; CartGoodsID: number; PackageID?: number | ''; SectionID?: '' }
export const increaseCartGoods = action<CartLineRequest>('sharemall/v1/cart', 'tarvex.cart.goodscount.incr')
export const decreaseCartGoods = action<CartLineRequest>('sharemall/v1/cart', 'tarvex.cart.goodscount.decr')
export const setCartGoodsCount = action<CartLineRequest & { Count: number }>('sharemall/v1/cart', 'tarvex.cart.goodscount.customize')
export const deleteCartGoods = action<{ ClientID?: number | string; CartGoodsList: { CartGoodsID: number; PackageID: number }[]; SectionIDList: never[] }>(
  'sharemall/v1/cart', 'tarvex.cart.goodscount.deletecart')
