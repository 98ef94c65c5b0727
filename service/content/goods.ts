import type { GoodsBase } from '../../src/api/goods/goods'
import { kinds } from '../pictures/goods'
import { isReached } from './regions'

/** An item of a product: one pack, colour or the like. */
export interface Goods {
  GoodsID: number
  /** one value for each attribute of the product */
  values: string[]
  price: number
  stock: number
  ThumbImagePath: string
}

export interface Product extends Details {
  ProductID: number
  ShowCategoryID: string
  /** id of its category in the lowest tier, which begins with the ids of the tiers above */
  shelf: string
  name: string
  kind: string
  /** names of the attributes */
  titles: string[]
  goods: Goods[]
  sales: number
  brand: number
}

interface Details {
  min?: number
  step?: number
  stock?: number
  /** values that are sold out */
  soldOut?: string[]
  /** combinations of values that do not exist */
  without?: string[][]
  /** the final price after promotions, as a share of the price */
  share?: number
  flash?: number
  tags?: string[]
  /** cannot be bought before next spring */
  comesInSpring?: boolean
  hasVideo?: boolean
  /** the attribute whose values are chosen by their pictures */
  pictured?: string
  /** ids of the crops that it is for; without them it is for all */
  crops?: number[]
  /** for a combined item: the products that it consists of, by the beginning of their names */
  parts?: string[]
  /** price in points; it cannot be bought with money */
  points?: number
  isOffSale?: boolean
  /** only available as a gift or together with other items */
  onlyWithOthers?: boolean
  sizeChart?: string
  /** width of its pictures, which are 640 high; the others are square */
  pictureWidth?: number
  /** number of sheets in its description; 1 if missing */
  sheets?: number
}

/** The first attribute gives a price for each value; the others only list their values. */
type Attributes = Record<string, Record<string, number> | string[]>
type Row = [name: string, kind: string, attributes: Attributes, details?: Details]

export const brands = ['禾润', '丰谷', '沃野', '绿田', '金穗']

const seeds: Row[] = [
  [
    '硬粉番茄种子 粉冠8号 耐热抗病毒',
    'seed',
    { 规格: { '1000粒': 68, '5000粒': 318 } },
    { tags: ['抗TY病毒', '耐储运'], crops: [101], hasVideo: true }
  ],
  ['樱桃番茄种子 红珍珠 串收口感好', 'seed', { 规格: { '500粒': 45, '1000粒': 86 } }, { crops: [101], share: 0.9 }],
  [
    '密刺黄瓜种子 绿翠3号 耐低温弱光',
    'seed',
    { 规格: { '1000粒': 58, '3000粒': 162 } },
    { crops: [102], tags: ['越冬栽培'] }
  ],
  ['薄皮甜瓜种子 蜜香 早熟高糖', 'seed', { 规格: { '50克': 39.8 } }, { crops: [303] }],
  ['羊角辣椒种子 长丰2号 连续坐果', 'seed', { 规格: { '1000粒': 52 } }, { soldOut: ['1000粒'], crops: [103] }],
  ['大白菜种子 秋绿70 抗霜霉', 'seed', { 规格: { '100克': 18, '500克': 82 } }, { min: 2, step: 1, crops: [105] }],
  [
    '草莓苗 红颜 脱毒带土球',
    'seed',
    { 规格: { '50株': 75, '200株': 280 } },
    { comesInSpring: true, tags: ['预售'], crops: [301] }
  ]
]

