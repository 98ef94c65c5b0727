import {
  groupKinds,
  type CartGoods,
  type CartGroup,
  type CartLine,
  type CartLists,
  type CartRegion,
  type CartSlaveGoods,
  type GroupKind
} from '../../src/api/orders/cart'
import { cents } from '../../src/utils/money'
import {
  findGoods,
  flashPrice,
  money,
  openSaleTime,
  subGoodsOf,
  stockIn,
  yuan,
  type Goods,
  type Product
} from '../content/goods'
import {
  drawLots,
  flashSales,
  freeGifts,
  goodsNamed,
  groupRuleOf,
  isFor,
  offerFor,
  packages,
  promotions,
  promotionTypes,
  type Promotion,
  type Tier
} from '../content/promotions'
import { isReached, provinceOf } from '../content/regions'
import { goodsListEntry } from '../goods/goods'
import { perWorld, type World } from '../host/world'
import { soldOf, type BookedLine } from './order-book'

/** An item or a package that a member has put into the cart or, with `BuyNow`, orders at once. */
export interface CartEntry extends CartRegion {
  CartGoodsID: number
  MemberID: number
  GoodsID: number
  GoodsCount: number
  PackageID?: number
  PromotionID?: number
  BuyNow: boolean
  IsChecked: 0 | 1
}

/** The gifts and cheaper items that members have chosen, with their counts, by member and promotion. */
const choices = perWorld(() => new Map<string, Map<number, number>>())
export const chosenSlaves = (world: World, MemberID: number | undefined, PromotionID: number) =>
  choices(world).get(`${MemberID} ${PromotionID}`) ?? new Map<number, number>()
export const chooseSlaves = (
  world: World,
  MemberID: number,
  PromotionID: number,
  chosen: [GoodsID: number, count: number][]
) => choices(world).set(`${MemberID} ${PromotionID}`, new Map(chosen))

/** How many pieces can still be delivered to a region. */
export const stockLeft = (world: World, goods: Goods, region: CartRegion) =>
  Math.max(0, stockIn(goods, provinceOf(region)) - soldOf(world, goods.GoodsID))

const isForSale = (product: Product, goods: Goods) =>
  !product.isOffSale && !product.points && goods.price > 0 && !openSaleTime(product)

/** How far a cart meets the terms of a promotion. `amount` (in cents) and `pieces` count the promotion's items. */
export interface Progress {
  amount: number
  pieces: number
  tier?: Tier
  next?: Tier
  lacks?: string
}

interface Priced {
  progress: Map<number, Progress>
  lists: CartLists
  /** in cents: the price of the ticked items, the discount by promotions, and the delivery */
  goods: number
  promotion: number
  delivery: number
  /** number of ticked entries */
  count: number
  /** the lines of an order of the ticked items, with gifts */
  lines: OrderedGoods[]
  canDeliver: boolean
  needsIdentity: boolean
}
type OrderedGoods = [GoodsID: number, count: number, more: Partial<BookedLine>]

/** `isBought`: ticked, for sale, in stock and deliverable. `amount`: the total of such a line in cents, otherwise 0. */
type PricedLine = CartLine & { isBought: boolean; amount: number }

/** The item as the cart shows it; a gift costs nothing. */
function detailOf({ product, goods }: { product: Product; goods: Goods }, isGift = false): CartGoods {
  const { GoodsID, GoodsAliasName, ThumbImagePath, Price, MinimumCount, GoodsAttributeList } = goodsListEntry(
    product,
    goods
  )
  return {
    GoodsID,
    GoodsAliasName,
    ThumbImagePath,
    Price: isGift ? money(0) : Price,
    MinimumCount,
    GoodsAttributeList,
    GoodsStatusID: 1,
    SubGoodsList: subGoodsOf(product)
  }
}

/**
 * Prices a line and adds its gifts. `price` is the price in an offer; without an offer the usual final price is used.
 */
