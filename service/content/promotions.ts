import { $formatDateTimeS } from '../../src/utils/dates'
import { finalPrice, findGoods, flashPrice, money, partsOf, products, type Goods, type Product } from './goods'

/** Offers are dated from the start of the service. They end a day later at the earliest, because the phone may be in another time zone. */
const startTime = Date.now()
export const inHours = (hours: number) => $formatDateTimeS(startTime + hours * 3600000)

interface Offer {
  PromotionID: number
  /** the products that the offer applies to, by the beginning of their names */
  goods: string[]
}

/** The types of promotions and their ids in replies. The cart's lists are named after them, such as `fullGiftList`. */
export const promotionTypes = {
  /** only shows a text */
  message: 1,
  package: 2,
  /** the same gifts for everyone */
  freeGift: 3,
  /** gifts to choose from */
  fullGift: 4,
  /** money off */
  reduction: 6,
  /** money off for every full amount of `from` yuan */
  deduction: 7,
  /** other items at a lower price */
  extraBuy: 8,
  /** a lower price for several pieces */
  buyMore: 9,
  /** gifts for buying certain items */
  extraGift: 13
} as const

/** A promotion for certain items. With `tiers` it depends on how much of its `goods` is in the cart. */
export interface Promotion extends Offer {
  type: keyof typeof promotionTypes
  name: string
  rules: { text: string; goods?: string[] }[]
  /** the member chooses the sizes and colours of the gifts, and how many of each */
  byProduct?: boolean
  /** from the lowest amount to the highest */
  tiers?: Tier[]
}
export interface Tier {
  from: number
  inPieces?: boolean
  /** money off in yuan; or the reduced price as a share of the usual one */
  off?: number
  share?: number
  /** gifts or cheaper items to choose from, with the count of each; `choose` is how many of them may be taken */
  slaves?: [goods: string, count: number, price?: number][]
  choose?: number
}
export const promotions: Promotion[] = [
  {
    PromotionID: 301,
    type: 'reduction',
    name: '满减',
    rules: [{ text: '满200元减20元' }, { text: '满500元减60元' }],
    goods: ['20%草铵膦', '硫酸钾型复合肥'],
    tiers: [
      { from: 200, off: 20 },
      { from: 500, off: 60 }
    ]
  },
  {
    PromotionID: 302,
    type: 'fullGift',
    name: '满赠',
    rules: [
      { text: '满100元任选赠品', goods: ['园艺锹 锰钢', '劳保手套'] },
      { text: '满300元任选两样', goods: ['SK5修枝剪'] },
      { text: '满800元任选三样', goods: ['羊角辣椒种子'] }
    ],
    goods: [
      '大量元素水溶肥',
      '氨基酸水溶肥',
      '硬粉番茄种子',
      '樱桃番茄种子',
      '密刺黄瓜种子',
      '薄皮甜瓜种子',
      '大白菜种子',
      '枯草芽孢杆菌',
      '钙镁硼锌',
      '螯合铁',
      '生根粉'
    ],
    tiers: [
      {
        from: 100,
        slaves: [
          ['园艺锹 锰钢', 1],
          ['劳保手套', 12]
        ],
        choose: 1
      },
      {
        from: 300,
        slaves: [
          ['园艺锹 锰钢', 1],
          ['劳保手套', 12],
          ['SK5修枝剪', 1],
          ['微喷管', 1]
        ],
        choose: 2
      },
      {
        from: 800,
        slaves: [
          ['园艺锹 锰钢', 1],
          ['劳保手套', 12],
          ['SK5修枝剪', 1],
          ['微喷管', 1],
          ['羊角辣椒种子', 1]
        ],
        choose: 3
      }
    ]
  },
  {
    PromotionID: 303,
    type: 'message',
    name: '包邮',
    rules: [{ text: '满99元包邮，新疆、西藏除外' }],
    goods: ['大量元素水溶肥 平衡型', '黑地膜']
  },
  {
    PromotionID: 304,
    type: 'extraBuy',
    name: '换购',
    rules: [{ text: '满30元加1.9元换购劳保手套', goods: ['劳保手套'] }],
    goods: ['SK5修枝剪'],
    tiers: [
      {
        from: 30,
        slaves: [
          ['劳保手套', 1, 1.9],
          ['园艺锹 锰钢', 1, 12.9]
        ],
        choose: 1
      }
    ]
  },
  { PromotionID: 305, type: 'package', name: '套装', rules: [{ text: '搭配购买更省钱' }], goods: ['磷酸二氢钾'] },
  {
    PromotionID: 306,
    type: 'deduction',
    name: '满M减N',
    rules: [{ text: '每满50元减5元' }],
    goods: ['贴片式滴灌带', '微喷管'],
    tiers: [{ from: 50, off: 5 }]
  },
  {
    PromotionID: 307,
    type: 'buyMore',
    name: '多买优惠',
    rules: [{ text: '买2件打9折' }],
    goods: ['海藻酸叶面肥', '液体硼肥'],
    tiers: [{ from: 2, inPieces: true, share: 0.9 }]
  },
  {
    PromotionID: 308,
    type: 'extraGift',
    name: '加购满赠',
    rules: [{ text: '加购地膜满80元，再赠诱虫板', goods: ['黄色诱虫板'] }],
    goods: ['黑地膜'],
    tiers: [{ from: 80, slaves: [['黄色诱虫板', 50]], choose: 1 }]
  },
  {
    PromotionID: 309,
    type: 'fullGift',
    name: '满赠',
    byProduct: true,
    rules: [{ text: '满80元任选两件，款式随心挑', goods: ['BrenmoorT恤', 'SK5修枝剪'] }],
    goods: ['滴箭套装', '电动喷雾器'],
    tiers: [
      {
        from: 80,
        slaves: [
          ['BrenmoorT恤', 1],
          ['SK5修枝剪', 1]
        ],
        choose: 2
      }
    ]
  },
  {
    PromotionID: 310,
    type: 'freeGift',
    name: '买赠',
    rules: [{ text: '每瓶赠手套一打', goods: ['劳保手套'] }],
    goods: ['1.8%阿维菌素']
  }
]