const protection: Row[] = [
  [
    '70%吡虫啉水分散粒剂 蚜虫飞虱',
    'pesticide',
    { 规格: { '20g': 6.5, '100g': 26.8, '1kg': 238 } },
    { tags: ['蚜虫', '白粉虱', '内吸'] }
  ],
  ['5%啶虫脒乳油 果树蔬菜蚜虫', 'pesticide', { 规格: { '100ml': 7.8, '0.5L': 29, '1L': 52 } }],
  [
    '1.8%阿维菌素乳油 红蜘蛛小菜蛾',
    'pesticide',
    { 规格: { '100ml': 9.9, '0.5L': 38.5, '1L': 69 } },
    { share: 0.85, tags: ['红蜘蛛', '潜叶蝇'] }
  ],
  ['2.5%高效氯氟氰菊酯 菜青虫', 'pesticide', { 规格: { '0.5L': 16.8, '1L': 29.8 } }],
  [
    '25%噻虫嗪悬浮剂 蓟马专用',
    'pesticide',
    { 规格: { '100g': 22, '0.5kg': 98 }, 剂型: ['悬浮剂', '水分散粒剂'] },
    { without: [['0.5kg', '水分散粒剂']] }
  ],
  ['43%联苯肼酯悬浮剂 杀卵杀螨', 'pesticide', { 规格: { '50ml': 24.5, '250ml': 108 } }],
  ['24%螺螨酯悬浮剂 长效杀螨', 'pesticide', { 规格: { '100ml': 21, '0.5L': 92 } }, { stock: 12 }],
  [
    '20%氯虫苯甲酰胺悬浮剂 棉铃虫',
    'pesticide',
    { 规格: { '10ml': 12.9, '200ml': 205 } },
    { min: 5, step: 5, tags: ['持效期长'] }
  ],
  ['1.5%苦参碱水剂 植物源杀虫', 'pesticide', { 规格: { '0.5L': 32, '1L': 58 } }, { tags: ['绿色食品可用'] }],
  ['80%代森锰锌可湿性粉剂 早晚疫病', 'fungicide', { 规格: { '200g': 9.8, '1kg': 42 } }, { tags: ['番茄晚疫病'] }],
  ['75%百菌清可湿性粉剂 霜霉炭疽', 'fungicide', { 规格: { '100g': 6.8, '1kg': 55 } }],
  [
    '25%嘧菌酯悬浮剂 白粉病锈病',
    'fungicide',
    { 规格: { '100ml': 18.5, '0.5L': 82, '1L': 156 } },
    { share: 0.9, hasVideo: true }
  ],
  ['10%苯醚甲环唑水分散粒剂 叶斑病', 'fungicide', { 规格: { '50g': 8.5, '0.5kg': 72 } }],
  ['50%多菌灵可湿性粉剂 根腐枯萎', 'fungicide', { 规格: { '200g': 7.2 } }, { soldOut: ['200g'] }],
  ['50%烯酰吗啉 霜霉疫病特效', 'fungicide', { 规格: { '100g': 13.8, '0.5kg': 62 } }, { tags: ['霜霉病'] }],
  ['2%春雷霉素水剂 细菌性角斑病', 'fungicide', { 规格: { '100ml': 11.5, '0.5L': 48 } }],
  ['20%草铵膦水剂 行间除草', 'herbicide', { 规格: { '1L': 28, '5L': 126 } }],
  ['15%精喹禾灵乳油 禾本科杂草', 'herbicide', { 规格: { '200ml': 13.5, '1L': 58 } }],
  ['0.01%芸苔素内酯 保花保果', 'regulator', { 规格: { '100ml': 15.8, '0.5L': 66 } }, { flash: 12.8, tags: ['解药害'] }],
  [
    '番茄套餐 全程植保 一季一亩',
    'combo',
    { 规格: { 一亩用量: 46.5 } },
    { parts: ['1.8%阿维菌素', '25%嘧菌酯', '2%春雷霉素', '50%多菌灵', '0.01%芸苔素'] }
  ]
]