function priceLine(
  world: World,
  region: CartRegion,
  { CartGoodsID, GoodsID, GoodsCount, PackageID, IsChecked }: CartEntry,
  price?: number | string
): PricedLine {
  const { product, goods } = findGoods(GoodsID)!
  const left = stockLeft(world, goods, region)
  const reached = isReached(region)
  const isValid = isForSale(product, goods)
  const canBuy = isValid && reached && left >= GoodsCount
  const finalPrice = cents(price ?? goods.price * (product.share ?? 1))
  const freeGift = isValid ? offerFor(freeGifts, product) : undefined
  const isBought = Boolean(IsChecked && canBuy)
  return {
    CartGoodsID,
    GoodsID,
    PackageID,
    GoodsCount,
    IsChecked,
    CanCheck: Number(canBuy),
    CanDelivery: Number(reached),
    IsEnough: Number(left >= GoodsCount),
    IsNoStock: Number(!left),
    IsShelves: isValid ? 1 : 0,
    IsInvalid: isValid ? 0 : 1,
    IsShowLastPrice: Number(finalPrice !== cents(goods.price)),
    LastPrice: yuan(finalPrice),
    GoodsDetail: detailOf({ product, goods }),
    SingleDetail: freeGift && { RuleText: freeGift.text },
    FreeGiftGoodsList: freeGift
      ? [
          {
            GoodsID: goodsNamed(freeGift.gift).goods.GoodsID,
            GoodsCount: freeGift.count * GoodsCount,
            IsEnough: 1,
            GoodsDetail: detailOf(goodsNamed(freeGift.gift), true)
          }
        ]
      : [],
    isBought,
    amount: isBought ? finalPrice * GoodsCount : 0
  }
}

/** The items and gifts that a line adds to an order. For a part of a package, `times` is the package's count. */
const orderLinesOf = (
  { GoodsID, GoodsCount, FreeGiftGoodsList, isBought, amount }: PricedLine,
  times = 1
): OrderedGoods[] =>
  isBought
    ? [
        [GoodsID, GoodsCount * times, { finalPrice: amount / GoodsCount }],
        ...FreeGiftGoodsList!.map((gift): OrderedGoods => [gift.GoodsID, gift.GoodsCount * times, { isGift: true }])
      ]
    : []

function progressOf({ tiers = [] }: Promotion, lines: PricedLine[]): Progress {
  const bought = lines.filter(({ isBought }) => isBought)
  const amount = bought.reduce((sum, line) => sum + line.amount, 0)
  const pieces = bought.reduce((sum, line) => sum + line.GoodsCount, 0)
  const isMet = ({ from, inPieces }: Tier) => (inPieces ? pieces >= from : amount >= from * 100)
  const next = tiers.find(tier => !isMet(tier))
  return {
    amount,
    pieces,
    tier: tiers.findLast(isMet),
    next,
    lacks: next && (next.inPieces ? `再买${next.from - pieces}件` : `还差${money(next.from - amount / 100)}元`)
  }
}

/** Returns the discount by a promotion in cents. */
function reductionBy({ type }: Promotion, { amount, tier }: Progress): number {
  if (tier?.share) return Math.round(amount * (1 - tier.share))
  const times = type === 'deduction' && tier ? Math.floor(amount / (tier.from * 100)) : 1
  return cents(times * (tier?.off ?? 0))
}

/** The gifts or cheaper items of the tier that has been reached. Those of an "extraGift" are shown even before that. */
function slavesOf(
  world: World,
  MemberID: number,
  region: CartRegion,
  { PromotionID, type, byProduct, tiers }: Promotion,
  tier: Tier | undefined
): CartSlaveGoods[] {
  const offered = (tier ?? (type === 'extraGift' ? tiers?.[0] : undefined))?.slaves ?? []
  const wanted = chosenSlaves(world, MemberID, PromotionID)
  // With `byProduct`, show the items that the member has chosen instead of the products on offer.
  const varieties =
    byProduct && tier
      ? [...wanted]
          .map(([GoodsID, count]) => ({ ...findGoods(GoodsID)!, count, price: undefined }))
          .filter(({ product }) => offered.some(([name]) => product.name.startsWith(name)))
      : []
  const slaves = varieties.length
    ? varieties
    : offered.map(([name, count, price]) => ({ ...goodsNamed(name), count, price }))
  return slaves.map(({ product, goods, count, price }, place) => {
    const left = stockLeft(world, goods, region)
    // The first gift of an "extraGift" is chosen automatically until the member chooses.
    const isWanted = wanted.has(goods.GoodsID) || (type === 'extraGift' && !wanted.size && !place)
    return {
      GoodsID: goods.GoodsID,
      IsChecked: tier && left >= count && isWanted ? 1 : 0,
      GiftCount: count,
      GoodsCount: count,
      CanDelivery: Number(isReached(region)),
      IsEnough: Number(left >= count),
      IsNoStock: Number(!left),
      IsShelves: 1,
      ...(price === undefined ? {} : { ExtraBuyCount: tier?.choose, ExtraBuyPrice: money(price) }),
      GoodsDetail: detailOf({ product, goods }, price === undefined)
    }
  })
}

