import { action, repeatable } from '../action'
import type { GoodsBase } from './goods'

/** One running campaign page. Screens hand it on as JSON text. */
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

/** The running campaigns of one kind: 4 gifts, 14 bulk purchase, 15 trial purchase, -2 points shop, -1 none. */
export interface ActivityEntry {
  PromotionTypeID: number
  PromotionTypeName: string
  PromotionList: PromotionTopic[]
  /** set when the entry stands for a show category */
  ShowCategoryID?: number | string
  CategoryName?: string
  ImgPath?: string
  TopicName: string
  color: string
}

/** FullGift 1: a full-amount gift is running. */
export const getRunningPromotionTypes = repeatable<object, { FullGift?: 0 | 1 }>(
  'sharemall/v1/promotion',
  'tarvex.promotion.type.ongoing.get'
)

/** A promotion of a goods with its rules. Type 1 has no screen of its own, 2 is a package. */
export interface GoodsPromotion {
  name: string
  promotionTypeID: number
  promotionID: number
  groupID: number
  sign: {
    Rule: string
    GoodsList?: Pick<GoodsBase, 'GoodsID' | 'ThumbImagePath' | 'GoodsAliasName' | 'GoodsAttributeList'>[]
  }[]
}
/** Buy a few pieces to see whether the goods is any good. Its terms hold in place of those of the goods. */
interface TrialOffer extends Partial<Pick<GoodsBase, 'MinimumCount' | 'StepCount'>> {
  PromotionID?: number
  TrialPrice?: string
}
/** Several goods for one price, a single line in the cart. */
export interface GoodsPackage {
  PackageID: number
  PackageGroupName: string
  /** pieces in it */
  GoodsCount: number
  PackageAmount: string
  PromotionID?: number
  GoodsDetail: {
    GoodsID: number
    ThumbImagePath: string
    GoodsCount: number
    GoodsAliasName?: string
    GoodsAttributeList?: { AttributeValue: string }[]
    /** inside the package, and alone */
    PackagePrice?: string
    Price?: string
  }[]
}
export interface GroupBuyRule {
  GroupBuyRuleID: number
  GoodsPrice: string
  /** how many make a group */
  PurchaserCount: number
  /** the group that is gathering */
  GroupDetail: { LeftPurchaserCount: number | string; PurchaserCount: number; PurchaserList?: string[] }
}
interface GroupBuyOffer {
  PromotionID: number
  PromotionName: string
  StartTime: string
  EndTime: string
  RoundType: string
  /** 1: sent as soon as the group is full; else when the campaign ends */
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
/** Members book, draw lots, and the winners may buy. */
export interface DrawLotsOffer {
  DrawLotsID: number
  DrawLotsGoodsID: number
  PromotionID: number
  FlowNode: 'DrawBook' | 'DrawDoing' | 'DrawSell' | ''
  ShowDrawLotsStatus: string
  /** 1: only who has booked may draw */
  IsBook: number
  BookStartTime: string
  StartTime: string
  SellStartTime: string
  /** when the present stage ends */
  LeftTimeStr: string
  DrawLotsPrice: string
  /** 0: as many as he likes */
  GoodsCountLimit: number | string
  PeriodLimitStr?: string
  TipStr: string
  JoinCount: number
  JoinMemberList: { ImagePath: string }[]
  TimeArray: { TimeNodeName: string; ShowTime: string; IsDoing: number }[]
  BookRecordDetail?: { DrawLotsBookRecordID?: number }
  RecordDetail?: { DrawLotsRecordID?: number; IsWin?: number; CoreOrderID?: number }
}
/** Everything that a goods takes part in. What it does not is absent or an empty record. */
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

/** A coupon that can be had on the page of a goods. */
export interface CouponOffer {
  CouponID: number
  /** 1 to be had, 2 received, else none are left */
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

/** What a promotion gives, or sells cheaper. The numbers of its rule and of the goods in it have a name for each type of promotion. */
export interface SlaveGoods {
  GoodsID: number
  ProductID: number
  IsChecked?: number
  /** pieces of it */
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
/** A goods, or a product of which the member chooses one. */
export interface PromotionRow
  extends
    Pick<GoodsBase, 'ProductID' | 'ThumbImagePath' | 'Price'>,
    Partial<Omit<GoodsBase, 'GoodsID' | 'ProductID' | 'ThumbImagePath' | 'Price'>> {
  GoodsID: number
  InnerBuyID?: number | string
  ProductName?: string
  OfficePriceSection?: { MinPrice: string; MaxPrice: string }
}
/** A variety that was chosen of a product. */
export interface ChosenGiftSku extends SlaveGoods {
  GoodsDetail: PromotionRow
}
export interface PromotionGoodsDetail {
  PromotionDetail?: {
    PromotionID: number
    /** 3 fixed gifts, 4 gifts to choose, 8 goods at a lower price, 13 gifts with certain goods */
    PromotionTypeID: number
    /** 1: products, of which the member chooses varieties; else goods */
    SlaveSelectTypeID: number
    MasterSelectTypeID: number
  }
  BasicInfo?: {
    SlaveTopTitle?: string
    /** so many are to be chosen, of at most so many kinds */
    SlaveCanSelectiveCount?: number
    SlaveCanSelectiveSkuCount?: number
    /** 1: amounts count, and each gift once; 2: pieces */
    CalculateTypeID?: number
    /** what is still missing; empty when the condition is met */
    SlaveBottomBuyHint?: string[]
    SlaveIsShowBottom?: number
    SlaveBottomRightButtonText?: string
    /** 0: the gifts cannot be looked at */
    SlaveIsCanVisit?: number
    MasterTopTitle?: string
    MasterIsShowBottom?: number
    /** 1: without a total */
    IsOutLimit?: number
    MasterBottomSubTotalPrice?: string
    MasterBottomSubTotalCount?: number
    MasterBottomBuyHint?: string
    MasterBottomLeftButtonText?: string
    MasterBottomRightButtonText?: string
  }
  GoodsList?: PromotionRow[]
  ProductList?: PromotionRow[]
  /** what has to be bought */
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
/** Keeps what the member has chosen with his cart, in place of what he chose before. */
export const chooseSlaveGoods = repeatable<{
  PromotionID: number
  CartGoodsIDList: (number | string)[]
  SlaveGoodsIDList: number[]
  GoodsIDList: number[]
  SlaveGoodsCountList: number[]
}>('sharemall/v1/cart', 'tarvex.promotion.slavegoods.choose')
/** A goods as a gift of the promotion. */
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
