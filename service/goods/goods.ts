import {
  getAttrClickList,
  getAttrGoodsList,
  getAttributeSelectInfo,
  getCombineGoodsList,
  getGoodsInfo,
  changeFavorite,
  getGoodsAddition,
  getGoodsStock,
  getRecommendGoods,
  getRecommendShowCategoryList,
  getShowCategoryGoodsList,
  type AttrQuery,
  type GoodsInfo,
  type GoodsInfoReply,
  type GoodsListEntry,
  type RegionStock,
  type SelectableAttribute,
  type SkcThumb
} from '../../src/api/goods/goods'
import {
  allCategories,
  brands,
  findGoods,
  finalPrice,
  goodsBase,
  onShelves,
  openSaleTime,
  partsOf,
  products,
  showCategories,
  stockIn,
  subGoodsOf,
  type Goods,
  type Product
} from '../content/goods'
import { campaignsOf, inHours, isFor, offerFor, priceEnds, promotions } from '../content/promotions'
import { favouritesOf, rememberGoods } from './favourite'
import { kindNames } from './shelves'
import { answer, page, refuse } from '../host/answer'
import type { World } from '../host/world'
import { kinds } from '../pictures/goods'

const tagsOf = (product: Product) => (product.tags ?? []).map(Keyword => ({ Keyword }))
const videoOf = (product: Product) => (product.hasVideo ? 'video/field-2.webm' : '')

export function goodsListEntry(product: Product, goods = product.goods[0]!): GoodsListEntry {
  return {
    ...goodsBase(product, goods),
    CornerImagePath: product.comesInSpring
      ? 'static/corner_presale.png'
      : product.flash
        ? 'static/corner_sale.png'
        : '',
    GoodsVideoPath: videoOf(product),
    GoodsVideoWeight: 640,
    GoodsVideoHeight: 360,
    CampaignList: campaignsOf(product),
    GoodsTagList: tagsOf(product),
    StockCount: goods.stock
  }
}

export function goodsInfo(product: Product, goods: Goods): GoodsInfo {
  const number = parseInt(goods.ThumbImagePath.split('-')[1]!)
  // Numbers that are `labels.length` apart show the same label, often in another colour.
  const sheets = Array.from(
    { length: product.sheets ?? 1 },
    (_, other) => `goodsdetail/${product.kind}-${number + other * kinds[product.kind]!.labels.length}.jpg`
  )
  return {
    ...goodsBase(product, goods),
    Summary: `${brands[product.brand]}正品，产地直发，技术老师在线指导使用`,
    TradeTypeID: product.points ? 2 : 1,
    GoodsStatusID: product.isOffSale ? 2 : 1,
    OpenSaleTime: openSaleTime(product),
    CampaignList: campaignsOf(product),
    SubGoodsList: subGoodsOf(product),
    GoodsImageList: {
      1: [`goods/${product.kind}-${number}.jpg`, 'photo/farmer-1-640x640.jpg', 'photo/greenhouse-1-640x640.jpg'],
      3: ['banner/detail-750x60.jpg', ...sheets]
    },
    GoodsVideoPath: videoOf(product),
    GoodsVideoWeight: 640,
    GoodsVideoHeight: 360,
    DetailVideoPath: '',
    SizeMapImagePath: product.sizeChart ?? '',
    PackingUnit: '件',
    PackingList: `${product.name} × 1`,
    goodsContent: { Precautions: '请按标签说明使用，存放于儿童接触不到的阴凉干燥处。' }
  }
}

export const needGoods = (GoodsID: number | string) => {
  const found = findGoods(GoodsID)
  if (!found) throw refuse('商品不存在或已下架', 'Goods_Is_Null')
  return found
}
const needProduct = (ProductID: number) => {
  const product = products.find(each => each.ProductID === Number(ProductID))
  if (!product) throw refuse('商品不存在或已下架', 'Product_Is_Null')
  return product
}

/** After a points order (category 1004) the app recommends other items that cost points. */
answer(getRecommendGoods, ({ RecommendCategoryID }) => ({
  RecommendGoodsList: (Number(RecommendCategoryID) === 1004
    ? products.filter(({ points }) => points)
    : onShelves.filter(({ sales }) => sales > 800)
  ).map(product => goodsListEntry(product))
}))
answer(getRecommendShowCategoryList, () => ({ ShowCategoryList: showCategories }))

