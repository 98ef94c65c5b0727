import type { GoodsQuery } from '../../api/goods/goods'

/** What the goods are narrowed to, as every request carries it. */
export type GoodsFilter = Required<Pick<GoodsQuery, 'MinSalePrice' | 'MaxSalePrice' | 'BrandID' | 'GoodsAttribute'>>
export const noFilter = (): GoodsFilter => ({ MinSalePrice: '', MaxSalePrice: '', BrandID: [], GoodsAttribute: [] })
