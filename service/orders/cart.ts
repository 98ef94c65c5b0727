import {
  addCartGoods,
  addCartGoodsBatch,
  checkCartGoods,
  decreaseCartGoods,
  deleteCartGoods,
  favoriteCartGoods,
  getCart,
  getCartGoodsCount,
  getCartGoodsList,
  increaseCartGoods,
  setCartGoodsCount,
  uncheckCartGoods,
  type CartLineRequest,
  type CartPair,
  type CartRegion,
  type CartSelection
} from '../../src/api/orders/cart'
import { findGoods, money, openSaleTime, yuan } from '../content/goods'
import { drawLots, flashSales, goodsNamed, offerFor, packages } from '../content/promotions'
import { goodsListEntry, addFavourite } from '../goods/goods'
import { answer, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { stockLeft, priceCart, type CartEntry } from './pricing'

/** The ids of cart entries are 10 apart: the parts of a package use those in between. */
const firstNumber = 1000
const idStep = 10

/** The farmer's cart, with an example of every case. */
const initialEntries: Partial<CartEntry>[] = [
  { GoodsID: 52801, GoodsCount: 2, IsChecked: 1 },
  { GoodsID: 51002, GoodsCount: 1, IsChecked: 1 },
  { GoodsID: 52401, GoodsCount: 2 },
  { GoodsID: 54601, GoodsCount: 1 },
  { GoodsID: 55501, GoodsCount: 1 },
  { GoodsID: 54001, GoodsCount: 1 },
  { GoodsID: 55201, GoodsCount: 1 },
  { GoodsID: 52601, GoodsCount: 2 },
  { GoodsID: 53601, GoodsCount: 1, PromotionID: 703 },
  { GoodsID: 53801, GoodsCount: 1, PackageID: 71, PromotionID: 305 },
  { GoodsID: 56101, GoodsCount: 1 }
]
/** The entries of all members, newest first. Those with `BuyNow` are not shown in the cart. */
const carts = perWorld<CartEntry[]>(() =>
  initialEntries.map((entry, place) => ({
    CartGoodsID: firstNumber + place * idStep,
    MemberID: 1001,
    GoodsID: 0,
    GoodsCount: 1,
    BuyNow: false,
    IsChecked: 0,
    ...entry
  }))
)

export const cartOf = (world: World, MemberID: number) =>
  carts(world).filter(entry => entry.MemberID === MemberID && !entry.BuyNow)
/** Returns the entries to order: those in the list or, if it is empty, those ticked in the cart. */
export function orderedEntries(world: World, MemberID: number, CartGoodsIDList: (string | number)[]): CartEntry[] {
  const ids = CartGoodsIDList.map(Number)
  const entries = ids.length
    ? carts(world)
        .filter(entry => entry.MemberID === MemberID && ids.includes(entry.CartGoodsID))
        .map(entry => ({ ...entry, IsChecked: 1 as const }))
    : cartOf(world, MemberID).filter(({ IsChecked }) => IsChecked)
  if (!entries.length) throw refuse('请选择要结算的商品', 'Cart_Is_Null')
  return entries
}
export function removeEntries(world: World, gone: (entry: CartEntry) => boolean): void {
  const all = carts(world)
  all.splice(0, all.length, ...all.filter(entry => !gone(entry)))
}

/** Refuses an item that is not on sale, and a count that cannot be ordered. */
function checkCount(
  world: World,
  GoodsID: number,
  count: number,
  region: CartRegion & Pick<CartEntry, 'PromotionID'>
): void {
  const found = findGoods(GoodsID)
  if (!found || found.product.isOffSale || found.product.points) throw refuse('商品不存在或已下架', 'Goods_Is_Null')
  const { min = 1, step = 1 } = found.product
  if (!found.goods.price || openSaleTime(found.product)) throw refuse('该商品尚未开售', 'Goods_Not_Open')
  if (!Number.isInteger(count) || count < min) throw refuse(`此商品最少购买${min}件`, 'Count_Below_Minimum')
  if ((count - min) % step) throw refuse(`此商品每次须增减${step}件`, 'Count_Off_Step')
  const { limit } =
    offerFor(flashSales, found.product) ?? drawLots.find(lots => lots.PromotionID === region.PromotionID) ?? {}
  if (limit && count > limit) throw refuse(`每单限购${limit}件`, 'Count_Above_Limit')
  if (count > stockLeft(world, found.goods, region)) throw refuse('库存不足', 'Stock_Not_Enough')
}

/** Adds an item to the cart. An existing entry gets a higher count, unless `isApart` asks for a new entry. */
function addLine(
  world: World,
  MemberID: number,
  GoodsID: number,
  count: number,
  region: CartRegion & Pick<CartEntry, 'PackageID' | 'PromotionID'>,
  BuyNow = false,
  isApart = BuyNow
): CartEntry {
  const line = isApart
    ? undefined
    : cartOf(world, MemberID).find(each => each.GoodsID === GoodsID && each.PackageID === region.PackageID)
  if (!region.PackageID) checkCount(world, GoodsID, count, region)
  if (line) {
    if (!region.PackageID) checkCount(world, GoodsID, line.GoodsCount + count, region)
    // An item that the member has just added is ticked.
    return Object.assign(line, region, { GoodsCount: line.GoodsCount + count, IsChecked: 1 })
  }
  const added: CartEntry = {
    ...region,
    CartGoodsID: Math.max(firstNumber, ...carts(world).map(each => each.CartGoodsID)) + idStep,
    MemberID,
    GoodsID,
    GoodsCount: count,
    BuyNow,
    IsChecked: 1
  }
  carts(world).unshift(added)
  return added
}

answer(
  addCartGoods,
  ({ GoodsID, Count, BuyNow, SourceName, PackageID, PromotionID, ProvinceID, CityID, CountyID }, { world, member }) => {
    const bundle = SourceName === 'Package' ? packages.find(each => each.PackageID === Number(PackageID)) : undefined
    if (SourceName === 'Package' && !bundle) throw refuse('套装已下架', 'Package_Is_Null')
    const offered = { PackageID: bundle?.PackageID, PromotionID: Number(PromotionID) || bundle?.PromotionID }
    const line = addLine(
      world,
      member.MemberID,
      Number(GoodsID),
      Number(Count),
      { ProvinceID, CityID, CountyID, ...offered },
      Number(BuyNow) === 1
    )
    return { CartGoodsIDList: [line.CartGoodsID], CartGoodsSkuCount: cartOf(world, member.MemberID).length }
  }
)

answer(addCartGoodsBatch, ({ CartGoods, CountyID }, { world, member }) => {
  const wanted = CartGoods.filter(({ GoodsCount }) => GoodsCount > 0)
  for (const { GoodsID, GoodsCount } of wanted) checkCount(world, GoodsID, GoodsCount, { CountyID })
  // Create new entries: the app may order them without the pieces of the same items that are already in the cart.
  const lines = wanted.map(({ GoodsID, GoodsCount }) =>
    addLine(world, member.MemberID, GoodsID, GoodsCount, { CountyID }, false, true)
  )
  return {
    CartGoodsIDList: lines.map(({ CartGoodsID }) => CartGoodsID),
    CartGoodsSkuCount: cartOf(world, member.MemberID).length
  }
})

answer(getCartGoodsCount, (_params, { world, visitor }) => {
  const lines = visitor ? cartOf(world, visitor.MemberID) : []
  return { GoodsSkuCount: lines.length, GoodsCount: lines.reduce((sum, { GoodsCount }) => sum + GoodsCount, 0) }
})

answer(getCartGoodsList, (_params, { world, member }) => ({
  GoodsList: cartOf(world, member.MemberID).flatMap(line => {
    const found = findGoods(line.GoodsID)
    if (!found) return []
    const { GoodsID, ThumbImagePath, GoodsAliasName, GoodsAttributeList, Price, MarketPrice, MinimumCount, StepCount } =
      goodsListEntry(found.product, found.goods)
    return [
      {
        CartGoodsID: line.CartGoodsID,
        GoodsCount: line.GoodsCount,
        GoodsStatusID: 1,
        StockCount: stockLeft(world, found.goods, line),
        GoodsID,
        ThumbImagePath,
        GoodsAliasName,
        GoodsAttributeList,
        Price,
        MarketPrice,
        MinimumCount,
        StepCount
      }
    ]
  })
}))

answer(getCart, ({ ProvinceID, CityID, CountyID }, { world, visitor }) => {
  const entries = visitor ? cartOf(world, visitor.MemberID) : []
  if (!visitor || !entries.length) return [] as never
  const { lists, goods, promotion, count } = priceCart(world, visitor.MemberID, entries, {
    ProvinceID,
    CityID,
    CountyID
  })
  return {
    ...lists,
    totalAmount: money((goods - promotion) / 100),
    promotionAmount: yuan(promotion),
    totalGoods: count
  }
})

/** Returns true if the list contains the id of the entry or of its package. */
const isNamed = (entry: CartEntry, ids: number[]) => ids.includes(entry.PackageID ?? entry.CartGoodsID)
const tick =
  (IsChecked: 0 | 1) =>
  (
    { PackageIDList, CartGoodsIDList }: Omit<CartSelection, 'SectionIDList'>,
    { world, member }: { world: World; member: { MemberID: number } }
  ) => {
    // When unticking, CartGoodsIDList names all entries to untick, and PackageIDList the packages that stay ticked.
    const ids = [...CartGoodsIDList, ...(IsChecked ? PackageIDList : [])].map(Number)
    for (const entry of cartOf(world, member.MemberID)) if (isNamed(entry, ids)) entry.IsChecked = IsChecked
  }
answer(checkCartGoods, tick(1))
answer(uncheckCartGoods, tick(0))

function changeCount(
  world: World,
  MemberID: number,
  { CartGoodsID, PackageID }: CartLineRequest,
  count: (entry: CartEntry, step: number) => number
): void {
  const entry = cartOf(world, MemberID).find(each =>
    PackageID ? each.PackageID === Number(PackageID) : each.CartGoodsID === Number(CartGoodsID)
  )
  if (!entry) throw refuse('购物车中没有该商品', 'CartGoods_Is_Null')
  const wanted = count(entry, entry.PackageID ? 1 : (findGoods(entry.GoodsID)?.product.step ?? 1))
  if (!entry.PackageID) checkCount(world, entry.GoodsID, wanted, entry)
  else if (!Number.isInteger(wanted) || wanted < 1) throw refuse('套装最少购买1套', 'Count_Below_Minimum')
  entry.GoodsCount = wanted
}
answer(increaseCartGoods, (line, { world, member }) =>
  changeCount(world, member.MemberID, line, ({ GoodsCount }, step) => GoodsCount + step)
)
answer(decreaseCartGoods, (line, { world, member }) =>
  changeCount(world, member.MemberID, line, ({ GoodsCount }, step) => GoodsCount - step)
)
answer(setCartGoodsCount, (line, { world, member }) =>
  changeCount(world, member.MemberID, line, () => Number(line.Count))
)

/** Returns true for the entries in a list of pairs. Any part of a package stands for the whole package. */
const isPaired = (MemberID: number, pairs: CartPair[]) => (entry: CartEntry) =>
  entry.MemberID === MemberID &&
  pairs.some(pair =>
    Number(pair.PackageID) ? entry.PackageID === Number(pair.PackageID) : entry.CartGoodsID === Number(pair.CartGoodsID)
  )
answer(deleteCartGoods, ({ CartGoodsList }, { world, member }) =>
  removeEntries(world, isPaired(member.MemberID, CartGoodsList))
)
answer(favoriteCartGoods, ({ CartGoodsList }, { world, member }) => {
  const moved = isPaired(member.MemberID, CartGoodsList)
  for (const entry of cartOf(world, member.MemberID).filter(moved)) {
    const parts = packages.find(({ PackageID }) => PackageID === entry.PackageID)?.parts
    for (const GoodsID of parts ? parts.map(([name]) => goodsNamed(name).goods.GoodsID) : [entry.GoodsID])
      addFavourite(world, member.MemberID, GoodsID)
  }
  removeEntries(world, moved)
})
