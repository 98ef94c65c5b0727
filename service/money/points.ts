import {
  addPointsOrder,
  getPointsAccount,
  getPointsCategories,
  getPointsGoods,
  getPointsMovements,
  getPointsRules,
  getPointsSettlement,
  type PointsMovement
} from '../../src/api/money/points'
import type { CartRegion } from '../../src/api/orders/cart'
import { $formatDateTimeS } from '../../src/utils/dates'
import { consigneeOf } from '../orders/address'
import { checkSpending } from '../orders/checkout'
import { findGoods, subGoodsOf, products } from '../content/goods'
import { isReached } from '../content/regions'
import { goodsListEntry } from '../goods/goods'
import { answer, page, refuse } from '../host/answer'
import type { World } from '../host/world'
import { placeOrder } from '../orders/order-book'
import { stockLeft } from '../orders/pricing'
import { balanceOf, movements } from './wallet'

const categories = [
  { ShowCategoryID: 2101, CategoryName: '农具', kinds: ['tool'] },
  { ShowCategoryID: 2102, CategoryName: '肥料', kinds: ['fertiliser', 'foliar'] },
  { ShowCategoryID: 2103, CategoryName: '其他', kinds: ['seed', 'combo'] }
]
answer(getPointsCategories, () => ({
  ShowCategoryList: [
    { ShowCategoryID: 0, CategoryName: '全部' },
    ...categories.map(({ ShowCategoryID, CategoryName }) => ({ ShowCategoryID, CategoryName }))
  ]
}))

answer(getPointsGoods, ({ ShowCategoryID, MaxScoreAmount, PageID, PageSize }) => {
  const kinds = categories.find(category => category.ShowCategoryID === Number(ShowCategoryID))?.kinds
  const found = products.filter(
    ({ points, kind }) =>
      points && (!kinds || kinds.includes(kind)) && (MaxScoreAmount === undefined || points <= Number(MaxScoreAmount))
  )
  return { GoodsList: page(found, PageID, PageSize).map(product => goodsListEntry(product)), GoodsCount: found.length }
})

function settle(
  world: World,
  MemberID: number,
  GoodsID: number | string,
  GoodsCount: number | string,
  region: CartRegion
) {
  const found = findGoods(GoodsID)
  const count = Number(GoodsCount)
  if (!found?.product.points || !Number.isInteger(count) || count < 1) throw refuse('商品不存在或已下架')
  const { product, goods } = found
  return {
    product,
    goods,
    count,
    points: product.points! * count,
    left: stockLeft(world, goods, region),
    canDeliver: isReached(region),
    usable: balanceOf(world, MemberID, 'points'),
    freight: product.points! > 1000 ? '12.00' : '0.00'
  }
}
answer(getPointsSettlement, ({ GoodsID, GoodsCount, ProvinceID, CityID, CountyID }, { world, member }) => {
  const { product, goods, count, points, canDeliver, usable, freight } = settle(
    world,
    member.MemberID,
    GoodsID,
    GoodsCount,
    { ProvinceID, CityID, CountyID }
  )
  return {
    GoodsDetail: {
      GoodsID: goods.GoodsID,
      GoodsAliasName: product.name,
      ThumbImagePath: goods.ThumbImagePath,
      IsShelves: '1',
      GoodsAttributeList: goods.values.map(AttributeValue => ({ AttributeValue })),
      ScorePrice: product.points!,
      GoodsCount: count,
      SubGoodsList: subGoodsOf(product)
    },
    CanDelivery: canDeliver ? 1 : 0,
    DeliveryAmount: freight,
    ScorePaymentAmount: points,
    ScoreUsableAmount: usable
  }
})
answer(addPointsOrder, ({ GoodsID, GoodsCount, AddressID, AuthCode }, { world, member }) => {
  const consignee = consigneeOf(world, member.MemberID, AddressID)
  const { goods, count, points, left, usable, freight } = settle(world, member.MemberID, GoodsID, GoodsCount, consignee)
  if (Number(freight)) throw refuse('该积分商品有运费，请联系客服处理')
  if (points > usable) throw refuse('当前账户积分不够兑换此商品')
  if (count > left) throw refuse('商品库存不足')
  checkSpending(world, member, true, AuthCode)
  const order = placeOrder(world, member.MemberID, consignee, {
    kind: 'points',
    points,
    paidAt: Date.now(),
    PaymentType: '积分兑换',
    lines: [[goods.GoodsID, count]],
    amounts: { goods: 0, payment: 0 }
  })
  return { CoreOrderID: order.CoreOrderID, ScoreUseAmount: points }
})

/** The transactions of a member, newest first, each with the points left after it. */
function history(world: World, MemberID: number): PointsMovement[] {
  let left = balanceOf(world, MemberID, 'points')
  return movements(world, MemberID, 'points').map(({ title, amount, time }) => {
    const BalanceAmount = left
    left -= amount
    return { Memo: title, Amount: amount > 0 ? `+${amount}` : amount, AddTime: $formatDateTimeS(time), BalanceAmount }
  })
}
answer(getPointsAccount, (_params, { world, member }) => {
  const points = balanceOf(world, member.MemberID, 'points')
  return {
    AccountDetail: { BalanceAmount: points, LeftAmount: points, FreezeAmount: 0, AccountStatusID: 1 },
    TransactionList: history(world, member.MemberID).slice(0, 5)
  }
})
answer(getPointsMovements, ({ PageID, PageSize, Select }, { world, member }) => ({
  TransactionList: page(
    history(world, member.MemberID).filter(
      ({ Amount }) => Select === 'all' || Number(Amount) > 0 === (Select === 'income')
    ),
    PageID,
    PageSize
  )
}))
answer(getPointsRules, () => ({
  GetScoreTypeList: [
    { ActionTitle: '每日签到', RewardCount: 20, RewardUnit: '/天' },
    { ActionTitle: '邀请好友', RewardCount: 300, RewardUnit: '/位' },
    { ActionTitle: '购物赠送', RewardCount: 1, RewardUnit: '/元' }
  ],
  ConsumeScoreTypeList: [
    { ActionTitle: '兑换商品', RewardCount: 1, RewardUnit: '/积分' },
    { ActionTitle: '订单抵扣', RewardCount: 10, RewardUnit: '/元' }
  ]
}))
