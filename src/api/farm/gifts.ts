import { action, repeatable } from '../action'
import type { AttrListReply, AttrQuery, GoodsBase, SelectableAttribute } from '../goods/goods'
import type { Consignee } from '../orders/order'

/**
 * Gifts. "Public" rewards need proof of a post on another platform, "private" rewards need no proof, and "collector"
 * gifts reward photo collection.
 */

const endpoint = 'sharemall/v1/campaigntopic'
const rewards = 'sharemall/v1/rewardgoods'
const orders = '/sharemall/v1/order'

export interface CampaignTopicDetail {
  TopicTitle: string
  CampaignID: number
  BackgroundImagePath: string
  PosterImagePath: string
  ButtonAImagePath: string
  ButtonBImagePath: string
  ButtonCImagePath: string
  /** 1: the member has taken part */
  IsApplied: number
  IsShowDemo: number
  DemoImageList?: string[]
}
export const getCampaignTopic = repeatable<
  { CampaignTopicID: number | string },
  { CampaignTopicDetail?: CampaignTopicDetail }
>(endpoint, 'tarvex.campaigntopic.homepage.get')

/** A platform on which the member can publish the post. */
export interface PublicPlatform {
  PublicPlatformID: number
  PlatformName: string
  DemoImageList?: string[]
  DemoVideo?: string
}
export interface ProofRequirements {
  PlatformList?: PublicPlatform[]
  IsNeedPlatformAccount: number
  IsNeedPlatformNickname: number
}
export const getProofRequirements = repeatable<{ CampaignID: string }, ProofRequirements>(
  endpoint,
  'tarvex.campaigntopic.publicreward.platform.get'
)
export const sendProof = action<{
  PublicPlatformID: number | ''
  PlatformAccount: string
  PlatformNickname: string
  CampaignID: string
  ImagePath: string[]
}>(endpoint, 'tarvex.campaigntopic.publicreward.upload')

/** An item on offer. The member can choose any other item of its product. */
export interface GiftGoods extends Pick<
  GoodsBase,
  'GoodsID' | 'ProductID' | 'GoodsAliasName' | 'ThumbImagePath' | 'GoodsAttributeList'
> {
  /** number of items of the product */
  SkuCount: number
  StockCount: number
}
export interface GiftClaimDetail {
  /** how many pieces the member must claim in total */
  GoodsCount?: number
  /** maximum number of different items */
  SkuCount?: number
  GoodsList?: GiftGoods[]
}
interface ClaimedGoods {
  GoodsID: number
  GoodsImagePath: string
  GoodsAliasName: string
  GoodsAttribute?: { AttributeValue: string }[]
  GoodsCount: number
}
export interface CampaignClaimDetail extends GiftClaimDetail {
  /** the order of the claim; 0: not yet claimed */
  CoreOrderID?: number
  ConsigneeDetail?: Partial<Consignee>
  OrderGoodsList?: ClaimedGoods[]
}
interface PublicReward extends CampaignClaimDetail {
  PublicRewardApplyID: number
  /** state of the proof: 1 under review, 2 approved, 3 rejected */
  ApplyStatusID: number
  RejectReason?: string
  ImageList?: string[]
  PlatformName?: string
  PlatformNickname?: string
  PlatformAccount?: string
}
interface PrivateReward extends CampaignClaimDetail {
  PrivateRewardID: number
}
export const getPublicReward = repeatable<{ CampaignID: string }, PublicReward>(
  endpoint,
  'tarvex.campaigntopic.publicreward.get'
)
export const getPrivateReward = repeatable<{ CampaignID: string }, PrivateReward>(
  endpoint,
  'tarvex.campaigntopic.privatereward.get'
)
export const getCollectorGifts = repeatable<object, GiftClaimDetail>(rewards, 'tarvex.collecttask.goods.list.get')

type GiftQuery = AttrQuery & { CampaignID?: string }
type ClickQuery = GiftQuery & { SelectedBusinessID: number; SelectedSystemID: number }
export const getGiftAttributes = repeatable<GiftQuery, AttrListReply>(endpoint, 'tarvex.attrlist.goods.get')
export const getGiftClicks = repeatable<ClickQuery, { AttrClickList: SelectableAttribute[] }>(
  endpoint,
  'tarvex.clicklist.attr.get'
)
export const getCollectorGiftAttributes = repeatable<GiftQuery, AttrListReply>(
  rewards,
  'tarvex.collecttask.attrlist.goods.get'
)
export const getCollectorGiftClicks = repeatable<ClickQuery, { AttrClickList: SelectableAttribute[] }>(
  rewards,
  'tarvex.collecttask.clicklist.attr.get'
)

export interface GiftClaim {
  AddressID: number
  SelectGoods: { GoodsID: number; GoodsCount: number }[]
}
export const claimPublicReward = action<GiftClaim & { PublicRewardApplyID: number }>(
  orders,
  'tarvex.publicreward.order.create'
)
/** `DeliveryModeID` 1: by carrier */
export const claimPrivateReward = action<GiftClaim & { PrivateRewardID: number; DeliveryModeID: 1 }>(
  orders,
  'tarvex.privatereward.order.create'
)
export const claimCollectorGifts = action<GiftClaim, { CoreOrderID: number }>(orders, 'tarvex.collector.order.create')