const supplies: Row[] = [
  [
    '大量元素水溶肥 平衡型20-20-20',
    'fertiliser',
    { 规格: { '5kg': 48, '10kg': 89, '20kg': 168 } },
    {
      share: 0.9,
      sheets: 8,
      tags: ['全水溶', '滴灌冲施'],
      hasVideo: true
    }
  ],
  ['大量元素水溶肥 高钾型12-8-40', 'fertiliser', { 规格: { '5kg': 56, '20kg': 198 } }, { tags: ['膨果', '着色'] }],
  ['硫酸钾型复合肥 15-15-15', 'fertiliser', { 规格: { '25kg': 118, '50kg': 229 } }, { tags: ['底肥'] }],
  ['尿素 总氮46% 小颗粒', 'fertiliser', { 规格: { '40kg': 108 } }, { min: 5, step: 5 }],
  ['磷酸二铵 64% 蔬菜果树底肥', 'fertiliser', { 规格: { '25kg': 112, '50kg': 218 } }],
  [
    '腐熟羊粪有机肥 发酵完全无臭',
    'fertiliser',
    { 规格: { '20kg': 26, '40kg': 46 } },
    { min: 10, step: 10, stock: 2000 }
  ],
  ['枯草芽孢杆菌菌剂 养根抗重茬', 'fertiliser', { 规格: { '1kg': 29.8, '5kg': 128 } }, { tags: ['重茬地', '生根'] }],
  ['矿源黄腐酸钾 改土促根', 'fertiliser', { 规格: { '1kg': 18.8, '10kg': 158 } }],
  ['硝酸钙 速溶补钙', 'fertiliser', { 规格: { '5kg': 26, '25kg': 98 } }],
  ['新型土壤调理剂 酸化板结改良', 'fertiliser', { 规格: { '25kg': 0 } }],
  [
    '磷酸二氢钾 99% 高纯速溶',
    'foliar',
    { 规格: { '0.5kg': 9.9, '1kg': 18.5, '5kg': 82 } },
    { tags: ['促花', '膨果', '抗倒伏', '增甜'] }
  ],
  ['钙镁硼锌叶面肥 防裂果脐腐', 'foliar', { 规格: { '0.5L': 32, '1L': 59 } }, { share: 0.88, pictureWidth: 320 }],
  ['海藻酸叶面肥 抗寒抗旱', 'foliar', { 规格: { '0.5L': 25.8, '1L': 46, '5L': 205 } }],
  ['氨基酸水溶肥 弱苗提神', 'foliar', { 规格: { '1L': 28, '5L': 118 } }],
  ['液体硼肥 保花保果', 'foliar', { 规格: { '0.1L': 8.8, '0.5L': 36 } }, { stock: 8 }],
  ['螯合铁 防黄叶小叶', 'foliar', { 规格: { '100g': 12.5, '1kg': 98 } }],
  ['生根粉 移栽扦插促根', 'regulator', { 规格: { '20g': 4.5, '100g': 18 } }],
  [
    '电动喷雾器 锂电池背负式',
    'tool',
    { 容量: { '16L': 189, '18L': 218, '20L': 239 }, 电池: ['8Ah', '12Ah'] },
    { without: [['20L', '8Ah']], soldOut: ['18L'], hasVideo: true, tags: ['两年质保'] }
  ],
  ['SK5修枝剪 省力不粘刀', 'tool', { 颜色: { 红色: 39, 绿色: 39, 橙色: 42 } }, { pictured: '颜色' }],
  ['园艺锹 锰钢加厚', 'tool', { 款式: { 尖头: 28, 平头: 32 } }],
  ['劳保手套 浸胶防滑耐磨', 'tool', { 尺码: { M: 3.2, L: 3.2 } }, { min: 12, step: 12, stock: 3000 }],
  ['黄色诱虫板 蚜虫白粉虱', 'trap', { 规格: { '20×25cm': 0.6, '25×40cm': 0.9 } }, { min: 50, step: 50, stock: 8000 }],
  ['蓝色诱虫板 蓟马种蝇', 'trap', { 规格: { '20×25cm': 0.6 } }, { min: 50, step: 50, stock: 8000 }],
  [
    'PO大棚膜 流滴消雾五年',
    'film',
    { 厚度: { '0.08mm': 6.8, '0.1mm': 8.2, '0.12mm': 9.6 }, 颜色: ['透明', '蓝色'] },
    { pictured: '颜色', min: 50, step: 10, stock: 20000, tags: ['按米卖'] }
  ],
  ['黑地膜 保墒除草', 'film', { 宽度: { '0.9米': 42, '1.2米': 56 } }],
  ['银黑膜 驱蚜反光增色', 'film', { 宽度: { '1.2米': 68 } }, { comesInSpring: true }],
  [
    '贴片式滴灌带 出水均匀',
    'drip',
    { 长度: { '500米': 92, '1000米': 178 }, 孔距: ['10cm', '20cm', '30cm'] },
    { without: [['1000米', '10cm']] }
  ],
  ['微喷管 五孔斜喷', 'drip', { 长度: { '100米': 36, '200米': 68 } }],
  ['滴箭套装 盆栽草莓用', 'drip', { 规格: { '50支': 45, '100支': 82 } }],
  [
    '滴灌套装 一亩地自己就能装',
    'combo',
    { 规格: { 标准套: 188 } },
    { parts: ['贴片式滴灌带', '微喷管', '大量元素水溶肥 平衡型', '黑地膜'] }
  ],
  [
    '防晒工作服 透气速干',
    'tool',
    { 颜色: { 藏青: 79, 军绿: 79 }, 尺码: ['M', 'L', 'XL'], 款式: ['长袖', '连帽'] },
    { pictured: '颜色', without: [['军绿', 'XL', '连帽']], sizeChart: 'static/size_chart.png', tags: ['地里干活穿'] }
  ],
  ['帆布劳保手套 积分换好物', 'tool', { 规格: { 一副: 6 } }, { points: 60 }],
  ['充电式修枝剪 积分换好物', 'tool', { 规格: { 一把: 260 } }, { points: 2600 }],
  ['园艺锹 旧款清仓', 'tool', { 款式: { 尖头: 19 } }, { isOffSale: true }],
  ['喷雾器配件包 密封圈喷头', 'tool', { 规格: { 一套: 8 } }, { onlyWithOthers: true }],
  ['SK5修枝剪 积分换好物', 'tool', { 颜色: { 红色: 39, 绿色: 39 } }, { points: 280, soldOut: ['绿色'] }],
  ['园艺锹 积分换好物', 'tool', { 款式: { 尖头: 28 } }, { points: 200, soldOut: ['尖头'] }],
  ['磷酸二氢钾 积分换好物', 'foliar', { 规格: { '0.5kg': 10 } }, { points: 90 }],
  ['大量元素水溶肥 积分换好物', 'fertiliser', { 规格: { '5kg': 48 } }, { points: 120 }],
  ['樱桃番茄种子 积分换好物', 'seed', { 规格: { '20粒': 6 } }, { points: 50 }],
  ['滴灌套装 积分换好物', 'combo', { 规格: { 试用套: 12 } }, { points: 100, parts: ['黄色诱虫板', '蓝色诱虫板'] }],
  [
    'BrenmoorT恤 纯棉透气',
    'gift',
    { 颜色: { 白色: 39, 绿色: 39 }, 尺码: ['L', 'XL', 'XXL'] },
    { onlyWithOthers: true, soldOut: ['XXL'] }
  ],
  ['蔬菜种植手册 图文版', 'gift', { 版本: { 平装: 36 } }, { onlyWithOthers: true, min: 5 }],
  ['防水围裙 下地不脏衣', 'gift', { 尺码: { 均码: 19 } }, { onlyWithOthers: true, soldOut: ['均码'] }]
]