/** A promotion as a group of the cart, with its items and gifts. */
function groupOf(
  { PromotionID, type, tiers = [], rules }: Promotion,
  { tier, next, lacks }: Progress,
  lines: PricedLine[],
  slaves: CartSlaveGoods[]
): CartGroup {
  const { text } = rules[tiers.indexOf(next ?? tier!)]!
  const chosen = slaves.filter(({ IsChecked }) => IsChecked)
  const isExtraBuy = type === 'extraBuy'
  const isExtraGift = type === 'extraGift'
  const toMore = type === 'fullGift' ? 'buyFull' : isExtraBuy ? 'buyExtra' : 'stroll'
  const key = PromotionID * 10
  return {
    PromotionID,
    PromotionTypeID: promotionTypes[type],
    FullGiftGroupID: key,
    ExtraBuyRuleID: key,
    ExtraGiftGroupID: key,
    RuleMemo: lacks ? `${text}，${lacks}` : `已满足：${text}`,
    Objective: next ? toMore : isExtraBuy ? 'choose' : 'stroll',
    ObjectiveText: next ? '去凑单' : isExtraBuy ? '去换购' : '再逛逛',
    GoodsList: isExtraGift ? [] : lines,
    GoodsIDList: isExtraGift ? lines.map(({ GoodsID }) => GoodsID) : undefined,
    SlaveGoodsList: isExtraBuy ? chosen : slaves,
    SlaveGoodsName: isExtraBuy ? '已选换购商品' : '已选赠品',
    SlaveText: chosen.length ? '更换赠品' : '选择赠品',
    IsShowSlaveText: tier ? 1 : 0,
    NeedSelectGift: type === 'fullGift' && tier && !chosen.length ? 1 : 0
  }
}

/** The group of an item with a special price. Each such line has a group of its own. */
const groupOfLine = ({ PromotionID }: { PromotionID: number }, RuleMemo: string, line: PricedLine): CartGroup => ({
  PromotionID,
  PromotionTypeID: 0,
  RuleMemo,
  GoodsList: [line]
})

/** A package with its parts. Their GoodsCount is that of a single package. */
function packageOf(world: World, region: CartRegion, entry: CartEntry) {
  const { PackageID, parts, price } = packages.find(each => each.PackageID === entry.PackageID)!
  const GoodsList = parts.map(([name, GoodsCount], place) => {
    const { goods } = goodsNamed(name)
    const CartGoodsID = entry.CartGoodsID + place + 1
    return {
      ...priceLine(world, region, { ...entry, CartGoodsID, GoodsID: goods.GoodsID, GoodsCount }),
      IsEnough: Number(stockLeft(world, goods, region) >= GoodsCount * entry.GoodsCount)
    }
  })
  return {
    PackageID,
    CartGoodsID: entry.CartGoodsID,
    IsChecked: entry.IsChecked,
    CanCheck: Number(GoodsList.every(({ CanCheck, IsEnough }) => CanCheck && IsEnough)),
    CanDelivery: Number(isReached(region)),
    PackageCount: entry.GoodsCount,
    TotalPackagePrice: money(price * entry.GoodsCount),
    Objective: '',
    ObjectiveText: '',
    GoodsList
  }
}

