import { getMassTips, getRunningTopics } from '../../src/api/operator-actions'
import {
  bookDrawLots,
  countBannerClick,
  drawDrawLots,
  getBanners,
  getGoodsCampaigns,
  getGoodsCoupons,
  getRunningPromotionTypes,
  receiveGoodsCoupon,
  type DrawLotsOffer,
  type GoodsCampaigns,
  type PromotionTopic
} from '../../src/api/goods/promotion'
import { flashPrice, money } from '../content/goods'
import {
  drawLots,
  flashSales,
  goodsNamed,
  groupBuys,
  inHours,
  isFor,
  leastOf,
  reducedPrice,
  offerFor,
  packages,
  promotions,
  promotionTypes,
  shopCoupons,
  trials,
  type DrawLots
} from '../content/promotions'
import { giveCoupon } from './coupon'
import { goodsListEntry, needGoods } from './goods'
import { answer, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'

const topic = (
  PromotionID: number,
  PromotionTypeID: number,
  TopicTitle: string,
  picture: string,
  MasterColor: string,
  more: Partial<PromotionTopic> = {}
): PromotionTopic => ({
  PromotionID,
  PromotionTypeID,
  TopicTitle,
  MasterColor,
  MasterImagePath: `banner/${picture}-750x360.jpg`,
  IsRulePopup: 1,
  RuleDetailImagePath: 'static/rule_detail.png',
  RuleEntryImagePath: 'static/rule_entry.png',
  IsPopup: 0,
  ...more
})

/** The running campaigns by PromotionTypeID. */
export const topics: Record<4 | 14 | 15, PromotionTopic[]> = {
  4: [topic(302, 4, '春耕满额送好礼', 'gift', '#E8463C', { IsPopup: 1, PopupImagePath: 'banner/gift-600x760.jpg' })],
  14: [
    topic(1401, 14, '农资大批发', 'mass', '#B85A0B', {
      CategoryList: [
        { MassCategoryID: 1, CategoryName: '病虫草害', iconImg: 'corner_hot.png' },
        { MassCategoryID: 2, CategoryName: '肥料农具' }
      ]
    }),
    topic(1402, 14, '春耕备货节', 'season', '#1E9E4A', {
      MasterImagePath: 'banner/season-750x200.jpg',
      CategoryList: [
        { MassCategoryID: 3, CategoryName: '种子种苗' },
        { MassCategoryID: 4, CategoryName: '肥料农具' }
      ]
    })
  ],
  15: [
    topic(1501, 15, '新品体验', 'trial', '#1F6DB5', {
      CategoryList: [
        { TrialCategoryID: 1, CategoryName: '肥料' },
        { TrialCategoryID: 2, CategoryName: '农药' }
      ]
    })
  ]
}

answer(getRunningTopics, () => ({
  ActivityList: [
    {
      PromotionTypeID: 4,
      PromotionTypeName: '满额赠礼',
      PromotionList: topics[4],
      ImgPath: 'topic_gift.png',
      TopicName: '满额送礼',
      color: '#D93A30'
    },
    {
      PromotionTypeID: 14,
      PromotionTypeName: '农资批发',
      PromotionList: topics[14],
      ImgPath: 'topic_mass.png',
      TopicName: '农资批发',
      color: '#B85A0B'
    },
    {
      PromotionTypeID: 15,
      PromotionTypeName: '新品体验',
      PromotionList: topics[15],
      ImgPath: 'topic_trial.png',
      TopicName: '新品体验',
      color: '#1F6DB5'
    },
    {
      PromotionTypeID: -2,
      PromotionTypeName: '积分商城',
      PromotionList: [],
      ImgPath: 'topic_points.png',
      TopicName: '积分商城',
      color: '#8A6100'
    },
    {
      PromotionTypeID: 0,
      PromotionTypeName: '',
      PromotionList: [],
      ShowCategoryID: '1101',
      CategoryName: '种子种苗',
      ImgPath: 'topic_category.png',
      TopicName: '种子种苗',
      color: '#157A38'
    }
  ]
}))
answer(getRunningPromotionTypes, () => ({ FullGift: 1 as const }))
answer(getBanners, () => ({
  BannerImageList: [
    { ImageID: 1, ImagePath: 'banner/season-750x300.jpg', LinkPageID: 2, LinkParameter: '', PageName: '' },
    {
      ImageID: 2,
      ImagePath: 'banner/coupon-750x300.jpg',
      LinkPageID: 0,
      LinkParameter: 'page-mall/coupon-center/coupon-center',
      PageName: 'InnerMiniProgram'
    },
    {
      ImageID: 3,
      ImagePath: 'banner/protect-750x300.jpg',
      LinkPageID: 30,
      LinkParameter: String(goodsNamed('番茄套餐').goods.GoodsID),
      PageName: ''
    }
  ],
  BannerSize: { Width: 750, Height: 300 }
}))
answer(countBannerClick, () => {})
answer(getMassTips, () => ({ Tips: '' }))

/**
 * Draws that members have registered for or taken part in, and coupons that they have collected, as texts such as
 * "booked 1001 81": the action, the member and the id.
 */
const participations = perWorld(() => new Set<string>())
const hasDone = (world: World, what: 'booked' | 'drawn' | 'received', MemberID: number | undefined, which: number) =>
  participations(world).has(`${what} ${MemberID} ${which}`)

const faces = (count: number) => Array.from({ length: count }, (_, index) => `avatar/${index * 3 + 2}.jpg`)

function drawLotsOffer(
  { DrawLotsID, PromotionID, stage, needsBooking, share, limit }: DrawLots,
  GoodsID: number,
  world: World,
  MemberID?: number
): DrawLotsOffer {
  const now = ['DrawBook', 'DrawDoing', 'DrawSell'].indexOf(stage)
  // Each stage lasts two days. The current one ends in a day.
  const begins = (step: number) => inHours((step - now) * 48 - 24)
  return {
    DrawLotsID,
    DrawLotsGoodsID: GoodsID,
    PromotionID,
    FlowNode: stage,
    ShowDrawLotsStatus: ['预约中', '抽签中', '发售中'][now]!,
    IsBook: needsBooking ? 1 : 0,
    BookStartTime: begins(0),
    StartTime: begins(1),
    SellStartTime: begins(2),
    LeftTimeStr: begins(now + 1),
    DrawLotsPrice: reducedPrice(needGoods(GoodsID).goods, share),
    GoodsCountLimit: limit,
    PeriodLimitStr: limit ? `限购${limit}件` : '',
    TipStr: ['距离抽签还剩', '距离发售还剩', '距离结束还剩'][now]!,
    JoinCount: 128 + participations(world).size,
    JoinMemberList: faces(6).map(ImagePath => ({ ImagePath })),
    TimeArray: ['预约', '抽签', '发售'].map((TimeNodeName, step) => ({
      TimeNodeName,
      ShowTime: begins(step).slice(5, 16),
      IsDoing: step <= now ? 1 : 0
    })),
    BookRecordDetail: hasDone(world, 'booked', MemberID, DrawLotsID) ? { DrawLotsBookRecordID: DrawLotsID } : {},
    // In the stage of the sale every member counts as a winner.
    RecordDetail:
      hasDone(world, 'drawn', MemberID, DrawLotsID) || (stage === 'DrawSell' && MemberID)
        ? { DrawLotsRecordID: DrawLotsID, IsWin: 1, CoreOrderID: 0 }
        : {}
  }
}

answer(getGoodsCampaigns, ({ GoodsID }, { world, visitor }): GoodsCampaigns => {
  const { product, goods } = needGoods(GoodsID)
  const group = offerFor(groupBuys, product)
  const flash = offerFor(flashSales, product)
  const lots = offerFor(drawLots, product)
  const trial = offerFor(trials, product)
  return {
    promotionMessageList: promotions
      .filter(offer => isFor(offer, product))
      .map(({ PromotionID, type, name, rules }) => ({
        name,
        promotionTypeID: promotionTypes[type],
        promotionID: PromotionID,
        groupID: PromotionID * 10,
        sign: rules.map(({ text, goods: given }) => ({
          Rule: text,
          GoodsList: given?.map(begin => goodsListEntry(goodsNamed(begin).product))
        }))
      })),
    packageDetail: packages
      .filter(offer => isFor(offer, product))
      .map(({ PackageID, PromotionID, name, parts, price }) => {
        const alone = parts.reduce((sum, [begin, count]) => sum + goodsNamed(begin).goods.price * count, 0)
        return {
          PackageID,
          PromotionID,
          PackageGroupName: name,
          GoodsCount: parts.reduce((sum, [, count]) => sum + count, 0),
          PackageAmount: money(price),
          GoodsDetail: parts.map(([begin, GoodsCount]) => {
            const { product: part, goods: each } = goodsNamed(begin)
            const { GoodsID, ThumbImagePath, GoodsAliasName, GoodsAttributeList, Price } = goodsListEntry(part, each)
            return {
              GoodsID,
              ThumbImagePath,
              GoodsAliasName,
              GoodsAttributeList,
              Price,
              GoodsCount,
              PackagePrice: money((each.price * price) / alone)
            }
          })
        }
      }),
    trialDetail: trial && {
      PromotionID: trial.PromotionID,
      TrialPrice: money(trial.price),
      MinimumCount: leastOf(trial, product)
    },
    groupBuyDetail: group && {
      PromotionID: group.PromotionID,
      PromotionName: group.name,
      StartTime: inHours(group.hours[0]),
      EndTime: inHours(group.hours[1]),
      RoundType: group.sentAtOnce ? '满员即发' : '结束统一发货',
      RoundTypeID: group.sentAtOnce ? 1 : 2,
      RuleList: group.rules.map(({ GroupBuyRuleID, size, share, joined }) => ({
        GroupBuyRuleID,
        GoodsPrice: reducedPrice(goods, share),
        PurchaserCount: size,
        GroupDetail: { LeftPurchaserCount: size - joined, PurchaserCount: joined, PurchaserList: faces(joined) }
      }))
    },
    flashDetail: flash && {
      PromotionID: flash.PromotionID,
      StartTime: inHours(flash.hours[0]),
      EndTime: inHours(flash.hours[1]),
      FlashPrice: flashPrice(product, goods),
      PeriodLimitStr: `每单限购${flash.limit}件`
    },
    drawLotsDetail: lots && drawLotsOffer(lots, goods.GoodsID, world, visitor?.MemberID)
  }
})

function takePart(
  DrawLotsID: number,
  stage: DrawLots['stage'],
  what: 'booked' | 'drawn',
  world: World,
  MemberID: number
): void {
  const lots = drawLots.find(each => each.DrawLotsID === Number(DrawLotsID))
  if (lots?.stage !== stage)
    throw refuse(what === 'booked' ? '不在预约时间内' : '不在抽签时间内', 'DrawLots_Stage_Error')
  participations(world).add(`${what} ${MemberID} ${lots.DrawLotsID}`)
}
answer(bookDrawLots, ({ DrawLotsID }, { world, member }) =>
  takePart(DrawLotsID, 'DrawBook', 'booked', world, member.MemberID)
)
answer(drawDrawLots, ({ DrawLotsID }, { world, member }) =>
  takePart(DrawLotsID, 'DrawDoing', 'drawn', world, member.MemberID)
)

answer(getGoodsCoupons, ({ GoodsID }, { world, visitor }) => ({
  CouponList: shopCoupons
    .filter(coupon => isFor(coupon, needGoods(GoodsID).product))
    .map(({ CouponID, type, scope, off: amount = 0, discount = 0, from, isSoldOut }) => ({
      CouponID,
      StatusID: hasDone(world, 'received', visitor?.MemberID, CouponID) ? 2 : isSoldOut ? 3 : 1,
      FaceValue: money(amount),
      Discount: String(discount),
      ConsumeAmount: money(from),
      CouponType: type,
      CouponScope: scope,
      StartTime: inHours(-48),
      EndTime: inHours(30 * 24)
    }))
}))
answer(receiveGoodsCoupon, ({ CouponID }, { world, member }) => {
  const coupon = shopCoupons.find(each => each.CouponID === Number(CouponID))
  if (!coupon || coupon.isSoldOut) throw refuse('优惠券已领完', 'Coupon_Is_Null')
  if (hasDone(world, 'received', member.MemberID, coupon.CouponID))
    throw refuse('您已领取过该优惠券', 'Coupon_Is_Received')
  participations(world).add(`received ${member.MemberID} ${coupon.CouponID}`)
  giveCoupon(world, member.MemberID, coupon.CouponID)
})