interface Package extends Offer {
  PackageID: number
  name: string
  parts: [goods: string, count: number][]
  price: number
}
export const packages: Package[] = [
  {
    PromotionID: 305,
    PackageID: 71,
    name: '膨果套装',
    parts: [
      ['磷酸二氢钾', 2],
      ['钙镁硼锌', 1],
      ['海藻酸', 1]
    ],
    price: 68,
    goods: ['磷酸二氢钾']
  },
  {
    PromotionID: 305,
    PackageID: 72,
    name: '保花套装',
    parts: [
      ['磷酸二氢钾', 1],
      ['液体硼肥', 2]
    ],
    price: 24.9,
    goods: ['磷酸二氢钾']
  }
]

/** Gifts that come with every piece of certain items. */
export const freeGifts: { goods: string[]; text: string; gift: string; count: number }[] = [
  { goods: ['磷酸二氢钾'], text: '买1赠1，赠品随货发出', gift: '黄色诱虫板', count: 50 },
  { goods: ['1.8%阿维菌素'], text: '每瓶赠手套一打', gift: '劳保手套', count: 12 }
]

interface GroupBuy extends Offer {
  name: string
  /** the order is sent as soon as the group is full, not after the offer has ended */
  sentAtOnce: boolean
  rules: { GroupBuyRuleID: number; size: number; share: number; joined: number }[]
  hours: [from: number, to: number]
}
export const groupBuys: GroupBuy[] = [
  {
    PromotionID: 501,
    name: '邻里拼肥',
    sentAtOnce: true,
    rules: [
      { GroupBuyRuleID: 5011, size: 3, share: 0.95, joined: 1 },
      { GroupBuyRuleID: 5012, size: 5, share: 0.9, joined: 2 },
      { GroupBuyRuleID: 5013, size: 10, share: 0.82, joined: 10 }
    ],
    hours: [-30, 50],
    goods: ['硫酸钾型复合肥']
  },
  {
    PromotionID: 502,
    name: '开春拼团',
    sentAtOnce: false,
    rules: [{ GroupBuyRuleID: 5021, size: 2, share: 0.9, joined: 0 }],
    hours: [40, 90],
    goods: ['腐熟羊粪']
  }
]

/** Returns the rule of a group buy by its id, with the hours of the offer. */
export const groupRuleOf = (ID: number | undefined) =>
  groupBuys
    .flatMap(({ rules, hours }) => rules.map(rule => ({ ...rule, hours })))
    .find(({ GroupBuyRuleID }) => GroupBuyRuleID === ID)