const categories = [
  { ShowCategoryID: '1101', CategoryName: '种子种苗', rows: seeds },
  { ShowCategoryID: '1102', CategoryName: '病虫草害', rows: protection },
  { ShowCategoryID: '1103', CategoryName: '肥料农具', rows: supplies }
]
/** Id of the category that contains the whole shop. */
export const allCategories = '1091'
export const showCategories = categories.map(({ ShowCategoryID, CategoryName }) => ({ ShowCategoryID, CategoryName }))

export const products: Product[] = categories
  .flatMap(({ ShowCategoryID, rows }) => rows.map((row, index) => ({ row, ShowCategoryID, index })))
  .map(({ row: [name, kind, attributes, details = {}], ShowCategoryID, index }, place) => {
    const ProductID = 501 + place
    const titles = Object.keys(attributes)
    const [prices, ...others] = Object.values(attributes) as [Record<string, number>, ...string[][]]
    const combinations = others
      .reduce(
        (begun, values) => begun.flatMap(first => values.map(value => [...first, value])),
        Object.keys(prices).map(first => [first])
      )
      .filter(values => !details.without?.some(pair => pair.join() === values.join()))
    // The label in the picture shows the product's name. Each value of the `pictured` attribute has its own picture.
    const { labels } = kinds[kind]!
    const label = labels.findIndex(each => name.includes(each)) + 1
    const picturedPlace = titles.indexOf(details.pictured ?? '')
    const picturedValues = [...new Set(combinations.map(values => values[picturedPlace]))]
    return {
      ...details,
      ProductID,
      ShowCategoryID,
      shelf: ShowCategoryID + [Object.keys(kinds).indexOf(kind), label].map(part => String(part + 10)).join(''),
      name,
      kind,
      titles,
      brand: place % brands.length,
      sales: ((place * 37 + 11) % 97) * 13,
      goods: combinations.map((values, variety) => ({
        GoodsID: ProductID * 100 + variety + 1,
        values,
        price: prices[values[0]!]!,
        stock: values.some(value => details.soldOut?.includes(value)) ? 0 : (details.stock ?? 500),
        ThumbImagePath: `goods/${kind}-${label + labels.length * (index + picturedValues.indexOf(values[picturedPlace]))}${details.pictureWidth ? `-${details.pictureWidth}x640` : ''}.jpg`
      }))
    }
  })

