import { action, repeatable } from '../action'
import type { GoodsBase } from './goods'

/** The page of a running campaign. Screens pass it on as JSON text. */
export interface PromotionTopic {
  PromotionID: number
  PromotionTypeID: number
  TopicTitle: string
  MasterColor: string
  MasterImagePath: string
  IsRulePopup: 0 | 1
  RuleDetailImagePath: string
  RuleEntryImagePath: string
  /** 1: announced in the mall's gift popup */
  IsPopup?: 0 | 1
  PopupImagePath?: string
  CategoryList?: {
    ShowCategoryID?: number
    MassCategoryID?: number
    TrialCategoryID?: number
    CategoryName: string
    iconImg?: string
  }[]
}

/** The running campaigns of one type. */
export interface ActivityEntry {
  /** 4 gifts, 14 bulk purchase, 15 trial purchase, -2 points shop, -1 none */
  PromotionTypeID: number
  PromotionTypeName: string
  PromotionList: PromotionTopic[]
  /** set if the entry opens a category */
  ShowCategoryID?: number | string
  CategoryName?: string
  ImgPath?: string
  TopicName: string
  color: string
}

/** `FullGift` 1: there are gifts for orders above a certain amount. */
export const getRunningPromotionTypes = repeatable<object, { FullGift?: 0 | 1 }>(
  'sharemall/v1/promotion',
  'tarvex.promotion.type.ongoing.get'
)

/** A promotion of an item with its rules. */
export interface GoodsPromotion {
  name: string
  /** 1: has no screen; 2: a package */
  promotionTypeID: number
  promotionID: number
  groupID: number
  sign: {
    Rule: string
    GoodsList?: Pick<GoodsBase, 'GoodsID' | 'ThumbImagePath' | 'GoodsAliasName' | 'GoodsAttributeList'>[]
  }[]
}
/** An offer to try the item at a low price. Its limits replace those of the item. */
interface TrialOffer extends Partial<Pick<GoodsBase, 'MinimumCount' | 'StepCount'>> {
  PromotionID?: number
  TrialPrice?: string
}
/** Several items for one price. */
export interface GoodsPackage {
  PackageID: number
  PackageGroupName: string
  /** number of pieces in the package */
  GoodsCount: number
  PackageAmount: string
  PromotionID?: number
  GoodsDetail: {
    GoodsID: number
    ThumbImagePath: string
    GoodsCount: number
    GoodsAliasName?: string
    GoodsAttributeList?: { AttributeValue: string }[]
    /** the price in the package */
    PackagePrice?: string
    Price?: string
  }[]
}
export interface GroupBuyRule {
  GroupBuyRuleID: number
  GoodsPrice: string
  /** members needed for a group */
  PurchaserCount: number
  /** the current group */
  GroupDetail: { LeftPurchaserCount: number | string; PurchaserCount: number; PurchaserList?: string[] }
}
interface GroupBuyOffer {
  PromotionID: number
  PromotionName: string
  StartTime: string
  EndTime: string
  RoundType: string
  /** 1: delivered as soon as the group is full; otherwise when the campaign ends */
  RoundTypeID: number
  RuleList: GroupBuyRule[]
}
interface FlashSaleOffer {
  PromotionID: number
  StartTime: string
  EndTime: string
  FlashPrice: string
  PeriodLimitStr?: string
}
/** A draw: members register, draw lots, and the winners can buy the item. */
export interface DrawLotsOffer {
  DrawLotsID: number
  DrawLotsGoodsID: number
  PromotionID: number
  FlowNode: 'DrawBook' | 'DrawDoing' | 'DrawSell' | ''
  ShowDrawLotsStatus: string
  /** 1: only registered members can draw */
  IsBook: number
  BookStartTime: string
  StartTime: string
  SellStartTime: string
  /** when the current stage ends */
  LeftTimeStr: string
  DrawLotsPrice: string
  /** most pieces per member; 0: no limit */
  GoodsCountLimit: number | string
  PeriodLimitStr?: string
  TipStr: string
  JoinCount: number
  JoinMemberList: { ImagePath: string }[]
  TimeArray: { TimeNodeName: string; ShowTime: string; IsDoing: number }[]
  BookRecordDetail?: { DrawLotsBookRecordID?: number }
  RecordDetail?: { DrawLotsRecordID?: number; IsWin?: number; CoreOrderID?: number }
}
/** The campaigns of an item. Any of them may be absent or an empty record. */
export interface GoodsCampaigns {
  promotionMessageList?: GoodsPromotion[]
  trialDetail?: TrialOffer
  packageDetail?: GoodsPackage[]
  groupBuyDetail?: Partial<GroupBuyOffer>
  flashDetail?: Partial<FlashSaleOffer>
  drawLotsDetail?: Partial<DrawLotsOffer>
}
export const getGoodsCampaigns = repeatable<{ GoodsID: number | string }, GoodsCampaigns>(
  'sharemall/v1/promotion',
  'tarvex.goods.campaign.list.get'
)

type DrawLots = Pick<DrawLotsOffer, 'DrawLotsID' | 'DrawLotsGoodsID'>
export const bookDrawLots = action<DrawLots>('sharemall/v1/promotion', 'tarvex.goods.campaign.drawlots.tobook')
export const drawDrawLots = action<DrawLots>('sharemall/v1/promotion', 'tarvex.goods.campaign.drawlots.todraw')