interface FlashSale extends Offer {
  hours: [from: number, to: number]
  /** most pieces of the same item in one order */
  limit: number
}
export const flashSales: FlashSale[] = [{ PromotionID: 601, hours: [-24, 30], limit: 5, goods: ['0.01%芸苔素'] }]

/** When final prices end, in hours after the start. Prices without an entry have no end. */
export const priceEnds: { goods: string[]; hours: number }[] = [{ goods: ['大量元素水溶肥 平衡型'], hours: 52 }]

/** Draws: members draw lots for the right to buy. There is one draw in each stage. */
export interface DrawLots extends Offer {
  DrawLotsID: number
  stage: 'DrawBook' | 'DrawDoing' | 'DrawSell'
  needsBooking: boolean
  share: number
  limit: number
}
export const drawLots: DrawLots[] = [
  {
    PromotionID: 701,
    DrawLotsID: 81,
    stage: 'DrawBook',
    needsBooking: true,
    share: 0.5,
    limit: 2,
    goods: ['磷酸二铵']
  },
  {
    PromotionID: 702,
    DrawLotsID: 82,
    stage: 'DrawDoing',
    needsBooking: false,
    share: 0.6,
    limit: 0,
    goods: ['矿源黄腐酸钾']
  },
  { PromotionID: 703, DrawLotsID: 83, stage: 'DrawSell', needsBooking: false, share: 0.5, limit: 2, goods: ['硝酸钙'] }
]

export interface Trial extends Offer {
  price: number
  /** most pieces per member */
  limit?: number
  /** minimum order, if it is smaller than usual */
  least?: number
}
export const leastOf = ({ least }: Trial, { min = 1 }: Product) => least ?? min
export const trials: Trial[] = [
  { PromotionID: 1501, price: 9.9, goods: ['氨基酸水溶肥', '枯草芽孢杆菌'] },
  { PromotionID: 1501, price: 12.8, goods: ['钙镁硼锌'], limit: 1 },
  { PromotionID: 1501, price: 2.9, goods: ['1.5%苦参碱', '生根粉'], limit: 2 },
  { PromotionID: 1501, price: 3.5, goods: ['PO大棚膜'], limit: 200, least: 10 },
  { PromotionID: 1501, price: 49, goods: ['防晒工作服'], limit: 1 },
  { PromotionID: 1501, price: 99, goods: ['电动喷雾器'], limit: 1 }
]

export interface ShopCoupon {
  CouponID: number
  type: string
  scope: string
  off?: number
  discount?: number
  from: number
  goods?: string[]
  isSoldOut?: boolean
}
export const shopCoupons: ShopCoupon[] = [
  { CouponID: 901, type: '满减券', scope: '全场通用', off: 10, from: 100 },
  {
    CouponID: 902,
    type: '折扣券',
    scope: '肥料专用',
    discount: 9.5,
    from: 0,
    goods: ['大量元素', '硫酸钾型', '尿素', '磷酸二氢钾']
  },
  { CouponID: 903, type: '满减券', scope: '水溶肥专用', off: 50, from: 500, goods: ['大量元素'], isSoldOut: true }
]

export const isFor = ({ goods }: { goods?: string[] }, { name }: Product) =>
  !goods || goods.some(begin => name.startsWith(begin))
export const offerFor = <Kind extends { goods?: string[] }>(offers: Kind[], product: Product) =>
  offers.find(offer => isFor(offer, product))
/** The labels of a product in lists: its promotions, and how much cheaper a combined item is than its parts. */
export function campaignsOf(product: Product): string[] {
  const alone = partsOf(product).reduce(
    (sum, part) => sum + Number((part.product.flash ? flashPrice : finalPrice)(part.product, part.goods)),
    0
  )
  const saved = Math.floor(alone - product.goods[0]!.price)
  return [
    ...promotions.filter(offer => isFor(offer, product)).map(({ name }) => name),
    ...(product.flash ? ['秒杀'] : []),
    ...(saved > 0 ? [`套餐立省${saved}元`] : [])
  ]
}
export const goodsNamed = (begin: string): { product: Product; goods: Goods } =>
  findGoods(products.find(({ name }) => name.startsWith(begin))!.goods[0]!.GoodsID)!
export const reducedPrice = (goods: Goods, share: number) => money(goods.price * share)
