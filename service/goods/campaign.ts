/*
 * Builds the page of a promotion and stores which gifts or extra purchases a member picks. The
 * promotion's fixed rules are combined with the progress that priceCart computes from the cart,
 * which yields the tier reached, the amount still lacking and the hints and buttons to show.
 * chooseSlaveGoods prices the cart again before it accepts a choice, and chosenSlaves brings that
 * choice back when the page is next requested. In this code a "master" is a product to buy and a
 * "slave" is one offered as a gift or at an extra price.
 */
import {
  chooseSlaveGoods,
  getCampaignDetail,
  getSlaveGoods,
  type PromotionRow,
  type SlaveGoods
} from '../../src/api/goods/promotion'
import { cartOf, orderedEntries } from '../orders/cart'
import { findGoods, money, yuan, type Goods, type Product } from '../content/goods'
import { goodsNamed, promotions, promotionTypes, type Promotion } from '../content/promotions'
import { goodsListEntry, needGoods } from './goods'
import { answer, refuse } from '../host/answer'
import type { World } from '../host/world'
import { chooseSlaves, chosenSlaves, stockLeft, priceCart, type Progress } from '../orders/pricing'

/**
 * Names the two properties under which each type carries its rule and goods numbers. Types that
 * are absent here get neither number from slaveOf and an empty SlavePriceGroup.
 */
const keys: Partial<Record<Promotion['type'], [rule: keyof SlaveGoods, goods: keyof SlaveGoods]>> = {
  fullGift: ['FullGiftRuleID', 'FullGiftSlaveGoodsID'],
  extraBuy: ['ExtraBuyRuleID', 'ExtraBuySlaveGoodsID'],
  extraGift: ['ExtraGiftRuleID', 'ExtraGiftSlaveGoodsID']
}
const promotionOf = (PromotionID: number | string) => {
  const found = promotions.find(promotion => promotion.PromotionID === Number(PromotionID))
  if (!found) throw refuse('活动已结束')
  return found
}

const goodsRow = (product: Product, goods: Goods): PromotionRow => goodsListEntry(product, goods)
/**
 * Shows a product through its first variant, then replaces the name and adds the price range over
 * all variants. The product needs at least one variant; with none, the first lookup fails.
 */
function productRow(product: Product): PromotionRow {
  const prices = product.goods.map(({ price }) => price)
  return {
    ...goodsRow(product, product.goods[0]!),
    ProductName: product.name,
    OfficePriceSection: { MinPrice: money(Math.min(...prices)), MaxPrice: money(Math.max(...prices)) }
  }
}

function slaveOf(
  world: World,
  { product, goods }: { product: Product; goods: Goods },
  { PromotionID, type }: Promotion,
  tier: number,
  count: number,
  price?: number
): SlaveGoods {
  const left = stockLeft(world, goods, {})
  // Destructuring an empty array for types without keys leaves both names undefined, and the
  // spread below then adds nothing.
  const [rule, own] = keys[type] ?? []
  // The rule number appends the tier as one digit, so it stays unique for up to ten tiers:
  // promotion 12, tier 1 gives 121. The goods number appends the last five digits of GoodsID, so
  // 2000345 gives 1200345. A price of 0 is still sent, because only undefined omits it.
  return {
    GoodsID: goods.GoodsID,
    ProductID: product.ProductID,
    GiftCount: count,
    GoodsCount: count,
    LeftGoodsCount: left,
    IsEnough: Number(left >= count),
    ...(price === undefined ? {} : { ExtraBuyPrice: money(price) }),
    ...(rule && own ? { [rule]: PromotionID * 10 + tier, [own]: PromotionID * 100000 + (goods.GoodsID % 100000) } : {})
  }
}

