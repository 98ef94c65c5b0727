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

/** What a member has put into his cart, or buys at once: goods, or a whole package. */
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

/** The gifts and cheaper goods that a member has chosen, and how many of each, by promotion. */
const choices = perWorld(() => new Map<string, Map<number, number>>())
export const chosenSlaves = (world: World, MemberID: number | undefined, PromotionID: number) =>
  choices(world).get(`${MemberID} ${PromotionID}`) ?? new Map<number, number>()
export const chooseSlaves = (
  world: World,
  MemberID: number,
  PromotionID: number,
  chosen: [GoodsID: number, count: number][]
) => choices(world).set(`${MemberID} ${PromotionID}`, new Map(chosen))

/** What can still be bought there. */
export const leftIn = (world: World, goods: Goods, region: CartRegion) =>
  Math.max(0, stockIn(goods, provinceOf(region)) - soldOf(world, goods.GoodsID))

const isForSale = (product: Product, goods: Goods) =>
  !product.isOffSale && !product.points && goods.price > 0 && !openSaleTime(product)

/** How far a cart has come with a promotion: what it holds of its goods, in cents and pieces. */
export interface Standing {
  amount: number
  pieces: number
  tier?: Tier
  next?: Tier
  lacks?: string
}

interface Priced {
  standings: Map<number, Standing>
  lists: CartLists
  /** in cents: what is ticked, what promotions take off, and the parcel */
  goods: number
  promotion: number
  delivery: number
  /** ticked goods */
  count: number
  /** what an order of the ticked goods consists of */
  lines: [GoodsID: number, count: number, more: Partial<BookedLine>][]
  canDeliver: boolean
  needsIdentity: boolean
}

