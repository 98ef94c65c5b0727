import { getShowCategories, getSubShowCategories, type ShowCategoryNode } from '../../src/api/goods/goods'
import { onShelves, products, showCategories } from '../content/goods'
import { answer } from '../host/answer'
import { kinds } from '../pictures/goods'

/** The shop's categories in three tiers: departments, kinds of products, and the labels of each kind. */

export const kindNames: Record<string, string> = {
  seed: '种子种苗',
  pesticide: '杀虫剂',
  fungicide: '杀菌剂',
  herbicide: '除草剂',
  regulator: '生长调节',
  combo: '省心套餐',
  fertiliser: '底肥追肥',
  foliar: '叶面肥',
  tool: '农具劳保',
  trap: '诱虫板',
  film: '农膜',
  drip: '滴灌设备'
}

type Banner = Pick<ShowCategoryNode, 'BannerPath' | 'LinkPageID' | 'LinkParameter'>
const goodsNamed = (begin: string) => String(products.find(({ name }) => name.startsWith(begin))!.goods[0]!.GoodsID)
const banners: Record<string, Banner> = {
  1101: { BannerPath: 'banner/season-1-520x200.jpg', LinkPageID: 2, LinkParameter: '' },
  1102: { BannerPath: 'banner/protect-1-520x200.jpg', LinkPageID: 1, LinkParameter: goodsNamed('番茄套餐') },
  1103: { BannerPath: 'banner/coupon-1-520x200.jpg', LinkPageID: 3, LinkParameter: '' },
  滴灌设备: { BannerPath: 'banner/drip-1-520x200.jpg', LinkPageID: 1, LinkParameter: goodsNamed('滴灌套装') }
}

const node = (ShowCategoryID: string, CategoryName: string, IconPath = ''): ShowCategoryNode => ({
  ShowCategoryID,
  CategoryName,
  IconPath,
  IndividualLink: '',
  ...(banners[ShowCategoryID] ?? banners[CategoryName] ?? { BannerPath: '', LinkPageID: 0, LinkParameter: '' })
})

/** The categories one tier below. Each has its first product, whose picture is the icon. */
function childCategories(id: string) {
  const length = id.length + 2
  const firsts = onShelves.filter(
    ({ shelf }, place) =>
      shelf.startsWith(id) && onShelves.findIndex(other => other.shelf.startsWith(shelf.slice(0, length))) === place
  )
  return firsts.map(product => ({
    id: product.shelf.slice(0, length),
    product,
    icon: product.goods[0]!.ThumbImagePath
  }))
}

answer(getShowCategories, () => [
  ...showCategories.map(({ ShowCategoryID, CategoryName }) => node(ShowCategoryID, CategoryName)),
  { ...node('1104', '积分好物'), IndividualLink: 'page-person/redeem/redeem' }
])
answer(getSubShowCategories, ({ ShowCategoryID }) =>
  childCategories(String(ShowCategoryID)).map(({ id, product, icon }) => ({
    ...node(id, kindNames[product.kind]!, icon),
    SubShowCategoryList: childCategories(id).map(({ id: last, product: { kind, name }, icon: picture }) =>
      node(last, kinds[kind]!.labels.find(label => name.includes(label)) ?? name, picture)
    )
  }))
)
