import { getBrowseHistory, getFavourites, type SavedGoodsEntry } from '../../src/api/goods/favourite'
import { findGoods, money, subGoodsOf, products } from '../content/goods'
import { answer, page } from '../host/answer'
import { perWorld, type World } from '../host/world'

const goods = (...names: string[]) =>
  names.map(begin => products.find(({ name }) => name.startsWith(begin))!.goods[0]!.GoodsID)
/** The items among the members' favourites, and those that they have viewed, newest first. */
const savedIds = perWorld(() => ({
  favourites: { 1001: goods('大量元素水溶肥', 'SK5修枝剪', '番茄套餐', '黄色诱虫板') } as Record<
    number,
    number[] | undefined
  >,
  history: { 1001: goods('磷酸二氢钾', '硬粉番茄种子', '1.8%阿维菌素', '贴片式滴灌带', '黑地膜', '园艺锹') } as Record<
    number,
    number[] | undefined
  >
}))

export const favouritesOf = (world: World, MemberID: number): number[] => (savedIds(world).favourites[MemberID] ??= [])
const historyOf = (world: World, MemberID: number): number[] => (savedIds(world).history[MemberID] ??= [])

/** Adds an item to the member's recently viewed items. */
export function rememberGoods(world: World, MemberID: number, GoodsID: number): void {
  savedIds(world).history[MemberID] = [GoodsID, ...historyOf(world, MemberID).filter(each => each !== GoodsID)]
}

export function savedGoods(saved: number[], TradeTypeID = ''): SavedGoodsEntry[] {
  return saved.flatMap(GoodsID => {
    const found = findGoods(GoodsID)
    // Items that cost points are in a separate list.
    if (!found || Boolean(found.product.points) !== (String(TradeTypeID) === '2')) return []
    const {
      product,
      goods: { values, price, ThumbImagePath }
    } = found
    return [
      {
        GoodsID,
        StatusID: 1,
        ThumbImagePath,
        GoodsAliasName: product.name,
        GoodsAttributeList: values.map(AttributeValue => ({ AttributeValue })),
        Price: money(price),
        ScorePrice: String(product.points ?? ''),
        SubGoodsList: subGoodsOf(product)
      }
    ]
  })
}

answer(getFavourites, ({ PageID, TradeTypeID }, { world, member }) => {
  const all = savedGoods(favouritesOf(world, member.MemberID), TradeTypeID)
  return { FavoriteList: page(all, PageID), FavoriteCount: all.length }
})
answer(getBrowseHistory, ({ PageID, TradeTypeID }, { world, member }) => {
  const all = savedGoods(historyOf(world, member.MemberID), TradeTypeID)
  return { HistoryList: page(all, PageID), HistoryCount: all.length }
})