answer(getCampaignDetail, ({ PromotionID, CountyID, CartGoodsIDList = [] }, { world, visitor }) => {
  const promotion = promotionOf(PromotionID)
  const { type, name, rules, tiers = [], byProduct, goods: bought } = promotion
  // A guest has no cart entries. A visitor's page is based on the cart entries named in the
  // request or, if none are named, on the whole cart.
  const entries = !visitor
    ? []
    : CartGoodsIDList.length
      ? orderedEntries(world, visitor.MemberID, CartGoodsIDList)
      : cartOf(world, visitor.MemberID)
  // The fallback serves guests as well as visitors whose cart shows no progress for this
  // promotion. It has no tier, and `lacks` names the full amount of the first tier, or is
  // undefined if there are no tiers.
  const { amount, pieces, tier, lacks }: Progress = (visitor &&
    priceCart(world, visitor.MemberID, entries, { CountyID }).progress.get(promotion.PromotionID)) ?? {
    amount: 0,
    pieces: 0,
    lacks: tiers[0] && `还差${money(tiers[0].from)}元`
  }
  const chosen = chosenSlaves(world, visitor?.MemberID, promotion.PromotionID)

  // Brings both sources into one shape, a list of goods per tier. A freeGift promotion has a
  // single list taken from its first rule, with 12 pieces of each; a tier without slaves becomes
  // an empty list.
  const giftTiers =
    type === 'freeGift'
      ? [(rules[0]!.goods ?? []).map((each): [string, number] => [each, 12])]
      : tiers.map(({ slaves = [] }) => slaves)
  // In a tiered promotion, a chosen product is ticked only under the tier now reached, even if
  // another tier offers it as well.
  const slaveLists = giftTiers.map((slaves, place) =>
    slaves.map(([begin, count, price]) => ({
      ...slaveOf(world, goodsNamed(begin), promotion, place, count, price),
      IsChecked: Number(tiers[place] === tier && chosen.has(goodsNamed(begin).goods.GoodsID))
    }))
  )
  // Before any tier is reached, indexOf gives -1, which is raised to 0 so that the page shows the
  // first tier's offers.
  const reached = Math.max(0, tiers.indexOf(tier!))
  const masters = bought.map(begin => goodsNamed(begin).product)
  const slaves = giftTiers.flat().map(([begin]) => goodsNamed(begin).product)
  const hasSlaves = giftTiers.some(({ length }) => length)
  const SelectTypeID = type === 'fullGift' ? 2 : 1
  // Masters and slaves are joined through a Set of product objects, so the same object in both
  // groups is listed once. For fullGift the MasterList has a row for each variant; for other types
  // it has just the first variant of each product.
  return {
    PromotionDetail: {
      PromotionID: promotion.PromotionID,
      PromotionTypeID: promotionTypes[type],
      SlaveSelectTypeID: byProduct ? 1 : 2,
      MasterSelectTypeID: SelectTypeID
    },
    BasicInfo: {
      SlaveTopTitle: type === 'extraBuy' ? '选择换购商品' : type === 'freeGift' ? '赠品' : '选择赠品',
      SlaveCanSelectiveCount: tier?.choose ?? (tier ? 1 : 0),
      SlaveCanSelectiveSkuCount: tier?.choose ?? 1,
      CalculateTypeID: byProduct || tiers[0]?.inPieces ? 2 : 1,
      SlaveBottomBuyHint: tier || type === 'freeGift' ? [] : [rules[0]!.text, lacks ?? ''],
      SlaveIsShowBottom: 1,
      SlaveBottomRightButtonText: type === 'freeGift' ? '知道了' : tier ? '确定' : '去凑单',
      SlaveIsCanVisit: 1,
      MasterTopTitle: `${name}凑单`,
      MasterIsShowBottom: 1,
      IsOutLimit: 0,
      MasterBottomSubTotalPrice: yuan(amount),
      MasterBottomSubTotalCount: pieces,
      MasterBottomBuyHint: lacks ?? '已满足优惠条件',
      MasterBottomLeftButtonText: hasSlaves ? (type === 'extraBuy' ? '看换购' : '看赠品') : '',
      MasterBottomRightButtonText: '去购物车'
    },
    GoodsList: [...new Set([...masters, ...slaves])].flatMap(product =>
      product.goods.map(each => goodsRow(product, each))
    ),
    ProductList: [...new Set([...masters, ...slaves])].map(productRow),
    MasterList: masters.flatMap(product =>
      (SelectTypeID === 1 ? product.goods.slice(0, 1) : product.goods).map(({ GoodsID }) => ({
        GoodsID,
        ProductID: product.ProductID
      }))
    ),
    SlaveList: slaveLists[reached] ?? [],
    SlavePriceGroup: keys[type]
      ? slaveLists.map((SlaveList, place) => ({
          PriceTitle: `满${tiers[place]!.from}元`,
          [keys[type]![0]]: promotion.PromotionID * 10 + place,
          SlaveList
        }))
      : [],
    SelectedSaveList:
      byProduct && tier
        ? [...chosen].map(([GoodsID, count]) => {
            // Chosen goods must still exist in the catalogue, since the result is used without a
            // check.
            const found = findGoods(GoodsID)!
            // The count comes from the member's choice, not from the tier, so IsEnough compares
            // the stock with what was picked. No price is passed, so ExtraBuyPrice is absent.
            return {
              ...slaveOf(world, found, promotion, reached, count),
              IsChecked: 1,
              GoodsDetail: goodsRow(found.product, found.goods)
            }
          })
        : [],
    CartGoodsIDList: entries.map(({ CartGoodsID }) => CartGoodsID),
    RuleBriefList: rules.map(({ text }) => text)
  }
})

answer(
  chooseSlaveGoods,
  ({ PromotionID, GoodsIDList, SlaveGoodsCountList, CartGoodsIDList }, { world, member: { MemberID } }) => {
    const entries = CartGoodsIDList.length ? orderedEntries(world, MemberID, CartGoodsIDList) : cartOf(world, MemberID)
    // The tier is computed from the present cart, so a choice is refused if the cart no longer
    // reaches one.
    const { tier } = priceCart(world, MemberID, entries, {}).progress.get(Number(PromotionID)) ?? {}
    if (!tier) throw refuse('未满足活动条件')
    // Offers are stored as beginnings of product names, so each id is resolved and its name
    // compared. An unknown id matches nothing and is refused. An empty list passes and hands
    // chooseSlaves an empty choice.
    const offered = GoodsIDList.every(GoodsID =>
      tier.slaves?.some(([begin]) => findGoods(GoodsID)?.product.name.startsWith(begin))
    )
    if (!offered || GoodsIDList.length > (tier.choose ?? 1)) throw refuse('所选赠品不在活动范围内')
    // Goods and counts are paired by position. A missing, zero or non-numeric count becomes 1.
    chooseSlaves(
      world,
      MemberID,
      Number(PromotionID),
      GoodsIDList.map((GoodsID, place) => [Number(GoodsID), Number(SlaveGoodsCountList[place]) || 1])
    )
  }
)

// Describes one product as if offered in the first tier with a count of 1, so IsEnough means that
// at least one piece is left.
answer(getSlaveGoods, ({ PromotionID, GoodsID }, { world }) => {
  const found = needGoods(GoodsID)
  return {
    GoodsDetail: goodsRow(found.product, found.goods),
    SlaveGoodsDetail: slaveOf(world, found, promotionOf(PromotionID), 0, 1)
  }
})
