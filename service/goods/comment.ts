/*
 * Serves product reviews and accepts new ones for goods that a member has ordered. Reviews live in
 * one array per world, and a review's public number is its position plus one, so entries may be
 * appended but not removed or reordered. Lists and counts share reviewsOf, which selects by
 * product or variant and by filter, and comment turns the stored form into the answer. Submitting
 * marks the order line as commented, which moves it from the waiting list to the finished one.
 */
import {
  getCommentCount,
  getCommentDetail,
  getCommentList,
  getFinishedCommentList,
  getWaitCommentList,
  submitComment,
  type CommentFilter,
  type CommentScope,
  type GoodsComment,
  type OrderScores
} from '../../src/api/goods/comment'
import { dateText } from '../../src/utils/dates'
import { ownOrder } from '../orders/consignee'
import { findGoods, subGoodsOf, type Goods, type Product } from '../content/goods'
import { members } from '../content/members'
import { goodsNamed } from '../content/promotions'
import { needGoods } from './goods'
import { answer, page, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { ordersOf, statusOf } from '../orders/order-book'

/** A review. `goods` is the beginning of the product's name; reviews written in the app have a `GoodsID` instead. */
interface Review {
  goods: string
  by: number
  /**
   * An age in days, not a date. The date shown is today's minus this number, so the sample reviews
   * do not grow old.
   */
  days: number
  stars: number
  text: string
  pictures?: string[]
  video?: string
  reply?: string
  anonymous?: boolean
  GoodsID?: number
  /**
   * Set along with `scores` for reviews written in the app. The initial ones have neither, so they
   * drop out when a list is limited to one order.
   */
  CoreOrderID?: number
  scores?: OrderScores
}
const initialReviews: Review[] = [
  {
    goods: '大量元素水溶肥 平衡型',
    by: 1002,
    days: 4,
    stars: 5,
    text: '用在草莓上，兑水一搅就化开，滴灌带没堵过。\n冲了两次，叶子明显厚了，新叶也绿。一亩地一次用5公斤，比原来的便宜。',
    pictures: ['photo/strawberry-1-720x720.jpg', 'photo/strawberry-2-720x720.jpg', 'photo/greenhouse-1-720x720.jpg'],
    video: 'video/field-1.webm',
    reply: '感谢您的认可！草莓膨果期可换高钾型，七到十天冲一次。'
  },
  {
    goods: '大量元素水溶肥 平衡型',
    by: 1203,
    days: 9,
    stars: 4,
    text: '肥是好肥，就是送到村口没有送到家，自己拉回来的。',
    reply: '已经和当地网点沟通，下次可以在备注里写上门牌号。'
  },
  {
    goods: '大量元素水溶肥 平衡型',
    by: 1207,
    days: 15,
    stars: 5,
    text: '第三次买了，番茄、黄瓜都用它。',
    anonymous: true
  },
  {
    goods: '硫酸钾型复合肥',
    by: 1205,
    days: 6,
    stars: 5,
    text: '三家人一起拼的，便宜不少，颗粒匀，撒着省劲。',
    pictures: ['photo/wheat-1-720x720.jpg']
  },
  { goods: '0.01%芸苔素', by: 1201, days: 12, stars: 4, text: '打了除草剂药害，喷两遍缓过来了。' },
  {
    goods: 'SK5修枝剪',
    by: 1208,
    days: 20,
    stars: 3,
    text: '剪细枝没问题，粗枝要两下。',
    pictures: ['photo/apple-1-720x720.jpg']
  },
  { goods: '番茄套餐', by: 1204, days: 8, stars: 5, text: '不用自己琢磨打什么药了，按说明一次一次来就行。' },
  {
    goods: '樱桃番茄种子',
    by: 1001,
    days: 30,
    stars: 5,
    text: '出苗齐，串收好卖。',
    pictures: ['photo/tomato-3-720x720.jpg']
  }
]
/**
 * The deep copy gives each world its own reviews, so additions in one do not reach another or the
 * initial list.
 */
const reviews = perWorld(() => structuredClone(initialReviews))

/**
 * GoodsID takes precedence, and the name is looked up only without one. A GoodsID must exist in
 * the catalogue, because the result is used unchecked.
 */
const reviewedGoods = ({ goods, GoodsID }: Review): { product: Product; goods: Goods } =>
  GoodsID ? findGoods(GoodsID)! : goodsNamed(goods)

/**
 * Each filter returns something truthy to keep a review. `newest` keeps all of them, since it
 * concerns the order, which reviewsOf handles.
 */
const filters: Record<CommentFilter, (review: Review) => unknown> = {
  '': () => true,
  newest: () => true,
  isimage: ({ pictures, video }) => video || pictures?.length,
  // The three star filters split at 3 without overlap: 4 and 5 are high, 3 is middle, 1 and 2 are
  // low. Their counts therefore add up to the total.
  highstar: ({ stars }) => stars > 3,
  middlestar: ({ stars }) => stars === 3,
  lowstar: ({ stars }) => stars < 3
}
function reviewsOf(
  world: World,
  GoodsID: number | string,
  scope: CommentScope = 'SPU',
  filter: CommentFilter = ''
): Review[] {
  const { product, goods } = needGoods(GoodsID)
  // Compares catalogue objects by identity: the variant for SKU, otherwise the whole product. An
  // unknown filter name keeps nothing because the optional call yields undefined.
  const found = reviews(world).filter(
    review =>
      reviewedGoods(review)[scope === 'SKU' ? 'goods' : 'product'] === (scope === 'SKU' ? goods : product) &&
      filters[filter]?.(review)
  )
  // Sorts a copy with the smallest age first; reviews of equal age stay in stored order. Other
  // filters keep the stored order throughout.
  return filter === 'newest' ? found.toSorted((a, b) => a.days - b.days) : found
}

function comment(world: World, review: Review): GoodsComment {
  // Members of this world are searched first, so their current nickname and picture win over the
  // initial data. The author must be in one of the lists, or the destructuring throws.
  const { Nickname, ImagePath } = [...world.members, ...members].find(({ MemberID }) => MemberID === review.by)!
  // Pictures have type 1 and come first; a video follows as type 2. An empty list makes IsImage 0.
  const CommentImage = [
    ...(review.pictures ?? []).map(path => ({ ImageTypeID: '1', ImagePath: path })),
    ...(review.video ? [{ ImageTypeID: '2', ImagePath: review.video }] : [])
  ]
  // The number is found by object identity, so this needs the stored review itself; a copy would
  // give number 0.
  return {
    GoodsCommentID: reviews(world).indexOf(review) + 1,
    Nickname,
    ImagePath,
    IsAnonymous: review.anonymous ? 1 : 0,
    GoodsScore: review.stars,
    CommentContent: review.text,
    CommentDate: dateText(Date.now() - review.days * 86400000),
    IsImage: CommentImage.length ? 1 : 0,
    CommentImage,
    ReplyContent: review.reply ?? ''
  }
}
const orderedGoods = ({ product, goods }: { product: Product; goods: Goods }) => ({
  GoodsImagePath: goods.ThumbImagePath,
  GoodsAliasName: product.name,
  GoodsAttribute: goods.values.map(AttributeValue => ({ AttributeValue })),
  SubGoodsList: subGoodsOf(product)
})

// Runs the same selection once for each count, so every figure matches the length of the
// corresponding list.
answer(getCommentCount, ({ GoodsID, SetDimensions }, { world }) => {
  const count = (filter: CommentFilter) => reviewsOf(world, GoodsID, SetDimensions, filter).length
  return {
    AllCount: count(''),
    IsImageCount: count('isimage'),
    HighStarCount: count('highstar'),
    MiddleStarCount: count('middlestar'),
    LowStarCount: count('lowstar')
  }
})
answer(getCommentList, ({ GoodsID, SetDimensions, FilterMark, PageID }, { world }) => {
  const found = reviewsOf(world, GoodsID, SetDimensions, FilterMark)
  // The count is taken before paging and covers all matches, not just the page returned.
  return {
    GoodsCommentCount: found.length,
    GoodsCommentList: page(found, PageID).map(review => comment(world, review))
  }
})
answer(getCommentDetail, ({ GoodsCommentID }, { world }) => {
  // Turns the number back into an index: comment 1 is entry 0. A number of 0, one past the end or
  // a non-numeric value finds nothing and is refused.
  const review = reviews(world)[Number(GoodsCommentID) - 1]
  if (!review) throw refuse('评价不存在', 'Comment_Is_Null')
  // The attributes are taken out because this answer sends them as JSON text, while the lists send
  // them as an array.
  const { GoodsAttribute, ...goods } = orderedGoods(reviewedGoods(review))
  return {
    GoodsCommentDetail: { ...comment(world, review), ...goods, GoodsAttribute: JSON.stringify(GoodsAttribute) },
    OrderCommentDetail: review.scores ?? { PackageScore: 5, SpeedScore: 4, CourierScore: 5 }
  }
})

answer(getWaitCommentList, ({ PageID, CoreOrderID }, { world, member }) => {
  // Only orders in status 5 qualify, and trial, points and gift orders are left out. An order
  // number narrows the result further.
  const orders = ordersOf(world, member.MemberID).filter(
    order =>
      statusOf(order) === 5 &&
      !['trial', 'points', 'gift'].includes(order.kind) &&
      (!CoreOrderID || order.CoreOrderID === Number(CoreOrderID))
  )
  // Each order line becomes a row of its own, so paging counts goods rather than orders. Gifts and
  // lines already reviewed are skipped.
  const lines = orders.flatMap(order =>
    order.lines
      .filter(({ isCommented, isGift }) => !isCommented && !isGift)
      .map(({ OrderGoodsID, GoodsID }) => ({
        CoreOrderID: order.CoreOrderID,
        OrderGoodsID,
        ...orderedGoods(findGoods(GoodsID)!)
      }))
  )
  return { List: page(lines, PageID) }
})
// Shows the latest addition first. toReversed makes a new array of the same objects, so stored
// positions, and with them the comment numbers, stay intact.
answer(getFinishedCommentList, ({ PageID, CoreOrderID }, { world, member }) => ({
  List: page(
    reviews(world)
      .filter(({ by, CoreOrderID: order }) => by === member.MemberID && (!CoreOrderID || order === Number(CoreOrderID)))
      .toReversed(),
    PageID
  ).map(review => {
    const { GoodsCommentID, GoodsScore, IsAnonymous, CommentContent } = comment(world, review)
    return {
      GoodsCommentID,
      GoodsScore,
      IsAnonymous,
      CommentContent,
      GoodsID: reviewedGoods(review).goods.GoodsID,
      ...orderedGoods(reviewedGoods(review))
    }
  })
}))
answer(
  submitComment,
  (
    {
      OrderGoodsID,
      CoreOrderID,
      CommentContent,
      CommentImage,
      IsAnonymous,
      GoodsScore,
      VedioList,
      PackageScore,
      SpeedScore,
      CourierScore
    },
    { world, member }
  ) => {
    const order = ownOrder(world, member.MemberID, CoreOrderID)
    const line = order.lines.find(each => each.OrderGoodsID === Number(OrderGoodsID))
    // All refusals come before the first change, so a rejected review leaves the order line open.
    // The conditions repeat those of the waiting list on gifts and status.
    if (!line || line.isGift || statusOf(order) !== 5) throw refuse('该商品不能评价')
    if (line.isCommented) throw refuse('该商品已评价')
    // Takes the line off the waiting list and makes a second submission for it fail.
    line.isCommented = true
    // Appending keeps existing numbers valid: after the eight initial reviews, the first new one
    // is number 9. Without an uploaded video, VedioList[0] is undefined and comment adds no video
    // entry.
    reviews(world).push({
      goods: '',
      GoodsID: line.GoodsID,
      CoreOrderID: order.CoreOrderID,
      by: member.MemberID,
      days: 0,
      stars: Number(GoodsScore),
      text: CommentContent,
      pictures: CommentImage,
      video: VedioList[0],
      anonymous: Number(IsAnonymous) === 1,
      scores: { PackageScore, SpeedScore, CourierScore }
    })
  }
)
