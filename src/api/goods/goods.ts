import { action, repeatable } from '../action'

/** An item (`GoodsID`) is one variety of a product (`ProductID`), such as one size. Amounts are texts. */
export interface GoodsBase {
  GoodsID: number
  ProductID: number
  /** 1: a combined item, which consists of other items */
  IsCombine: 0 | 1
  GoodsAliasName: string
  ThumbImagePath: string
  /** one entry per attribute of the product, in its order */
  GoodsAttributeList: { AttributeValue: string }[]
  Price: string
  MarketPrice: string
  /** the price after promotions; only valid if `IsShowLastPrice` is 1 */
  LastPrice: string
  IsShowLastPrice: 0 | 1
  ScorePrice: number
  MinimumCount: number
  StepCount: number
}

export interface GoodsListEntry extends GoodsBase {
  InnerBuyID?: number
  /** label over the corner of the picture */
  CornerImagePath: string
  GoodsVideoPath: string
  /** the width of the video in px */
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

/** A category. The tree has two or three levels. */
export interface ShowCategoryNode extends ShowCategory {
  BannerPath: string
  IconPath: string
  /** what the banner opens: 0 nothing, 1 the item `LinkParameter`, 2 the category's items, 3 the coupon centre */
  LinkPageID: number
  LinkParameter: string
  /** route of a screen to open instead of the category */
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

/** A filter with its values. The request contains the same record, with the chosen values in `AttributeValue`. */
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
  /** only items for this crop; which of the two names is needed depends on the screen */
  ShareCategoryID?: number
  SharePostCategoryID?: number | string
  /** 1: only items with a video */
  IsVideoGoods?: 1
  /** the last item that the video feed has loaded so far */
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

/** After-sales state of an order line, or of one part of a combined item. */
export interface ServiceState {
  CoreOrderID?: number
  OrderGoodsID?: number
  Tips?: string
  WorkOrderIDList?: number[]
  IsShowApplyServiceBtn?: number
  /** 0: no application is possible now; `Tips` has the reason */
  CanApply?: number
}

/**
 * One part of a combined item. The replies for items, cart, orders and invoices use different names for the same field.
 */
export interface SubGoods extends ServiceState {
  GoodsID: number
  /** in an order: id of the part's snapshot */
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
  /** has the `OrderGoodsID` if it is missing above */
  GoodsDetail?: { OrderGoodsID?: number }
}

/** A picture to choose an attribute value by, such as a colour. */
export interface SkcThumb {
  SkcValue: string
  ThumbImagePath: string
  GoodsID: number
}
export interface ProductSkcInfo {
  SkcAttr?: { Title: string; Brief: string }
  SkcGoodsList: SkcThumb[]
}

/** An attribute of a product with its values. Both maps have the same keys. */
export interface SelectableAttribute {
  Title: string
  Value: Record<string, string>
  /** 0: not available with the values chosen so far */
  IsClick: Record<string, 0 | 1>
}

export interface GoodsInfo extends GoodsBase {
  InnerBuyID?: number
  CampaignList?: string[]
  Summary: string
  /** 1 sold for money, 2 for points */
  TradeTypeID: 1 | 2
  /** 1 on sale */
  GoodsStatusID: number
  /** when the sale begins; empty or past if it has begun */
  OpenSaleTime: string
  SubGoodsList: (GoodsBase & { GoodsCombineCount: number })[]
  /** by type: 1 main pictures, 3 pictures of the description */
  GoodsImageList: Record<string, string[]>
  GoodsVideoPath: string
  /** the width of the video in px */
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
  /** 0: only sold together with other items */
  Goods_Can_Buy: 0 | 1
  GoodsTagList: { Keyword: string }[]
  /** 1: announced, not yet on sale */
  IsComing: 0 | 1
  /** absent or without pictures if no attribute is chosen by picture */
  ProductSkcInfo?: ProductSkcInfo
  SelectAttribute: SelectableAttribute[]
}
export const getGoodsInfo = repeatable<
  { GoodsID: number | string; InnerBuyID?: number | string; IsPromotion?: 1; lsVideoGoods?: 1 },
  GoodsInfoReply
>('sharemall/v1/goods', 'tarvex.goods.info.query')

/** `FavoriteID` is set if the item is one of the member's favourites. */
export const getGoodsAddition = repeatable<
  { GoodsID: number | string; InnerBuyID?: number | string },
  { FavoriteID?: number | string }
>('sharemall/v1/goods', 'tarvex.goods.info.addition.get')
export const changeFavorite = action<{ GoodsID: number | string }, { IsFavorite: 0 | 1 }>(
  'sharemall/v1/favorite',
  'tarvex.favorite.change'
)

/** The stock that can be delivered to a region. */
export interface RegionStock {
  /** of the item */
  ValidCount: number
  /** of all items of its product */
  ProductValidCount: number
  DeliveryAmount?: string
  IsSupportDelivery: 0 | 1
}
export const getGoodsStock = repeatable<
  { GoodsID: number | string; ProvinceID?: number; CityID?: number; CountyID?: number },
  RegionStock
>('sharemall/v1/goods', 'tarvex.goods.stock.get')

/** The attribute values chosen so far, with the positions of their attributes. An empty text means no choice. */
export interface AttrQuery {
  ProductID: number
  CurrentModelAttributeID?: number | ''
  CurrentModelAttributeValue?: string
  ModelAttributeID: (number | '')[]
  ModelAttributeValue: string[]
}

/** An item of a product. Its fields replace those of the item shown before. */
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

/** Returns the item with the chosen attribute values. `GoodsID` is empty until all are chosen. */
export const getAttributeSelectInfo = repeatable<
  AttrQuery & { innerBuyID: 0; IsPromotion?: 1 },
  { AttributeList: SelectableAttribute[]; GoodsDetail: { GoodsID: number | '' } }
>('sharemall/v1/goodsoperation', 'tarvex.attributeselectinfo.get')

/** One part of a combined item. */
export interface CombineGoodsEntry extends Pick<
  GoodsBase,
  'GoodsID' | 'ThumbImagePath' | 'GoodsAliasName' | 'GoodsAttributeList' | 'Price' | 'MarketPrice'
> {
  InnerBuyID?: number
  StockCount: number
  OpenSaleTime: string
  /** how many to add; changed on the screen */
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

/** Returns the items that the cart or, after a points order, the payment result recommends. */
export const getRecommendGoods = repeatable<
  { RecommendCategoryID: string | number },
  { RecommendGoodsList?: GoodsListEntry[] }
>('sharemall/v1/operation', 'tarvex.recommendgoods.list.get')
