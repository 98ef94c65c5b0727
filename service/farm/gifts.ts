/*
 * Offers free gifts in campaigns and to photo collectors, and turns a member's choice into an
 * order without payment. Two maps kept for a World hold the state: proofs with the uploaded
 * evidence, and claims with the resulting order, both keyed by member and campaign. A campaign
 * that needs proof goes through sendProof, a review that depends on elapsed time, and
 * claimPublicReward; the others go straight to claimPrivateReward. The claiming handlers end in
 * the same function, which places the order and then records it, so that a second claim is
 * refused.
 */
import {
  claimCollectorGifts,
  claimPrivateReward,
  claimPublicReward,
  getCampaignTopic,
  getCollectorGiftAttributes,
  getCollectorGiftClicks,
  getCollectorGifts,
  getGiftAttributes,
  getGiftClicks,
  getPrivateReward,
  getProofRequirements,
  getPublicReward,
  sendProof,
  type CampaignClaimDetail,
  type GiftClaim,
  type GiftClaimDetail,
  type PublicPlatform
} from '../../src/api/farm/gifts'
import { getAttrClickList, getAttrGoodsList } from '../../src/api/goods/goods'
import type { Action } from '../../src/api/action'
import { consigneeOf } from '../orders/address'
import { findGoods, products } from '../content/goods'
import { answer, answerKey, answers, refuse, type Visit } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { ordersOf, placeOrder } from '../orders/order-book'
import { stockLeft } from '../orders/pricing'

interface Campaign {
  CampaignTopicID: number
  CampaignID: number
  title: string
  /** name of its pictures */
  picture: string
  /** the products to choose from, by the beginning of their names; a member gets `count` pieces in all */
  gifts: string[]
  count: number
  /** the member must first upload proof of a published post */
  needsProof?: boolean
}
const campaigns: Campaign[] = [
  {
    CampaignTopicID: 1,
    CampaignID: 71,
    title: '免费领T恤',
    picture: 'shirt',
    gifts: ['BrenmoorT恤'],
    count: 2,
    needsProof: true
  },
  { CampaignTopicID: 2, CampaignID: 72, title: '免费领好书', picture: 'book', gifts: ['蔬菜种植手册'], count: 1 },
  {
    CampaignTopicID: 3,
    CampaignID: 73,
    title: '好礼任选',
    picture: 'gift',
    gifts: ['BrenmoorT恤', '蔬菜种植手册', '防水围裙'],
    count: 3
  }
]
/** The gifts for photo collectors. */
const collectorCampaign: Campaign = {
  CampaignTopicID: 0,
  CampaignID: 0,
  title: '',
  picture: '',
  gifts: ['BrenmoorT恤', '蔬菜种植手册', '防水围裙'],
  count: 2
}
/**
 * Searches only the campaigns list, so the collectors' campaign with ID 0 cannot be reached
 * through a request that names a campaign.
 */
const campaignOf = (id: number | string) => {
  const found = campaigns.find(({ CampaignID }) => CampaignID === Number(id))
  if (!found) throw refuse('活动已结束')
  return found
}

/**
 * The order matters: getCampaignTopic shows the demo pictures of the first entry.
 */
const platforms: PublicPlatform[] = [
  {
    PublicPlatformID: 1,
    PlatformName: '抖音',
    DemoImageList: ['photo/farmer-1-720x1280.jpg', 'photo/tomato-2-720x1280.jpg'],
    DemoVideo: 'video/field-1.webm'
  },
  { PublicPlatformID: 2, PlatformName: '快手', DemoImageList: [], DemoVideo: '' }
]

interface Proof {
  pictures: string[]
  PublicPlatformID: number
  PlatformAccount: string
  PlatformNickname: string
  sentAt: number
}
/**
 * Member 1002 starts with an approved proof for campaign 71, since it has two pictures and a
 * sentAt of 0, and can claim at once.
 */
const proofs = perWorld(
  () =>
    new Map<string, Proof>([
      [
        '1002 71',
        {
          pictures: ['photo/farmer-1-720x1280.jpg', 'photo/tomato-2-720x1280.jpg'],
          PublicPlatformID: 1,
          PlatformAccount: 'chunmei66',
          PlatformNickname: '春梅种菜',
          sentAt: 0
        }
      ]
    ])
)
/** How long the review of a proof takes, in milliseconds. Approval needs two pictures. */
const reviewWithin = 4000
/**
 * Returns 1 under review, 2 if approved, 3 if rejected. One picture gives 1 for four seconds and
 * then 3.
 */
const statusOf = ({ pictures, sentAt }: Proof) => (Date.now() < sentAt + reviewWithin ? 1 : pictures.length > 1 ? 2 : 3)

/** The orders with which members have claimed gifts, by member and campaign. */
const claims = perWorld(() => new Map<string, number>())
/**
 * Used for proofs and claims alike, for example 1002 71. The collectors' gifts get a key ending in
 * 0.
 */
const keyOf = (MemberID: number, { CampaignID }: Campaign) => `${MemberID} ${CampaignID}`

