import {
  addMassOrder,
  checkMassCart,
  getMassCart,
  getMassGoods,
  getMassSettlement,
  setMassCart,
  uncheckMassCart,
  type BulkCartLine,
  type BulkLeaf,
  type PromotionMessage
} from '../../src/api/orders/mass'
import type { CartRegion } from '../../src/api/orders/cart'
import { cents } from '../../src/utils/money'
import { consigneeOf } from './address'
import { checkIdentity, checkSpending, deduct, paidAtOnce, wishOf } from './checkout'
import { findGoods, money, products, yuan, type Goods, type Product } from '../content/goods'
import { isReached } from '../content/regions'
import { answer, page, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { placeOrder, type BookedLine } from './order-book'
import { stockLeft } from './pricing'

/** The terms of a bulk promotion. `target` is how much of one item must be ordered to get the bulk price. */
interface Terms {
  counts: 'money' | 'pieces'
  target: number
  share: number
  min: number
  categories: [MassCategoryID: number, ShowCategoryID: string][]
}
const terms: Record<number, Terms> = {
  1401: {
    counts: 'money',
    target: 500,
    share: 0.8,
    min: 5,
    categories: [
      [1, '1102'],
      [2, '1103']
    ]
  },
  1402: {
    counts: 'pieces',
    target: 20,
    share: 0.85,
    min: 10,
    categories: [
      [3, '1101'],
      [4, '1103']
    ]
  }
}
const termsOf = (PromotionID: number | string) => {
  const found = terms[Number(PromotionID)]
  if (!found) throw refuse('促销活动已结束', 'Promotion_Is_Null')
  return found
}

/** Returns "满20件" or "按原价满500元": amounts of money are counted at the usual price. */
const amountText = ({ counts }: Terms, word: string, amount: number) =>
  counts === 'pieces' ? `${word}${amount}件` : `按原价${word}${money(amount).replace(/\.00$/, '')}元`
const ruleOf = (conditions: Terms) => ['至少有一种商品', amountText(conditions, '满', conditions.target), '，方可结算']

/** An entry of a bulk promotion. All packs of a seed form one entry; any other pack is an entry of its own. */
interface Offer {
  id: number
  product: Product
  goods: Goods[]
  MassCategoryID: number
}
function offersOf({ categories }: Terms): Offer[] {
  return categories.flatMap(([MassCategoryID, ShowCategoryID]) =>
    products
      .filter(
        product =>
          product.ShowCategoryID === ShowCategoryID &&
          !product.points &&
          !product.comesInSpring &&
          product.goods[0]!.price
      )
      .flatMap(product =>
        (product.kind === 'seed' && product.goods.length > 1
          ? [product.goods]
          : product.goods.map(goods => [goods])
        ).map(goods => ({ id: goods[0]!.GoodsID, product, goods, MassCategoryID }))
      )
  )
}

interface Held {
  count: number
  IsChecked: number
}
/** The bulk carts, whose keys consist of `MemberID` and `PromotionID`, with their entries by `GoodsID`. */
const carts = perWorld(
  () =>
    new Map<string, Map<number, Held>>([
      // The farmer's cart has enough of the first item, but not of the second.
      [
        '1001 1401',
        new Map([
          [52801, { count: 15, IsChecked: 1 }],
          [51002, { count: 5, IsChecked: 1 }]
        ])
      ]
    ])
)
function cartOf(world: World, MemberID: number | undefined, PromotionID: number | string): Map<number, Held> {
  const key = `${MemberID} ${PromotionID}`
  if (!carts(world).has(key)) carts(world).set(key, new Map())
  return carts(world).get(key)!
}

const massPrice = (goods: Goods, { share }: Terms) => Math.round(goods.price * share * 100)

function lineOf(
  world: World,
  offer: Offer,
  cart: Map<number, Held>,
  conditions: Terms,
  region: CartRegion
): BulkCartLine {
  const { product, goods, id } = offer
  const held = goods.flatMap(({ GoodsID }) => cart.get(GoodsID) ?? [])
  // Newly added packs are ticked, unless the other packs of the same entry are in the cart and unticked.
  const isTicked = !held.length || held.some(({ IsChecked }) => IsChecked) ? 1 : 0
  const leaves = goods.map((each): BulkLeaf => ({
    CartGoodsID: each.GoodsID,
    MassPrice: money(massPrice(each, conditions) / 100),
    GoodsCount: cart.get(each.GoodsID)?.count ?? 0,
    StockCount: stockLeft(world, each, region),
    IsChecked: cart.get(each.GoodsID)?.IsChecked ?? isTicked,
    CanDelivery: Number(isReached(region)),
    GoodsDetail: {
      GoodsID: each.GoodsID,
      GoodsAliasName: product.name,
      ThumbImagePath: each.ThumbImagePath,
      GoodsAttributeList: each.values.map(AttributeValue => ({ AttributeValue })),
      Price: money(each.price),
      GoodsStatusID: product.isOffSale ? 2 : 1
    }
  }))
  const GoodsCount = leaves.reduce((sum, leaf) => sum + leaf.GoodsCount, 0)
  const Selected =
    conditions.counts === 'pieces'
      ? GoodsCount
      : leaves.reduce((sum, leaf) => sum + cents(leaf.GoodsDetail.Price) * leaf.GoodsCount, 0) / 100
  const prices = leaves.map(({ MassPrice }) => Number(MassPrice))
  const usualPrices = goods.map(({ price }) => price)
  const line = {
    GoodsID: id,
    MassGoodsID: id,
    GoodsCount,
    Selected,
    Target: conditions.target,
    MinBuyCount: conditions.min,
    IsCombine: goods.length > 1 ? 1 : 0,
    IsChecked: isTicked,
    TargetText: Selected < conditions.target ? amountText(conditions, '还差', conditions.target - Selected) : '',
    RuleText: ruleOf(conditions),
    IncludeFreight: product.kind === 'fertiliser' ? 0 : 1,
    PartialFreight: product.kind === 'fertiliser' ? 1 : 0
  }
  if (goods.length === 1) return { ...leaves[0]!, ...line }
  // A combined entry has no item, price or stock of its own. Its packs have them.
  return {
    ...line,
    CombineName: `${product.name} 拼购`,
    CombineImagePath: goods[0]!.ThumbImagePath,
    CombineGoodsList: leaves,
    MinMassPrice: money(Math.min(...prices)),
    MaxMassPrice: money(Math.max(...prices)),
    MinPrice: money(Math.min(...usualPrices)),
    MaxPrice: money(Math.max(...usualPrices))
  } as BulkCartLine
}

const leavesOf = (line: BulkCartLine): BulkLeaf[] => line.CombineGoodsList ?? [line]

/** Returns the state of a bulk cart. Only ticked items count, except on the topic's page (`isTopic`), where all do. */
function stateOfCart(
  world: World,
  MemberID: number | undefined,
  PromotionID: number | string,
  region: CartRegion = {},
  isTopic = false
) {
  const conditions = termsOf(PromotionID)
  const cart = cartOf(world, MemberID, PromotionID)
  const lines = offersOf(conditions)
    .filter(({ goods }) => goods.some(({ GoodsID }) => cart.get(GoodsID)?.count))
    .map(offer => lineOf(world, offer, cart, conditions, region))
  const isWanted = ({ IsChecked }: BulkLeaf) => isTopic || Boolean(IsChecked)
  const bought = lines.flatMap(leavesOf).filter(leaf => isWanted(leaf) && leaf.CanDelivery && leaf.GoodsCount)
  const reached = lines.some(line => isWanted(line) && line.Selected >= line.Target)
  const PromotionMessage: PromotionMessage = {
    Title: '大货促销',
    BtnText: '去凑单',
    Message: reached ? '已满足大货促销条件' : ruleOf(conditions).join('')
  }
  return {
    lines,
    bought,
    PromotionMessage,
    ReachStandard: reached ? 1 : 0,
    CartGoodsSkuCount: lines.length,
    CartGoodsCount: lines.reduce((sum, { GoodsCount }) => sum + GoodsCount, 0),
    total: bought.reduce((sum, leaf) => sum + cents(leaf.MassPrice) * leaf.GoodsCount, 0)
  }
}

answer(getMassGoods, ({ PromotionID, MassCategoryID, Keyword, PageID, PageSize }, { world, visitor }) => {
  const conditions = termsOf(PromotionID)
  const found = offersOf(conditions).filter(
    offer =>
      (!MassCategoryID || offer.MassCategoryID === Number(MassCategoryID)) && offer.product.name.includes(Keyword)
  )
  const { ReachStandard, CartGoodsCount, CartGoodsSkuCount, PromotionMessage } = stateOfCart(
    world,
    visitor?.MemberID,
    PromotionID,
    {},
    true
  )
  const cart = cartOf(world, visitor?.MemberID, PromotionID)
  return {
    GoodsCount: found.length,
    GoodsList: page(found, PageID, PageSize).map(offer => lineOf(world, offer, cart, conditions, {})),
    ReachStandard,
    CartGoodsCount,
    CartGoodsSkuCount,
    CalculateTypeID: conditions.counts === 'money' ? 1 : 2,
    MassLackPromptMessage: PromotionMessage.Message,
    MassLackButtonMessage: ReachStandard ? '' : '未满足条件',
    FilterList: { GoodsAttribute: [] }
  }
})

const reply = ({ total, lines: _lines, bought: _bought, ...facts }: ReturnType<typeof stateOfCart>) => ({
  ...facts,
  TotalAmount: yuan(total)
})

answer(setMassCart, ({ PromotionID, CartGoods, CountyID, Page }, { world, member: { MemberID } }) => {
  const cart = cartOf(world, MemberID, PromotionID)
  const offered = offersOf(termsOf(PromotionID)).flatMap(({ goods }) => goods)
  for (const { GoodsID, GoodsCount } of CartGoods) {
    const goods = offered.find(each => each.GoodsID === Number(GoodsID))
    if (!goods || !Number.isInteger(Number(GoodsCount)) || Number(GoodsCount) < 0) throw refuse('商品已下架')
    if (Number(GoodsCount) > stockLeft(world, goods, { CountyID: Number(CountyID) })) throw refuse('库存不足')
  }
  for (const { GoodsID, GoodsCount, IsChecked = 1 } of CartGoods) {
    if (Number(GoodsCount)) cart.set(Number(GoodsID), { count: Number(GoodsCount), IsChecked: Number(IsChecked) })
    else cart.delete(Number(GoodsID))
  }
  return reply(stateOfCart(world, MemberID, PromotionID, { CountyID: Number(CountyID) }, Page === 'goods'))
})
answer(getMassCart, ({ PromotionID, ProvinceID, CityID, CountyID, IsChangeCountyID, Page }, { world, member }) => {
  const found = stateOfCart(world, member.MemberID, PromotionID, { ProvinceID, CityID, CountyID }, Page === 'goods')
  const isCut = found.lines.flatMap(leavesOf).some(leaf => !leaf.CanDelivery)
  return {
    ...reply(found),
    GoodsList: found.lines,
    Tips: Number(IsChangeCountyID) && isCut ? '部分商品不支持配送到该地区' : ''
  }
})
const tick =
  (IsChecked: 0 | 1) =>
  (
    {
      PromotionID,
      CartGoodsID,
      CountyID
    }: { PromotionID: number | string; CartGoodsID: unknown[]; CountyID: number | '' },
    { world, member }: { world: World; member: { MemberID: number } }
  ) => {
    const cart = cartOf(world, member.MemberID, PromotionID)
    for (const id of CartGoodsID) {
      const held = cart.get(Number(id))
      if (held) held.IsChecked = IsChecked
    }
    return reply(stateOfCart(world, member.MemberID, PromotionID, { CountyID: Number(CountyID) }))
  }
answer(checkMassCart, tick(1))
answer(uncheckMassCart, tick(0))

const priced = (bought: BulkLeaf[]) =>
  bought.map(leaf => ({ GoodsID: leaf.GoodsDetail.GoodsID, amount: cents(leaf.MassPrice) * leaf.GoodsCount }))
const needsIdentity = (bought: BulkLeaf[]) =>
  bought.some(({ GoodsDetail }) => findGoods(GoodsDetail.GoodsID)!.product.ShowCategoryID === '1102')

answer(
  getMassSettlement,
  ({ PromotionID, ProvinceID, CityID, CountyID, HasModifyAmount, HasModifyScore }, { world, member: { MemberID } }) => {
    const { lines, bought, total, ReachStandard } = stateOfCart(world, MemberID, PromotionID, {
      ProvinceID,
      CityID,
      CountyID
    })
    const wish = wishOf(world, MemberID, '2')
    const { terms: quote } = deduct(world, MemberID, priced(bought), total, {
      score: HasModifyScore ? wish.score : 0,
      amount: HasModifyAmount ? wish.amount : 0
    })
    return {
      ...quote,
      GoodsList: lines.filter(({ IsChecked }) => IsChecked),
      ReachStandard,
      CanDelivery: bought.length ? 1 : 0,
      TotalAmount: yuan(total),
      promotionAmount: '0.00',
      DeliveryAmount: '0.00',
      IdentificationRankID: needsIdentity(bought) ? 2 : 0,
      InvoiceApplyNode: 1,
      IsInvoiceRequired: 0,
      SpreadID: 1,
      PerformID: 2,
      CarrierID: 1,
      DeliveryModeID: 3,
      DeliveryDays: 5
    }
  }
)

answer(addMassOrder, (order, { world, member }) => {
  const { MemberID } = member
  const consignee = consigneeOf(world, MemberID, order.AddressID)
  const { bought, total, ReachStandard } = stateOfCart(world, MemberID, order.PromotionID, consignee)
  if (!ReachStandard || !bought.length) throw refuse('未满足大货促销条件')
  if (
    bought.some(({ GoodsCount, StockCount, GoodsDetail }) => GoodsCount > StockCount || GoodsDetail.GoodsStatusID !== 1)
  )
    throw refuse('商品库存不足或已下架', 'GoodsID_6_Stock_Is_Null')
  if (needsIdentity(bought)) checkIdentity(world, member)
  const { applied, coupon, points, byPoints, balance, payment } = deduct(world, MemberID, priced(bought), total, {
    CouponCodeID: order.CouponCodeID,
    hasChosenCoupon: true,
    score: Number(order.Score || 0),
    amount: cents(order.Amount)
  })
  checkSpending(world, member, points + balance > 0, order.AuthCode)
  const { IsApplyInvoice, ShowInvoiceTypeID, InvoiceFrom, InvoiceID, InvoiceDetail } = order
  const placed = placeOrder(world, MemberID, consignee, {
    kind: 'bulk',
    points,
    CouponCodeID: applied?.CouponCodeID,
    ...paidAtOnce(payment),
    invoice: { IsApplyInvoice: Number(IsApplyInvoice), ShowInvoiceTypeID, InvoiceFrom, InvoiceID, InvoiceDetail },
    lines: bought.map((leaf): [number, number, Partial<BookedLine>] => [
      leaf.GoodsDetail.GoodsID,
      leaf.GoodsCount,
      { finalPrice: cents(leaf.MassPrice) }
    ]),
    amounts: { goods: total, coupon, score: byPoints, balance, payment }
  })
  for (const { GoodsDetail } of bought) cartOf(world, MemberID, order.PromotionID).delete(GoodsDetail.GoodsID)
  return { CoreOrderID: placed.CoreOrderID, PaymentAmount: yuan(payment) }
})
