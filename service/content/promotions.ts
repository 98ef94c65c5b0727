import { $formatDateTimeS } from '../../src/utils/dates'
import { findGoods, money, products, type Goods, type Product } from './goods'

/** Every offer of the shop, with the goods that it is for. Goods are named by the beginning of their name. */

/** Offers end at times that lie ahead whenever the service starts, by a day at least: the phone's clock may stand in another time zone. */
const started = Date.now()
export const inHours = (hours: number) => $formatDateTimeS(started + hours * 3600000)

interface Offer { PromotionID: number; goods: string[] }

/** By what a promotion does: 1 says something, 2 sells packages, 3 adds goods at a lower price, 4 gives some; the others take money off. */
export interface Promotion extends Offer { type: 1 | 2 | 3 | 4 | 5 | 6; name: string; rules: { text: string; goods?: string[] }[] }
export const promotions: Promotion[] = [
  { PromotionID: 301, type: 6, name: '满减', rules: [{ text: '满200元减20元' }, { text: '满500元减60元' }], goods: ['大量元素水溶肥', '20%草铵膦', '磷酸二氢钾'] },
  { PromotionID: 302, type: 4, name: '满赠', rules: [{ text: '满300元赠园艺锹一把', goods: ['园艺锹 锰钢'] }], goods: ['大量元素水溶肥 平衡型'] },
  { PromotionID: 303, type: 1, name: '包邮', rules: [{ text: '满99元包邮，新疆、西藏除外' }], goods: ['大量元素水溶肥 平衡型', '黑地膜'] },
  { PromotionID: 304, type: 3, name: '换购', rules: [{ text: '加9.9元换购劳保手套', goods: ['劳保手套'] }], goods: ['SK5修枝剪', '大量元素水溶肥 平衡型'] },
  { PromotionID: 305, type: 2, name: '套装', rules: [{ text: '搭配购买更省钱' }], goods: ['磷酸二氢钾'] }
]

export interface Package extends Offer { PackageID: number; name: string; parts: [goods: string, count: number][]; price: number }
export const packages: Package[] = [
  { PromotionID: 305, PackageID: 71, name: '膨果套装', parts: [['磷酸二氢钾', 2], ['钙镁硼锌', 1], ['海藻酸', 1]], price: 68, goods: ['磷酸二氢钾'] },
  { PromotionID: 305, PackageID: 72, name: '保花套装', parts: [['磷酸二氢钾', 1], ['液体硼肥', 2]], price: 24.9, goods: ['磷酸二氢钾'] }
]

export interface GroupBuy extends Offer { name: string; /** sent as soon as it is full */ sentAtOnce: boolean; rules: { size: number; off: number; joined: number }[]; hours: [from: number, to: number] }
export const groupBuys: GroupBuy[] = [
  {
    PromotionID: 501, name: '邻里拼肥', sentAtOnce: true, rules: [{ size: 3, off: 0.95, joined: 1 }, { size: 5, off: 0.9, joined: 2 }, { size: 10, off: 0.82, joined: 10 }], hours: [-30, 50],
    goods: ['硫酸钾型复合肥']
  },
  { PromotionID: 502, name: '开春拼团', sentAtOnce: false, rules: [{ size: 2, off: 0.9, joined: 0 }], hours: [40, 90], goods: ['腐熟羊粪'] }
]

export interface FlashSale extends Offer { hours: [from: number, to: number]; limit: string }
export const flashSales: FlashSale[] = [{ PromotionID: 601, hours: [-24, 30], limit: '每人限购5件', goods: ['0.01%芸苔素'] }]

/** A price after promotions that ends at a time; without an entry it has no end. */
export const priceEnds: { goods: string[]; hours: number }[] = [{ goods: ['大量元素水溶肥 平衡型'], hours: 52 }]

/** Sales by lot, one in each stage. */
export interface DrawLots extends Offer { DrawLotsID: number; stage: 'DrawBook' | 'DrawDoing' | 'DrawSell'; needsBooking: boolean; off: number; limit: number }
export const drawLots: DrawLots[] = [
  { PromotionID: 701, DrawLotsID: 81, stage: 'DrawBook', needsBooking: true, off: 0.5, limit: 2, goods: ['磷酸二铵'] },
  { PromotionID: 702, DrawLotsID: 82, stage: 'DrawDoing', needsBooking: false, off: 0.6, limit: 0, goods: ['矿源黄腐酸钾'] },
  { PromotionID: 703, DrawLotsID: 83, stage: 'DrawSell', needsBooking: false, off: 0.5, limit: 1, goods: ['硝酸钙'] }
]

export interface Trial extends Offer { price: number }
export const trials: Trial[] = [{ PromotionID: 1501, price: 9.9, goods: ['氨基酸水溶肥', '枯草芽孢杆菌'] }]

export interface ShopCoupon { CouponID: number; type: string; scope: string; off?: number; discount?: number; from: number; goods?: string[]; isGone?: boolean }
export const shopCoupons: ShopCoupon[] = [
  { CouponID: 901, type: '满减券', scope: '全场通用', off: 10, from: 100 },
  { CouponID: 902, type: '折扣券', scope: '肥料专用', discount: 9.5, from: 0, goods: ['大量元素', '硫酸钾型', '尿素', '磷酸二氢钾'] },
  { CouponID: 903, type: '满减券', scope: '水溶肥专用', off: 50, from: 500, goods: ['大量元素'], isGone: true }
]

export const isFor = ({ goods }: { goods?: string[] }, { name }: Product) => !goods || goods.some(begin => name.startsWith(begin))
export const offerFor = <Kind extends { goods?: string[] }>(offers: Kind[], product: Product) => offers.find(offer => isFor(offer, product))
export const goodsNamed = (begin: string): { product: Product; goods: Goods } => findGoods(products.find(({ name }) => name.startsWith(begin))!.goods[0]!.GoodsID)!
export const off = (goods: Goods, share: number) => money(goods.price * share)