export function findGoods(GoodsID: number | string): { product: Product; goods: Goods } | undefined {
  const product = products.find(({ goods }) => goods.some(each => each.GoodsID === Number(GoodsID)))
  return product && { product, goods: product.goods.find(each => each.GoodsID === Number(GoodsID))! }
}

/** The products that are shown in the shop's lists. */
export const onShelves = products.filter(
  ({ points, isOffSale, onlyWithOthers }) => !points && !isOffSale && !onlyWithOthers
)

/** The items that a combined item consists of: the first item of each product in `parts`. */
export const partsOf = (product: Product) =>
  (product.parts ?? []).map(begin => {
    const part = products.find(({ name }) => name.startsWith(begin))!
    return { product: part, goods: part.goods[0]! }
  })

/** Stock of the warehouse that delivers to the province. The southern one holds half as much. */
export function stockIn({ stock }: Goods, ProvinceID = 0): number {
  if (!isReached({ ProvinceID })) return 0
  return ProvinceID >= 420000 && ProvinceID < 600000 ? Math.floor(stock / 2) : stock
}

export const money = (amount: number) => amount.toFixed(2)
export const yuan = (cents: number) => money(cents / 100)
export const finalPrice = (product: Product, goods: Goods) => money(goods.price * (product.share ?? 1))
/** Price in a flash sale. `flash` is the price of the first item; the others are reduced by the same share. */
export const flashPrice = ({ flash, goods: [first] }: Product, { price }: Goods) =>
  money(flash ? (price * flash) / first!.price : price)
export const openSaleTime = (product: Product) =>
  product.comesInSpring ? `${new Date().getFullYear() + 1}-03-01 09:00:00` : ''

/** The fields that all replies about items have in common. */
export function goodsBase(product: Product, goods: Goods): GoodsBase {
  return {
    GoodsID: goods.GoodsID,
    ProductID: product.ProductID,
    IsCombine: product.parts ? 1 : 0,
    GoodsAliasName: product.name,
    ThumbImagePath: goods.ThumbImagePath,
    GoodsAttributeList: goods.values.map(AttributeValue => ({ AttributeValue })),
    Price: money(goods.price),
    MarketPrice: money(product.share || product.tags ? goods.price * 1.2 : goods.price),
    LastPrice: finalPrice(product, goods),
    IsShowLastPrice: product.share ? 1 : 0,
    ScorePrice: product.points ?? Math.ceil(goods.price * 10),
    MinimumCount: product.min ?? 1,
    StepCount: product.step ?? 1
  }
}
/** The parts of a combined item, as replies list them. */
export const subGoodsOf = (product: Product) =>
  partsOf(product).map(part => ({ ...goodsBase(part.product, part.goods), GoodsCombineCount: 1 }))