/** Groups and prices the entries of a cart. Only ticked entries are charged. With `isOrder` the others are left out. */
export function priceCart(
  world: World,
  MemberID: number,
  entries: CartEntry[],
  region: CartRegion,
  { isOrder = false, groupRule = 0 } = {}
): Priced {
  const lists: CartLists = {
    ...(Object.fromEntries(groupKinds.map(kind => [kind, [] as CartGroup[]])) as Record<GroupKind, CartGroup[]>),
    notPromotionList: [],
    packageList: [],
    invalidList: []
  }
  const progress = new Map<number, Progress>()
  const ordered: OrderedGoods[] = []
  let count = 0
  let promotion = 0

  const shown = isOrder ? entries.filter(({ IsChecked }) => IsChecked) : entries
  const group = groupRuleOf(groupRule)
  const inPromotion = new Map<Promotion, PricedLine[]>()
  for (const entry of shown.filter(({ PackageID }) => !PackageID)) {
    const { product, goods } = findGoods(entry.GoodsID)!
    const lots = drawLots.find(offer => offer.PromotionID === entry.PromotionID && isFor(offer, product))
    const flash = product.flash ? offerFor(flashSales, product) : undefined
    const share = (group ?? lots)?.share
    const line = priceLine(world, region, entry, share ? goods.price * share : flash && flashPrice(product, goods))
    ordered.push(...orderLinesOf(line))
    if (line.isBought) count++
    const offer = promotions.find(each => each.tiers && isFor(each, product))
    if (line.IsInvalid) lists.invalidList.push(line)
    else if (group) lists.notPromotionList.push(line)
    else if (lots) lists.drawLotsList.push(groupOfLine(lots, '中签价，限本次抽签购买', line))
    else if (flash) lists.flashList.push(groupOfLine(flash, `每单限购${flash.limit}件`, line))
    else {
      if (offer) inPromotion.set(offer, [...(inPromotion.get(offer) ?? []), line])
      if (!offer || offer.type === 'extraGift') lists.notPromotionList.push(line)
    }
  }

  for (const [offer, lines] of inPromotion) {
    const state = progressOf(offer, lines)
    const slaves = slavesOf(world, MemberID, region, offer, state.tier)
    progress.set(offer.PromotionID, state)
    promotion += reductionBy(offer, state)
    lists[`${offer.type}List` as GroupKind].push(groupOf(offer, state, lines, slaves))
    for (const { GoodsID, GoodsCount, ExtraBuyPrice } of slaves.filter(({ IsChecked }) => IsChecked))
      ordered.push([GoodsID, GoodsCount!, ExtraBuyPrice ? { finalPrice: cents(ExtraBuyPrice) } : { isGift: true }])
  }
  lists.fullGiftNeedSelectGift = Number(lists.fullGiftList.some(({ NeedSelectGift }) => NeedSelectGift))

  for (const entry of shown.filter(({ PackageID }) => PackageID)) {
    const bundle = packageOf(world, region, entry)
    lists.packageList.push(bundle)
    if (!bundle.CanCheck || !entry.IsChecked) continue
    ordered.push(...bundle.GoodsList.flatMap(part => orderLinesOf(part, entry.GoodsCount)))
    count++
    promotion +=
      bundle.GoodsList.reduce((sum, { amount }) => sum + amount, 0) * entry.GoodsCount - cents(bundle.TotalPackagePrice)
  }

  const goods = ordered.reduce((sum, [, pieces, { finalPrice = 0 }]) => sum + pieces * finalPrice, 0)
  const products = ordered.map(([GoodsID]) => findGoods(GoodsID)!.product)
  const isHeavy = products.some(({ kind }) => ['fertiliser', 'film'].includes(kind))
  return {
    progress,
    lists,
    goods,
    promotion,
    delivery: isHeavy && goods - promotion < 9900 ? 1200 : 0,
    count,
    lines: ordered,
    canDeliver: isReached(region),
    needsIdentity: products.some(({ ShowCategoryID }) => ShowCategoryID === '1102')
  }
}
