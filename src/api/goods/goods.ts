import { action, repeatable } from '../action'

/** A goods is one variety of a product: the one with these attribute values. Amounts travel as text. */
export interface GoodsBase {
  GoodsID: number
  ProductID: number
  /** "1": sold as a group of other goods */
  IsCombine: 0 | 1
  GoodsAliasName: string
  ThumbImagePath: string
  /** one entry per attribute of the product, in its order */
  GoodsAttributeList: { AttributeValue: string }[]
  Price: string
  MarketPrice: string
  /** what is paid after promotions; it counts when `IsShowLastPrice` is 1 */
  LastPrice: string
  IsShowLastPrice: 0 | 1
  ScorePrice: number
  MinimumCount: number
  StepCount: number
}

/** An entry of a goods list. */
export interface GoodsListEntry extends GoodsBase {
  InnerBuyID?: number
  /** mark on the picture's corner */
  CornerImagePath: string
  GoodsVideoPath: string
  /** the film's width in px */
  GoodsVideoWeight?: number
  GoodsVideoHeight?: number
  CampaignList: string[]
  GoodsTagList: { Keyword: string }[]
  StockCount: number
}

export interface ShowCategory {
  ShowCategoryID: number | string
  CategoryName: string
  PromotionID?: number
}
export const getRecommendShowCategoryList = repeatable<
  { ShowCategoryID: string },
  { ShowCategoryList: ShowCategory[] }
>('sharemall/v1/operation', 'tarvex.recommendshowcategory.list.get')

/** A category in the shop's tree of two or three tiers. */
export interface ShowCategoryNode extends ShowCategory {
  BannerPath: string
  IconPath: string
  /** where the banner leads: 0 nowhere, 1 to the goods `LinkParameter`, 2 to the category's goods, 3 to the coupon centre */
  LinkPageID: number
  LinkParameter: string
  /** a screen that opens in place of the category */
  IndividualLink: string
  SubShowCategoryList?: ShowCategoryNode[]
}
export const getShowCategories = repeatable<object, ShowCategoryNode[]>(
  'sharemall/v1/category',
  'tarvex.category.list.get'
)
export const getSubShowCategories = repeatable<{ ShowCategoryID: number | string }, ShowCategoryNode[]>(
  'sharemall/v1/category',
  'tarvex.subcategory.list.get'
)

/** What a list may be narrowed to. A request sends the entries back with the chosen values. */
export interface GoodsAttributeFilter {
  AttributeTitle: string
  AttributeValues: string[]
  AttributeValue?: string[]
  length?: number
}
export interface GoodsQuery {
  PageID: number
  PageSize: number
  Keyword?: string
  ShowCategoryID?: number | string
  PromotionID?: number | string
  SortField?: string
  SortWay?: string
  MinSalePrice?: string
  MaxSalePrice?: string
  BrandID?: number[]
  GoodsID?: (number | string)[]
  GoodsAttribute?: GoodsAttributeFilter[]
  /** goods for this crop; each kind of screen names it in its own way */
  ShareCategoryID?: number
  SharePostCategoryID?: number | string
  /** only goods with a film; those that follow this one */
  IsVideoGoods?: 1
  CurrentGoodsID?: number | string
}
export interface GoodsPage {
  GoodsList: GoodsListEntry[]
  GoodsCount: number
  FilterList: { Brand: { BrandID: number; BrandName: string }[]; GoodsAttribute: GoodsAttributeFilter[] }
}
export const getShowCategoryGoodsList = repeatable<GoodsQuery, GoodsPage>(
  'sharemall/v1/goods',
  'tarvex.showcategorygoods.list.get'
)

/** What after-sales service says of a line of an order, or of a part of a group. */
export interface ServiceState {
  CoreOrderID?: number
  OrderGoodsID?: number
  Tips?: string
  WorkOrderIDList?: number[]
  IsShowApplyServiceBtn?: number
  /** 0: not now, and `Tips` says why */
  CanApply?: number
}

/** A part of a group, under the names that the goods, the cart, orders and invoices give its facts. */
export interface SubGoods extends ServiceState {
  GoodsID: number
  /** its snapshot, in an order */
  SubGoodsID?: number
  GoodsAliasName: string
  ThumbImagePath?: string
  GoodsImagePath?: string
  /** 2: no longer on sale */
  StatusID?: number
  GoodsAttributeList?: { AttributeValue: string }[]
  GoodsAttribute?: { AttributeValue: string }[]
  Price?: string
  FinalPrice?: string
  ScorePrice?: number
  ScoreFinalPrice?: number
  GoodsCombineCount?: number
  GoodsCount?: number
  /** with what after-sales service says of it, where the part has no number of its own */
  GoodsDetail?: { OrderGoodsID?: number }
}

/** A picture that stands for one value of the attribute chosen by sight. */
export interface SkcThumb {
  SkcValue: string
  ThumbImagePath: string
  GoodsID: number
}
export interface ProductSkcInfo {
  SkcAttr?: { Title: string; Brief: string }
  SkcGoodsList: SkcThumb[]
}

/** An attribute to choose from. The maps share their keys; `IsClick` 0: does not go with the present choice. */
export interface SelectableAttribute {
  Title: string
  Value: Record<string, string>
  IsClick: Record<string, 0 | 1>
}