/** A coupon offered on an item's page. */
export interface CouponOffer {
  CouponID: number
  /** 1 available, 2 already collected, otherwise none left */
  StatusID: number
  FaceValue: string
  Discount: string
  ConsumeAmount: string
  CouponType: string
  CouponScope: string
  StartTime: string
  EndTime: string
}
export const getGoodsCoupons = repeatable<{ GoodsID: number | string }, { CouponList: CouponOffer[] }>(
  'sharemall/v1/goodscoupon',
  'tarvex.goods.coupon.list'
)
export const receiveGoodsCoupon = action<{ GoodsID: number | string; CouponID: number }>(
  'sharemall/v1/goodscoupon',
  'tarvex.goods.coupon.receive'
)

/** An item that a promotion gives away or sells cheaper. Each type of promotion uses other id fields. */
export interface SlaveGoods {
  GoodsID: number
  ProductID: number
  IsChecked?: number
  /** number of pieces */
  GiftCount?: number
  GoodsCount?: number
  LeftGoodsCount?: number
  /** 0: sold out */
  IsEnough?: number
  ExtraBuyPrice?: string
  FullGiftRuleID?: number
  ExtraBuyRuleID?: number
  ExtraGiftRuleID?: number
  FullGiftSlaveGoodsID?: number
  ExtraBuySlaveGoodsID?: number
  ExtraGiftSlaveGoodsID?: number
}
export interface PriceTier extends Pick<SlaveGoods, 'FullGiftRuleID' | 'ExtraBuyRuleID' | 'ExtraGiftRuleID'> {
  PriceTitle: string
  SlaveList?: SlaveGoods[]
}
/** An item, or a product of which the member chooses an item. */
export interface PromotionRow
  extends
    Pick<GoodsBase, 'ProductID' | 'ThumbImagePath' | 'Price'>,
    Partial<Omit<GoodsBase, 'GoodsID' | 'ProductID' | 'ThumbImagePath' | 'Price'>> {
  GoodsID: number
  InnerBuyID?: number | string
  ProductName?: string
  OfficePriceSection?: { MinPrice: string; MaxPrice: string }
}
/** The item that the member has chosen from a product on offer. */
export interface ChosenGiftSku extends SlaveGoods {
  GoodsDetail: PromotionRow
}
export interface PromotionGoodsDetail {
  PromotionDetail?: {
    PromotionID: number
    /** 3 fixed gifts, 4 gifts to choose, 8 items at a lower price, 13 gifts with certain items */
    PromotionTypeID: number
    /** 1: the offer lists products, of which the member chooses items; otherwise items */
    SlaveSelectTypeID: number
    /** the same for the items that must be bought */
    MasterSelectTypeID: number
  }
  BasicInfo?: {
    SlaveTopTitle?: string
    /** how much the member must choose, counted according to `CalculateTypeID` */
    SlaveCanSelectiveCount?: number
    /** maximum number of different items */
    SlaveCanSelectiveSkuCount?: number
    /** 1: each chosen gift counts as one, and purchases count by price; 2: both count by pieces */
    CalculateTypeID?: number
    /** what is still missing; empty if the condition is met */
    SlaveBottomBuyHint?: string[]
    SlaveIsShowBottom?: number
    SlaveBottomRightButtonText?: string
    /** 0: the gifts cannot be opened */
    SlaveIsCanVisit?: number
    MasterTopTitle?: string
    MasterIsShowBottom?: number
    /** 1: hides the total */
    IsOutLimit?: number
    MasterBottomSubTotalPrice?: string
    MasterBottomSubTotalCount?: number
    MasterBottomBuyHint?: string
    MasterBottomLeftButtonText?: string
    MasterBottomRightButtonText?: string
  }
  GoodsList?: PromotionRow[]
  ProductList?: PromotionRow[]
  /** the items that must be bought */
  MasterList?: { GoodsID: number; ProductID: number }[]
  SlaveList?: SlaveGoods[]
  SlavePriceGroup?: PriceTier[]
  SelectedSaveList?: ChosenGiftSku[]
  CartGoodsIDList?: (number | string)[]
  RuleBriefList?: string[]
}
export const getCampaignDetail = repeatable<
  {
    GroupID: string
    PromotionID: string
    CountyID?: number
    GoodsIDStr: string
    CartGoodsIDList?: (number | string)[]
    SourcePage?: string
  },
  PromotionGoodsDetail
>('sharemall/v1/promotion', 'tarvex.campaign.detail.get')
/** Saves the chosen gifts in the cart. They replace the earlier choice. */
export const chooseSlaveGoods = repeatable<{
  PromotionID: number
  CartGoodsIDList: (number | string)[]
  SlaveGoodsIDList: number[]
  GoodsIDList: number[]
  SlaveGoodsCountList: number[]
}>('sharemall/v1/cart', 'tarvex.promotion.slavegoods.choose')
/** Returns an item with its terms in the promotion. */
export const getSlaveGoods = repeatable<
  { PromotionID: number; GoodsID: number; SlaveGoodsID?: number },
  { GoodsDetail?: PromotionRow; SlaveGoodsDetail?: Partial<SlaveGoods> }
>('sharemall/v1/promotion', 'tarvex.goods.slavegoods.query')

export interface MallBanner {
  ImageID: number
  ImagePath: string
  LinkPageID: number
  LinkParameter: string
  PageName: string
}
export const getBanners = repeatable<
  { ImageCategoryID: string },
  { BannerImageList?: MallBanner[]; BannerSize?: { Width: number; Height: number } }
>('sharemall/v1/operation', 'tarvex.banner.list.get')
export const countBannerClick = action<{ ImageID: number }>('sharemall/v1/operation', 'tarvex.banner.clickimage')