/** Groups and prices what is in a cart. Only what is ticked counts; with `isOrder` nothing else is shown. */
export function priceCart(
  world: World,
  MemberID: number,
  entries: CartEntry[],
  region: CartRegion,
  { isOrder = false, groupRule = 0 } = {}
): Priced {
  const lists = {
    ...(Object.fromEntries(groupKinds.map(kind => [kind, [] as CartGroup[]])) as Record<GroupKind, CartGroup[]>),
    notPromotionList: [],
    packageList: [],
    invalidList: [],
    fullGiftNeedSelectGift: 0
  } as CartLists
  const priced: Priced = {
    standings: new Map(),
    lists,
    goods: 0,
    promotion: 0,
    delivery: 0,
    count: 0,
    lines: [],
    canDeliver: true,
    needsIdentity: false
  }
  const reached = isReached(region)

  function detail(product: Product, goods: Goods): CartGoods {
    const { GoodsID, GoodsAliasName, ThumbImagePath, Price, MinimumCount, GoodsAttributeList } = goodsListEntry(
      product,
      goods
    )
    return {
      GoodsID,
      GoodsAliasName,
      ThumbImagePath,
      Price,
      MinimumCount,
      GoodsAttributeList,
      GoodsStatusID: 1,
      SubGoodsList: subGoodsOf(product)
    }
  }

  function buy(
    product: Product,
    goods: Goods,
    count: number,
    finalPrice: number,
    more: Partial<BookedLine> = {}
  ): void {
    priced.lines.push([goods.GoodsID, count, { salePrice: cents(goods.price), finalPrice, ...more }])
    priced.goods += count * finalPrice
    if (product.ShowCategoryID === '1102') priced.needsIdentity = true
    if (['fertiliser', 'film'].includes(product.kind)) priced.delivery = 1200
  }

  /** One line with its own gifts. It may be bought when it is ticked and there. */
  function line(
    { CartGoodsID, GoodsID, GoodsCount, PackageID, IsChecked }: CartEntry,
    price?: number
  ): CartLine & { isBought: boolean; amount: number } {
    const { product, goods } = findGoods(GoodsID)!
    const left = leftIn(world, goods, region)
    const isValid = isForSale(product, goods)
    const canBuy = isValid && reached && left >= GoodsCount
    const finalPrice = price ?? cents(goods.price * (product.off ?? 1))
    const gift = isValid ? offerFor(freeGifts, product) : undefined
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
      GoodsDetail: detail(product, goods),
      SingleDetail: gift && { RuleText: gift.text },
      FreeGiftGoodsList: gift
        ? [
            {
              GoodsID: goodsNamed(gift.given).goods.GoodsID,
              GoodsCount: gift.count,
              IsEnough: 1,
              GoodsDetail: detail(goodsNamed(gift.given).product, goodsNamed(gift.given).goods)
            }
          ]
        : [],
      isBought,
      amount: isBought ? finalPrice * GoodsCount : 0
    }
  }

  function take(bought: ReturnType<typeof line>): void {
    const { product, goods } = findGoods(bought.GoodsID)!
    if (!bought.isBought) return
    priced.count++
    buy(product, goods, bought.GoodsCount, bought.amount / bought.GoodsCount)
    for (const gift of bought.FreeGiftGoodsList!) priced.lines.push([gift.GoodsID, gift.GoodsCount, { isGift: true }])
  }

  /** What a promotion gives, or sells cheaper, from the tier reached. */
  function slaves(promotion: Promotion, tier: Tier | undefined): CartSlaveGoods[] {
    const wanted = chosenSlaves(world, MemberID, promotion.PromotionID)
    const offered = (tier ?? promotion.tiers!.at(0)!).slaves ?? []
    // Where products are offered, the varieties that were chosen stand for them.
    const varieties =
      promotion.byProduct && tier
        ? [...wanted]
            .map(([GoodsID, count]) => ({ ...findGoods(GoodsID)!, count, price: undefined }))
            .filter(({ product }) => offered.some(([name]) => product.name.startsWith(name)))
        : []
    return (
      varieties.length ? varieties : offered.map(([name, count, price]) => ({ ...goodsNamed(name), count, price }))
    ).map(({ product, goods, count, price }, place) => {
      const left = leftIn(world, goods, region)
      // What comes with certain goods needs no choice while there is only one thing to choose.
      const isChecked =
        tier &&
        left >= count &&
        (wanted.has(goods.GoodsID) || (promotion.type === 'extraGift' && !wanted.size && !place))
      if (isChecked) buy(product, goods, count, cents(price ?? 0), { isGift: price === undefined })
      return {
        GoodsID: goods.GoodsID,
        IsChecked: isChecked ? 1 : 0,
        GiftCount: count,
        GoodsCount: count,
        IsEnough: Number(left >= count),
        IsNoStock: Number(!left),
        IsShelves: 1,
        ...(price === undefined ? {} : { ExtraBuyCount: tier?.choose, ExtraBuyPrice: money(price) }),
        GoodsDetail: detail(product, goods)
      }
    })
  }

  function group(promotion: Promotion, lines: ReturnType<typeof line>[]): CartGroup {
    const amount = lines.reduce((sum, line) => sum + line.amount, 0)
    const pieces = lines.reduce((sum, line) => sum + (line.isBought ? line.GoodsCount : 0), 0)
    const tiers = promotion.tiers!
    const isMet = ({ from, inPieces }: Tier) => (inPieces ? pieces >= from : amount >= from * 100)
    const tier = tiers.findLast(isMet)
    const next = tiers.find(each => !isMet(each))
    if (tier?.off)
      priced.promotion += cents(
        promotion.type === 'deduction' ? Math.floor(amount / (tier.from * 100)) * tier.off : tier.off
      )
    if (tier?.share) priced.promotion += Math.round(amount * (1 - tier.share))
    const lacks = next && (next.inPieces ? `再买${next.from - pieces}件` : `还差${money(next.from - amount / 100)}元`)
    priced.standings.set(promotion.PromotionID, { amount, pieces, tier, next, lacks })
    const text = promotion.rules[tiers.indexOf(next ?? tier!)]!.text
    const SlaveGoodsList = tier?.slaves || promotion.type === 'extraGift' ? slaves(promotion, tier) : []
    const hasChosen = SlaveGoodsList.some(({ IsChecked }) => IsChecked)
    const NeedSelectGift = promotion.type === 'fullGift' && tier && !hasChosen ? 1 : 0
    if (NeedSelectGift) lists.fullGiftNeedSelectGift = 1
    const key = promotion.PromotionID * 10
    return {
      PromotionID: promotion.PromotionID,
      PromotionTypeID: promotionTypes[promotion.type],
      FullGiftGroupID: key,
      ExtraBuyRuleID: key,
      ExtraGiftGroupID: key,
      RuleMemo: lacks ? `${text}，${lacks}` : `已满足：${text}`,
      Objective: next
        ? ({ fullGift: 'buyFull', extraBuy: 'buyExtra' }[promotion.type as string] ?? 'stroll')
        : promotion.type === 'extraBuy'
          ? 'choose'
          : 'stroll',
      ObjectiveText: next ? '去凑单' : promotion.type === 'extraBuy' ? '去换购' : '再逛逛',
      GoodsList: promotion.type === 'extraGift' ? [] : lines,
      GoodsIDList: promotion.type === 'extraGift' ? lines.map(({ GoodsID }) => GoodsID) : undefined,
      // Of what is sold cheaper, the cart shows what was chosen.
      SlaveGoodsList:
        promotion.type === 'extraBuy' ? SlaveGoodsList.filter(({ IsChecked }) => IsChecked) : SlaveGoodsList,
      SlaveGoodsName: promotion.type === 'extraBuy' ? '已选换购商品' : '已选赠品',
      SlaveText: hasChosen ? '更换赠品' : '选择赠品',
      IsShowSlaveText: tier ? 1 : 0,
      NeedSelectGift
    }
  }

  const shown = isOrder ? entries.filter(({ IsChecked }) => IsChecked) : entries
  const grouped = new Map<Promotion, ReturnType<typeof line>[]>()
  for (const entry of shown.filter(({ PackageID }) => !PackageID)) {
    const { product, goods } = findGoods(entry.GoodsID)!
    const lots = drawLots.find(offer => offer.PromotionID === entry.PromotionID && isFor(offer, product))
    const flash = product.flash ? offerFor(flashSales, product) : undefined
    const rule = groupRuleOf(groupRule)
    const added = line(
      entry,
      rule
        ? cents(goods.price * rule.off)
        : lots
          ? cents(goods.price * lots.off)
          : flash
            ? cents(flashPrice(product, goods))
            : undefined
    )
    take(added)
    if (!reached) priced.canDeliver = false
    const special = (kind: 'drawLotsList' | 'flashList', { PromotionID }: { PromotionID: number }, RuleMemo: string) =>
      lists[kind].push({ PromotionID, PromotionTypeID: 0, RuleMemo, GoodsList: [added] })
    const promotion = promotions.find(offer => offer.tiers && isFor(offer, product))
    if (added.IsInvalid) lists.invalidList.push(added)
    else if (rule) lists.notPromotionList.push(added)
    else if (lots) special('drawLotsList', lots, '中签价，限本次抽签购买')
    else if (flash) special('flashList', flash, flash.limit)
    else if (promotion) {
      grouped.set(promotion, [...(grouped.get(promotion) ?? []), added])
      if (promotion.type === 'extraGift') lists.notPromotionList.push(added)
    } else lists.notPromotionList.push(added)
  }
  for (const [promotion, lines] of grouped) lists[`${promotion.type}List` as GroupKind].push(group(promotion, lines))

  for (const entry of shown.filter(({ PackageID }) => PackageID)) {
    const bundle = packages.find(({ PackageID }) => PackageID === entry.PackageID)!
    const parts = bundle.parts.map(([name, GoodsCount], place) => {
      const { goods } = goodsNamed(name)
      const part = line({ ...entry, CartGoodsID: entry.CartGoodsID + place + 1, GoodsID: goods.GoodsID, GoodsCount })
      return { ...part, IsEnough: Number(leftIn(world, goods, region) >= GoodsCount * entry.GoodsCount) }
    })
    const canBuy = parts.every(({ CanCheck, IsEnough }) => CanCheck && IsEnough)
    if (canBuy && entry.IsChecked) {
      const single = parts.reduce((sum, part) => sum + part.amount, 0)
      for (const part of parts)
        take({ ...part, GoodsCount: part.GoodsCount * entry.GoodsCount, amount: part.amount * entry.GoodsCount })
      priced.count -= parts.length - 1
      priced.promotion += (single - cents(bundle.price)) * entry.GoodsCount
    }
    if (!reached) priced.canDeliver = false
    lists.packageList.push({
      PackageID: bundle.PackageID,
      CartGoodsID: entry.CartGoodsID,
      IsChecked: entry.IsChecked,
      CanCheck: Number(canBuy),
      CanDelivery: Number(reached),
      PackageCount: entry.GoodsCount,
      TotalPackagePrice: money(bundle.price * entry.GoodsCount),
      Objective: '',
      ObjectiveText: '',
      GoodsList: parts
    })
  }
  if (priced.goods - priced.promotion >= 9900 || !priced.count) priced.delivery = 0
  return priced
}