answer(getShowCategoryGoodsList, query => {
  const { ShowCategoryID, Keyword, MinSalePrice, MaxSalePrice, SortField, SortWay } = query
  const crop = Number(query.ShareCategoryID || query.SharePostCategoryID)
  const filters = (query.GoodsAttribute ?? []).filter(({ AttributeValue }) => AttributeValue?.length)
  const promotion = promotions.find(({ PromotionID }) => PromotionID === Number(query.PromotionID))
  const offered = onShelves
    .filter(product => !query.PromotionID || (promotion && isFor(promotion, product)))
    .filter(
      ({ shelf, name, kind, tags = [], crops, hasVideo }) =>
        (!query.IsVideoGoods || hasVideo) &&
        (!ShowCategoryID || String(ShowCategoryID) === allCategories || shelf.startsWith(String(ShowCategoryID))) &&
        (!Keyword || [name, kindNames[kind], ...tags].some(text => text?.includes(Keyword))) &&
        (!crop || !crops || crops.includes(crop))
    )
  const found = offered.filter(
    ({ brand, goods: [first], goods, titles }) =>
      first!.price >= Number(MinSalePrice || 0) &&
      first!.price <= Number(MaxSalePrice || Infinity) &&
      (!query.BrandID?.length || query.BrandID.includes(brand + 1)) &&
      (!query.GoodsID?.length || goods.some(({ GoodsID }) => query.GoodsID!.map(Number).includes(GoodsID))) &&
      filters.every(({ AttributeTitle, AttributeValue }) =>
        goods.some(({ values }) => AttributeValue!.includes(values[titles.indexOf(AttributeTitle)]!))
      )
  )
  if (SortField === 'SaleCount') found.sort((a, b) => b.sales - a.sales)
  if (SortField === 'SalePrice')
    found.sort((a, b) => (a.goods[0]!.price - b.goods[0]!.price) * (SortWay === 'DESC' ? -1 : 1))
  return {
    GoodsCount: found.length,
    GoodsList: page(found, query.PageID, query.PageSize).map(product => goodsListEntry(product)),
    FilterList: {
      Brand: brands.map((BrandName, index) => ({ BrandID: index + 1, BrandName })),
      GoodsAttribute: [...new Set(offered.flatMap(({ titles }) => titles))].map(AttributeTitle => ({
        AttributeTitle,
        AttributeValues: [
          ...new Set(
            offered.flatMap(({ titles, goods }) =>
              goods.flatMap(({ values }) => values[titles.indexOf(AttributeTitle)] ?? [])
            )
          )
        ]
      }))
    }
  }
})

/** One picture for each value of the `pictured` attribute. */
function skcThumbs({ goods, titles, pictured }: Product): SkcThumb[] {
  const place = titles.indexOf(pictured ?? '')
  const firsts = goods.filter(
    ({ values }, index) => place >= 0 && goods.findIndex(other => other.values[place] === values[place]) === index
  )
  return firsts.map(({ GoodsID, ThumbImagePath, values }) => ({ GoodsID, ThumbImagePath, SkcValue: values[place]! }))
}

/**
 * All attributes with their values. A value can be clicked if there is an item with it and the values chosen for the
 * other attributes.
 */
function selectable({ titles, goods }: Product, chosen: (string | undefined)[]): SelectableAttribute[] {
  return titles.map((Title, place) => {
    const values = [...new Set(goods.map(each => each.values[place]!))]
    const goesWith = (value: string) =>
      goods.some(
        each =>
          each.values[place] === value &&
          chosen.every((other, at) => !other || at === place || each.values[at] === other)
      )
    return {
      Title,
      Value: Object.fromEntries(values.map(value => [value, value])),
      IsClick: Object.fromEntries(values.map(value => [value, goesWith(value) ? 1 : 0]))
    }
  })
}

/** The chosen value of each attribute. Values that cannot be combined with the one tapped last are dropped. */
function chosenValues(
  product: Product,
  { ModelAttributeID, ModelAttributeValue, CurrentModelAttributeID = '', CurrentModelAttributeValue }: AttrQuery
): (string | undefined)[] {
  const chosen = product.titles.map(
    (_, place) => ModelAttributeValue[ModelAttributeID.findIndex(id => id !== '' && Number(id) === place)]
  )
  if (CurrentModelAttributeID === '') return chosen
  const current = Number(CurrentModelAttributeID)
  return chosen.map((value, place) => {
    const isCompatible =
      place === current ||
      product.goods.some(({ values }) => values[place] === value && values[current] === CurrentModelAttributeValue)
    return isCompatible ? value : undefined
  })
}