export interface GoodsInfo extends GoodsBase {
  InnerBuyID?: number
  /** names of its running campaigns */
  CampaignList?: string[]
  Summary: string
  /** 1 for money, 2 for points */
  TradeTypeID: 1 | 2
  /** 1 on sale */
  GoodsStatusID: number
  /** empty, or when the sale begins */
  OpenSaleTime: string
  SubGoodsList: (GoodsBase & { GoodsCombineCount: number })[]
  /** by kind: 1 main pictures, 3 pictures of the description */
  GoodsImageList: Record<string, string[]>
  GoodsVideoPath: string
  /** the film's width in px */
  GoodsVideoWeight?: number
  GoodsVideoHeight?: number
  DetailVideoPath: string
  SizeMapImagePath: string
  PackingUnit: string
  PackingList: string
  goodsContent: { Precautions: string }
}
export interface LastPriceInfo {
  IsShowLastPrice: 0 | 1
  LastPrice: string
  PromotionEndTime: string
  CornerImagePath: string
}
export interface GoodsInfoReply {
  GoodsDetail: GoodsInfo
  LastPriceInfo: LastPriceInfo
  /** 0: not sold on its own */
  Goods_Can_Buy: 0 | 1
  GoodsTagList: { Keyword: string }[]
  /** announced, not yet on sale */
  IsComing: 0 | 1
  /** absent for a goods of which nothing is chosen by sight */
  ProductSkcInfo?: ProductSkcInfo
  SelectAttribute: SelectableAttribute[]
}
export const getGoodsInfo = repeatable<
  { GoodsID: number | string; InnerBuyID?: number | string; IsPromotion?: 1; lsVideoGoods?: 1 },
  GoodsInfoReply
>('sharemall/v1/goods', 'tarvex.goods.info.query')

/** What the member has to do with the goods: `FavoriteID` is set when it is one of his favourites. */
export const getGoodsAddition = repeatable<
  { GoodsID: number | string; InnerBuyID?: number | string },
  { FavoriteID?: number | string }
>('sharemall/v1/goods', 'tarvex.goods.info.addition.get')
export const changeFavorite = action<{ GoodsID: number | string }, { IsFavorite: 0 | 1 }>(
  'sharemall/v1/favorite',
  'tarvex.favorite.change'
)

/** What can be delivered to a region. */
export interface RegionStock {
  ValidCount: number
  ProductValidCount: number
  DeliveryAmount?: string
  IsSupportDelivery: 0 | 1
}
export const getGoodsStock = repeatable<
  { GoodsID: number | string; ProvinceID?: number; CityID?: number; CountyID?: number },
  RegionStock
>('sharemall/v1/goods', 'tarvex.goods.stock.get')

/** The choice so far: positions of the attributes and their values; an open attribute leaves an empty text. */
export interface AttrQuery {
  ProductID: number
  CurrentModelAttributeID?: number | ''
  CurrentModelAttributeValue?: string
  ModelAttributeID: (number | '')[]
  ModelAttributeValue: string[]
}

/** One goods of a product with the fields that replace those of the goods shown before. */
export interface AttrGoodsEntry extends Omit<GoodsBase, 'GoodsAttributeList'> {
  GoodsAttrList: { Title: string; Value: string }[]
  StockCount: number
  OpenSaleTime?: string
  SkcGoodsList: SkcThumb[]
}
export interface AttrListReply {
  AttributeList: SelectableAttribute[]
  AttrGoodsList: AttrGoodsEntry[]
  SelectedBusinessID: number
  SelectedSystemID: number
  AttrGoodsProductDetail: { SkcDetail: { Title: string } }
}
export const getAttrGoodsList = repeatable<AttrQuery, AttrListReply>(
  'sharemall/v1/goodsoperation',
  'tarvex.attrlist.goods.get'
)
export const getAttrClickList = repeatable<
  AttrQuery & { SelectedBusinessID: number; SelectedSystemID: number },
  { AttrClickList: SelectableAttribute[] }
>('sharemall/v1/goodsoperation', 'tarvex.clicklist.attr.get')

/** Which goods a choice means; its `GoodsID` is empty while the choice is open. */
export const getAttributeSelectInfo = repeatable<
  AttrQuery & { innerBuyID: 0; IsPromotion?: 1 },
  { AttributeList: SelectableAttribute[]; GoodsDetail: { GoodsID: number | '' } }
>('sharemall/v1/goodsoperation', 'tarvex.attributeselectinfo.get')

/** One goods of a group. */
export interface CombineGoodsEntry extends Pick<
  GoodsBase,
  'GoodsID' | 'ThumbImagePath' | 'GoodsAliasName' | 'GoodsAttributeList' | 'Price' | 'MarketPrice'
> {
  InnerBuyID?: number
  StockCount: number
  OpenSaleTime: string
  /** how many to add; the member changes it */
  CartGoodsCount: number
}
export interface CombineInfo {
  ThumbImagePath: string
  GroupName: string
  CombineGoodsList: CombineGoodsEntry[]
}
export const getCombineGoodsList = repeatable<{ GoodsID: number | string }, CombineInfo>(
  'sharemall/v1/goodsoperation',
  'tarvex.combinegoods.list.get'
)

/** What the cart puts forward. */
export const getRecommendGoods = repeatable<
  { RecommendCategoryID: string | number },
  { RecommendGoodsList?: GoodsListEntry[] }
>('sharemall/v1/operation', 'tarvex.recommendgoods.list.get')