/** Returns the order with which a collector has claimed the gifts, or 0. */
export const collectorClaim = (world: World, MemberID: number) =>
  claims(world).get(keyOf(MemberID, collectorCampaign)) ?? 0

/**
 * SkuCount limits the different products to the number of pieces: campaign 71 allows 2 pieces but
 * has one product, so it is 1, while collectors get min(2, 3) = 2.
 */
const offerOf = (world: World, { gifts, count }: Campaign): GiftClaimDetail => ({
  GoodsCount: count,
  SkuCount: Math.min(count, gifts.length),
  GoodsList: gifts.map(begin => {
    // Takes the first product whose name begins with the given text. Each text must match one, so
    // renaming a product in the catalogue means changing the campaigns too.
    const { ProductID, name, goods } = products.find(product => product.name.startsWith(begin))!
    const first = goods[0]!
    return {
      GoodsID: first.GoodsID,
      ProductID,
      GoodsAliasName: name,
      ThumbImagePath: first.ThumbImagePath,
      GoodsAttributeList: first.values.map(AttributeValue => ({ AttributeValue })),
      SkuCount: goods.length,
      StockCount: stockLeft(world, first, {})
    }
  })
})

/**
 * Joins the offer with the order already placed for it. Before a claim there is no order, so
 * CoreOrderID is 0, the consignee is empty and the list of ordered goods has no entries.
 */
function claimDetail(world: World, MemberID: number, campaign: Campaign): CampaignClaimDetail {
  const order = ordersOf(world, MemberID, 'gift').find(
    ({ CoreOrderID }) => CoreOrderID === claims(world).get(keyOf(MemberID, campaign))
  )
  const {
    RealName = '',
    MobileNumber = '',
    IsDefault,
    ProvinceName,
    CityName,
    CountyName,
    OnlyAddress
  } = order?.consignee ?? {}
  return {
    ...offerOf(world, campaign),
    CoreOrderID: order?.CoreOrderID ?? 0,
    ConsigneeDetail: order
      ? { RealName, MobileNumber, IsDefault, ProvinceName, CityName, CountyName, Address: OnlyAddress }
      : {},
    OrderGoodsList:
      order?.lines.map(({ GoodsID, count }) => {
        const { product, goods } = findGoods(GoodsID)!
        return {
          GoodsID,
          GoodsImagePath: goods.ThumbImagePath,
          GoodsAliasName: product.name,
          GoodsAttribute: goods.values.map(AttributeValue => ({ AttributeValue })),
          GoodsCount: count
        }
      }) ?? []
  }
}

/**
 * Places the gift order and returns its CoreOrderID. The checks come before placeOrder, so a
 * refusal leaves neither an order nor a claim behind. Whether a proof is needed or approved is not
 * examined here; the calling handler must do that first.
 */
function claim(
  world: World,
  MemberID: number,
  campaign: Campaign,
  { AddressID, SelectGoods }: GiftClaim,
  code?: number
): number {
  // Also handed to consigneeOf, so that its refusals can carry the caller's code.
  const no = (text: string) => refuse(text, '', code)
  if (claims(world).has(keyOf(MemberID, campaign))) throw no('您已领取过该礼品')
  const consignee = consigneeOf(world, MemberID, AddressID, no)
  const lines = SelectGoods.map(({ GoodsID, GoodsCount }): [number, number] => [Number(GoodsID), Number(GoodsCount)])
  // The sum alone is not enough: 3 and -1 would add up to the 2 pieces of campaign 71. The test of
  // each line rules out negative, zero, fractional and non-numeric counts.
  if (
    lines.some(([, count]) => !Number.isInteger(count) || count < 1) ||
    lines.reduce((sum, [, count]) => sum + count, 0) !== campaign.count
  )
    throw no(`请领取${campaign.count}件赠品`)
  // Any size or colour is accepted as long as its product name begins with one of the campaign's
  // texts.
  for (const [GoodsID, count] of lines) {
    const found = findGoods(GoodsID)
    if (!found || !campaign.gifts.some(begin => found.product.name.startsWith(begin)))
      throw no('所选商品不在活动范围内')
    if (stockLeft(world, found.goods, {}) < count) throw no('赠品库存不足，请重新选择')
  }
  const { CoreOrderID } = placeOrder(world, MemberID, consignee, {
    kind: 'gift',
    paidAt: Date.now(),
    PaymentType: '免费领取',
    lines: lines.map(([GoodsID, count]) => [GoodsID, count, { isGift: true }]),
    amounts: { goods: 0, payment: 0 }
  })
  // Recorded only now, because the value is the ID of the new order. From here on the first check
  // refuses another claim.
  claims(world).set(keyOf(MemberID, campaign), CoreOrderID)
  return CoreOrderID
}

