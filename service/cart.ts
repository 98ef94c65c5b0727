import {
  addCartGoods, addCartGoodsBatch, decreaseCartGoods, deleteCartGoods, getCartGoodsCount, getCartGoodsList, increaseCartGoods, setCartGoodsCount,
  type CartRegion
} from '../src/api/cart'
import { findGoods, openSaleTime, stockIn } from './content/goods'
import { packages } from './content/promotions'
import { goodsListEntry } from './goods'
import { answer, refuse } from './host/answer'
import { perWorld, type World } from './host/world'

interface CartLine extends CartRegion, Offered { CartGoodsID: number; MemberID: number; GoodsID: number; GoodsCount: number; BuyNow: boolean; IsChecked: 0 | 1 }
/** The package or promotion that it was taken by. */
interface Offered { PackageID?: number; PromotionID?: number }

/** Every member's lines, newest first. Those bought at once are not shown in the cart. */
const carts = perWorld<CartLine[]>(() => [
  { CartGoodsID: 1, MemberID: 1001, GoodsID: 52801, GoodsCount: 2, BuyNow: false, IsChecked: 1 },
  { CartGoodsID: 2, MemberID: 1001, GoodsID: 51002, GoodsCount: 1, BuyNow: false, IsChecked: 1 }
])

const cartOf = (world: World, MemberID: number) => carts(world).filter(line => line.MemberID === MemberID && !line.BuyNow)

const provinceOf = ({ ProvinceID, CountyID }: CartRegion) => Number(ProvinceID) || Math.floor(Number(CountyID || 0) / 10000) * 10000

/** Refuses a count that cannot be bought. */
function checkCount(GoodsID: number, count: number, region: CartRegion): void {
  const found = findGoods(GoodsID)
  if (!found || found.product.isOffSale || found.product.points) throw refuse('商品不存在或已下架', 'Goods_Is_Null')
  const { min = 1, step = 1 } = found.product
  if (!found.goods.price || openSaleTime(found.product)) throw refuse('该商品尚未开售', 'Goods_Not_Open')
  if (!Number.isInteger(count) || count < min) throw refuse(`此商品最少购买${min}件`, 'Count_Below_Minimum')
  if ((count - min) % step) throw refuse(`此商品每次须增减${step}件`, 'Count_Off_Step')
  if (count > stockIn(found.goods, provinceOf(region))) throw refuse('库存不足', 'Stock_Not_Enough')
}

/** Puts goods into the cart; a line that is there already grows. */
function addLine(world: World, MemberID: number, GoodsID: number, count: number, region: CartRegion & Offered, BuyNow = false): CartLine {
  const line = BuyNow ? undefined : cartOf(world, MemberID).find(each => each.GoodsID === GoodsID && each.PackageID === region.PackageID)
  checkCount(GoodsID, count, region)
  if (line) {
    checkCount(GoodsID, line.GoodsCount + count, region)
    return Object.assign(line, region, { GoodsCount: line.GoodsCount + count })
  }
  const added: CartLine = { ...region, CartGoodsID: Math.max(0, ...carts(world).map(each => each.CartGoodsID)) + 1, MemberID, GoodsID, GoodsCount: count, BuyNow, IsChecked: 1 }
  carts(world).unshift(added)
  return added
}

answer(addCartGoods, ({ GoodsID, Count, BuyNow, SourceName, PackageID, PromotionID, ProvinceID, CityID, CountyID }, { world, member }) => {
  const bundle = SourceName === 'Package' ? packages.find(each => each.PackageID === Number(PackageID)) : undefined
  if (SourceName === 'Package' && !bundle) throw refuse('套装已下架', 'Package_Is_Null')
  const offered = { PackageID: bundle?.PackageID, PromotionID: Number(PromotionID) || bundle?.PromotionID }
  const line = addLine(world, member.MemberID, Number(GoodsID), Number(Count), { ProvinceID, CityID, CountyID, ...offered }, Number(BuyNow) === 1)
  return { CartGoodsIDList: [line.CartGoodsID], CartGoodsSkuCount: cartOf(world, member.MemberID).length }
})

answer(addCartGoodsBatch, ({ CartGoods, CountyID }, { world, member }) => {
  const wanted = CartGoods.filter(({ GoodsCount }) => GoodsCount > 0)
  for (const { GoodsID, GoodsCount } of wanted) checkCount(GoodsID, GoodsCount, { CountyID })
  const lines = wanted.map(({ GoodsID, GoodsCount }) => addLine(world, member.MemberID, GoodsID, GoodsCount, { CountyID }))
  return { CartGoodsIDList: lines.map(({ CartGoodsID }) => CartGoodsID), CartGoodsSkuCount: cartOf(world, member.MemberID).length }
})

answer(getCartGoodsCount, (_params, { world, visitor }) => {
  const lines = visitor ? cartOf(world, visitor.MemberID) : []
  return { GoodsSkuCount: lines.length, GoodsCount: lines.reduce((sum, { GoodsCount }) => sum + GoodsCount, 0) }
})

answer(getCartGoodsList, (_params, { world, member }) => ({
  GoodsList: cartOf(world, member.MemberID).flatMap(line => {
    const found = findGoods(line.GoodsID)
    if (!found) return []
    const { GoodsID, ThumbImagePath, GoodsAliasName, GoodsAttributeList, Price, MarketPrice, MinimumCount, StepCount } = goodsListEntry(found.product, found.goods)
    return [{
      CartGoodsID: line.CartGoodsID, GoodsCount: line.GoodsCount, GoodsStatusID: 1, StockCount: stockIn(found.goods, provinceOf(line)),
      GoodsID, ThumbImagePath, GoodsAliasName, GoodsAttributeList, Price, MarketPrice, MinimumCount, StepCount
    }]
  })
}))

function changeCount(world: World, MemberID: number, CartGoodsID: number, count: (line: CartLine, step: number) => number): void {
  const line = cartOf(world, MemberID).find(each => each.CartGoodsID === Number(CartGoodsID))
  if (!line) throw refuse('购物车中没有该商品', 'CartGoods_Is_Null')
  const wanted = count(line, findGoods(line.GoodsID)?.product.step ?? 1)
  checkCount(line.GoodsID, wanted, line)
  line.GoodsCount = wanted
}
answer(increaseCartGoods, ({ CartGoodsID }, { world, member }) => changeCount(world, member.MemberID, CartGoodsID, ({ GoodsCount }, step) => GoodsCount + step))
answer(decreaseCartGoods, ({ CartGoodsID }, { world, member }) => changeCount(world, member.MemberID, CartGoodsID, ({ GoodsCount }, step) => GoodsCount - step))
answer(setCartGoodsCount, ({ CartGoodsID, Count }, { world, member }) => changeCount(world, member.MemberID, CartGoodsID, () => Number(Count)))

answer(deleteCartGoods, ({ CartGoodsList }, { world, member }) => {
  const gone = CartGoodsList.map(({ CartGoodsID }) => Number(CartGoodsID))
  const all = carts(world)
  all.splice(0, all.length, ...all.filter(line => line.MemberID !== member.MemberID || !gone.includes(line.CartGoodsID)))
})
