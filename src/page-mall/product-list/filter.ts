import type { GoodsQuery } from '../../api/goods/goods'

/** The filter fields in the request for a goods list. */
export type GoodsFilter = Required<Pick<GoodsQuery, 'MinSalePrice' | 'MaxSalePrice' | 'BrandID' | 'GoodsAttribute'>>
export const noFilter = (): GoodsFilter => ({ MinSalePrice: '', MaxSalePrice: '', BrandID: [], GoodsAttribute: [] })