answer(getCampaignTopic, ({ CampaignTopicID }, { world, visitor }) => {
  const campaign = campaigns.find(each => each.CampaignTopicID === Number(CampaignTopicID))
  if (!campaign) throw refuse('活动已结束')
  const { title, picture, needsProof, CampaignID } = campaign
  // Undefined without a logged-in visitor, and IsApplied is then 0. Otherwise either a proof or a
  // claim makes it 1.
  const key = visitor && keyOf(visitor.MemberID, campaign)
  return {
    CampaignTopicDetail: {
      TopicTitle: title,
      CampaignID,
      BackgroundImagePath: `banner/${picture}-750x1000.jpg`,
      PosterImagePath: `banner/${picture}-500x400.jpg`,
      ButtonAImagePath: `static/${needsProof ? 'campaign_join' : 'campaign_receive'}.png`,
      ButtonBImagePath: 'static/campaign_progress.png',
      ButtonCImagePath: 'static/campaign_example.png',
      IsApplied: key && (proofs(world).has(key) || claims(world).has(key)) ? 1 : 0,
      IsShowDemo: needsProof ? 1 : 0,
      DemoImageList: needsProof ? platforms[0]!.DemoImageList : []
    }
  }
})

answer(getProofRequirements, ({ CampaignID }) => {
  campaignOf(CampaignID)
  return { PlatformList: platforms, IsNeedPlatformAccount: 1, IsNeedPlatformNickname: 1 }
})
answer(
  sendProof,
  ({ CampaignID, PublicPlatformID, PlatformAccount, PlatformNickname, ImagePath }, { world, member }) => {
    const key = keyOf(member.MemberID, campaignOf(CampaignID))
    const earlier = proofs(world).get(key)
    // Only a rejected proof may be replaced; the new entry then overwrites it and its review
    // starts afresh.
    if (earlier && statusOf(earlier) !== 3) throw refuse('您已上传过资料，请勿重复提交')
    if (
      !platforms.some(platform => platform.PublicPlatformID === Number(PublicPlatformID)) ||
      !PlatformAccount ||
      !PlatformNickname ||
      !ImagePath.length
    )
      throw refuse('资料不完整')
    proofs(world).set(key, {
      pictures: ImagePath,
      PublicPlatformID: Number(PublicPlatformID),
      PlatformAccount,
      PlatformNickname,
      sentAt: Date.now()
    })
  }
)
// Requires a proof, whatever its review result. The CampaignID is given out as
// PublicRewardApplyID, which claimPublicReward later takes back to find the campaign.
answer(getPublicReward, ({ CampaignID }, { world, member }) => {
  const campaign = campaignOf(CampaignID)
  const proof = proofs(world).get(keyOf(member.MemberID, campaign))
  if (!proof) throw refuse('您还没有参加该活动')
  const ApplyStatusID = statusOf(proof)
  return {
    ...claimDetail(world, member.MemberID, campaign),
    PublicRewardApplyID: campaign.CampaignID,
    ApplyStatusID,
    RejectReason: ApplyStatusID === 3 ? '只有一张截图，看不出是您发布的。请补一张个人主页的截图' : '',
    ImageList: proof.pictures,
    PlatformName: platforms.find(({ PublicPlatformID }) => PublicPlatformID === proof.PublicPlatformID)!.PlatformName,
    PlatformNickname: proof.PlatformNickname,
    PlatformAccount: proof.PlatformAccount
  }
})
answer(getPrivateReward, ({ CampaignID }, { world, member }) => {
  const campaign = campaignOf(CampaignID)
  return { ...claimDetail(world, member.MemberID, campaign), PrivateRewardID: campaign.CampaignID }
})
answer(getCollectorGifts, (_params, { world }) => offerOf(world, collectorCampaign))

answer(claimPublicReward, ({ PublicRewardApplyID, ...order }, { world, member }) => {
  const campaign = campaignOf(PublicRewardApplyID)
  const proof = proofs(world).get(keyOf(member.MemberID, campaign))
  if (!proof || statusOf(proof) !== 2) throw refuse('资料审核尚未通过')
  claim(world, member.MemberID, campaign, order)
})
answer(claimPrivateReward, ({ PrivateRewardID, ...order }, { world, member }) => {
  const campaign = campaignOf(PrivateRewardID)
  // Keeps campaign 71 from being claimed here without the proof that claimPublicReward checks.
  if (campaign.needsProof) throw refuse('该活动需先上传资料', '', 20001)
  claim(world, member.MemberID, campaign, order, 20001)
})
answer(claimCollectorGifts, (order, { world, member }) => ({
  CoreOrderID: claim(world, member.MemberID, collectorCampaign, order)
}))

/** Answers an action for the sizes and colours of a gift like the corresponding action of the shop. */
const answerLike =
  <Params extends object, Data>(shop: Action<Params, Data>) =>
  (query: object, visit: Visit) =>
    answers.get(answerKey(shop.endpoint, shop.action))!(query as Record<string, unknown>, visit) as Data
// Gift pages get the same answers as the shop for sizes and colours. answerLike looks up the
// shop's handler only when a request arrives, so that handler may be registered after this loop
// runs, but must exist by then.
for (const list of [getGiftAttributes, getCollectorGiftAttributes]) answer(list, answerLike(getAttrGoodsList))
for (const clicks of [getGiftClicks, getCollectorGiftClicks]) answer(clicks, answerLike(getAttrClickList))
