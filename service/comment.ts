/*
 * Serves the reviews of goods from a fixed list: their number, the list for one item and the
 * detail of one review. `needGoods` leads from a GoodsID to the product, `reviewsOf` picks the
 * reviews whose name prefix fits it, and `comment` turns each into the form of the answer. The
 * detail goes the other way, from the review's id to the goods it names.
 */
import { getCommentCount, getCommentDetail, getCommentList, type GoodsComment } from '../src/api/comment'
import { money, partsOf, type Product } from './content/goods'
import { members } from './content/members'
import { goodsNamed } from './content/promotions'
import { needGoods } from './goods'
import { answer, refuse } from './host/answer'

/** What members wrote of the shop's goods; `goods` is the beginning of a name. */
interface Review { goods: string; by: number; days: number; stars: number; text: string; pictures?: string[]; film?: string; reply?: string; anonymous?: boolean }
/**
 * The position here gives the GoodsCommentID, so a new review belongs at the end; one put in
 * between would shift the ids after it.
 */
const reviews: Review[] = [
  {
    goods: '大量元素水溶肥 平衡型', by: 1002, days: 4, stars: 5, text: '用在草莓上，兑水一搅就化开，滴灌带没堵过。\n冲了两次，叶子明显厚了，新叶也绿。一亩地一次用5公斤，比原来的便宜。',
    pictures: ['photo/strawberry-1-720x720.jpg', 'photo/strawberry-2-720x720.jpg', 'photo/greenhouse-1-720x720.jpg'], film: 'video/field-1.webm',
    reply: '感谢您的认可！草莓膨果期可换高钾型，七到十天冲一次。'
  },
  { goods: '大量元素水溶肥 平衡型', by: 1203, days: 9, stars: 4, text: '肥是好肥，就是送到村口没有送到家，自己拉回来的。', reply: '已经和当地网点沟通，下次可以在备注里写上门牌号。' },
  { goods: '大量元素水溶肥 平衡型', by: 1207, days: 15, stars: 5, text: '第三次买了，番茄、黄瓜都用它。', anonymous: true },
  { goods: '硫酸钾型复合肥', by: 1205, days: 6, stars: 5, text: '三家人一起拼的，便宜不少，颗粒匀，撒着省劲。', pictures: ['photo/wheat-1-720x720.jpg'] },
  { goods: '0.01%芸苔素', by: 1201, days: 12, stars: 4, text: '打了除草剂药害，喷两遍缓过来了。' },
  { goods: 'SK5修枝剪', by: 1208, days: 20, stars: 3, text: '剪细枝没问题，粗枝要两下。', pictures: ['photo/apple-1-720x720.jpg'] },
  { goods: '番茄套餐', by: 1204, days: 8, stars: 5, text: '不用自己琢磨打什么药了，按说明一次一次来就行。' }
]

/**
 * Only the product's name is compared, so every GoodsID that leads to the same product gets the
 * same reviews.
 */
const reviewsOf = (product: Product) => reviews.filter(({ goods }) => product.name.startsWith(goods))

function comment(review: Review): GoodsComment {
  const { Nickname, ImagePath } = members.find(({ MemberID }) => MemberID === review.by)!
  // Pictures come first with type '1', then the film with '2'. The first review has 3 pictures and
  // a film, so 4 entries and IsImage 1.
  const CommentImage = [...(review.pictures ?? []).map(path => ({ ImageTypeID: '1', ImagePath: path })), ...(review.film ? [{ ImageTypeID: '2', ImagePath: review.film }] : [])]
  // toISOString counts in UTC, so the date is the UTC day `days` times 24 hours ago.
  return {
    GoodsCommentID: reviews.indexOf(review) + 1, Nickname, ImagePath, IsAnonymous: review.anonymous ? 1 : 0, GoodsScore: review.stars, CommentContent: review.text,
    CommentDate: new Date(Date.now() - review.days * 86400000).toISOString().slice(0, 10), IsImage: CommentImage.length ? 1 : 0, CommentImage, ReplyContent: review.reply ?? ''
  }
}

answer(getCommentCount, ({ GoodsID }) => ({ AllCount: reviewsOf(needGoods(GoodsID).product).length }))
answer(getCommentList, ({ GoodsID }) => ({ GoodsCommentList: reviewsOf(needGoods(GoodsID).product).map(comment) }))
answer(getCommentDetail, ({ GoodsCommentID }) => {
  // Ids start at 1, so 0, a number past the end or text that is no number finds nothing and is
  // refused.
  const review = reviews[Number(GoodsCommentID) - 1]
  if (!review) throw refuse('评价不存在', 'Comment_Is_Null')
  const { product, goods } = goodsNamed(review.goods)
  return {
    GoodsCommentDetail: {
      ...comment(review), GoodsImagePath: goods.ThumbImagePath, GoodsAliasName: product.name, GoodsAttribute: JSON.stringify(goods.values.map(AttributeValue => ({ AttributeValue }))),
      SubGoodsList: partsOf(product).map(part => ({ GoodsID: part.goods.GoodsID, GoodsAliasName: part.product.name, ThumbImagePath: part.goods.ThumbImagePath, Price: money(part.goods.price), GoodsCombineCount: 1 }))
    }
  }
})