answer(getGoodsInfo, ({ GoodsID }, { world, visitor }): GoodsInfoReply => {
  const { product, goods } = needGoods(GoodsID)
  if (visitor) rememberGoods(world, visitor.MemberID, goods.GoodsID)
  const end = offerFor(priceEnds, product)
  return {
    GoodsDetail: goodsInfo(product, goods),
    LastPriceInfo: {
      IsShowLastPrice: product.share ? 1 : 0,
      LastPrice: finalPrice(product, goods),
      PromotionEndTime: end ? inHours(end.hours) : '',
      CornerImagePath: end ? 'static/corner_sale.png' : ''
    },
    Goods_Can_Buy: product.onlyWithOthers ? 0 : 1,
    GoodsTagList: tagsOf(product),
    IsComing: goods.price ? 0 : 1,
    ProductSkcInfo: {
      SkcAttr: {
        Title: product.pictured ?? '',
        Brief: product.pictured ? `${skcThumbs(product).length}种${product.pictured}` : ''
      },
      SkcGoodsList: skcThumbs(product)
    },
    SelectAttribute: selectable(product, goods.values)
  }
})

answer(getGoodsStock, ({ GoodsID, ProvinceID }): RegionStock => {
  const { product, goods } = needGoods(GoodsID)
  const ProductValidCount = product.goods.reduce((sum, each) => sum + stockIn(each, Number(ProvinceID)), 0)
  return {
    ValidCount: stockIn(goods, Number(ProvinceID)),
    ProductValidCount,
    DeliveryAmount: ['fertiliser', 'film'].includes(product.kind) || (product.points ?? 0) > 1000 ? '12.00' : '0.00',
    IsSupportDelivery: ProductValidCount ? 1 : 0
  }
})

export function addFavourite(world: World, MemberID: number, GoodsID: number): void {
  const liked = favouritesOf(world, MemberID)
  if (!liked.includes(GoodsID)) liked.unshift(GoodsID)
}
answer(getGoodsAddition, ({ GoodsID }, { world, visitor }) => ({
  FavoriteID: visitor && favouritesOf(world, visitor.MemberID).includes(Number(GoodsID)) ? Number(GoodsID) : 0
}))
answer(changeFavorite, ({ GoodsID }, { world, member }) => {
  const { goods } = needGoods(GoodsID)
  const liked = favouritesOf(world, member.MemberID)
  const place = liked.indexOf(goods.GoodsID)
  if (place < 0) liked.unshift(goods.GoodsID)
  else liked.splice(place, 1)
  return { IsFavorite: place < 0 ? 1 : 0 }
})

answer(getAttrGoodsList, query => {
  const product = needProduct(query.ProductID)
  return {
    AttributeList: selectable(product, chosenValues(product, query)),
    AttrGoodsList: product.goods.map(goods => {
      const { GoodsAttributeList: _values, ...base } = goodsBase(product, goods)
      return {
        ...base,
        StockCount: goods.stock,
        OpenSaleTime: openSaleTime(product),
        SkcGoodsList: skcThumbs(product),
        GoodsAttrList: goods.values.map((Value, place) => ({ Title: product.titles[place]!, Value }))
      }
    }),
    SelectedBusinessID: 1,
    SelectedSystemID: 1,
    AttrGoodsProductDetail: { SkcDetail: { Title: product.pictured ?? '' } }
  }
})

answer(getAttrClickList, query => {
  const product = needProduct(query.ProductID)
  return { AttrClickList: selectable(product, chosenValues(product, query)) }
})

answer(getAttributeSelectInfo, query => {
  const product = needProduct(query.ProductID)
  const chosen = chosenValues(product, { ...query, CurrentModelAttributeID: '' })
  return {
    AttributeList: selectable(product, chosen),
    GoodsDetail: {
      GoodsID:
        product.goods.find(({ values }) => values.every((value, place) => value === chosen[place]))?.GoodsID ?? ''
    }
  }
})

answer(getCombineGoodsList, ({ GoodsID }) => {
  const { product, goods } = needGoods(GoodsID)
  return {
    ThumbImagePath: goods.ThumbImagePath,
    GroupName: product.name,
    CombineGoodsList: partsOf(product).map(part => ({
      ...goodsBase(part.product, part.goods),
      StockCount: part.goods.stock,
      OpenSaleTime: openSaleTime(part.product),
      CartGoodsCount: part.goods.stock ? 1 : 0
    }))
  }
})
