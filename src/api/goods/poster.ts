import { action } from '../action'

/** A picture to pass on, with a code that leads into the app: first its code is made, then the picture. */
export const makePosterCode = action<
  { DistributorID: number | string; PosterType: 'goods'; GoodsID: number | string; StoreID: ''; Page: string },
  { PosterID: number }
>('wechat/v3/wechat', 'quelmora.smallprogramcode.get')
export const getPoster = action<
  { PosterID: number; Width: number; Height: number; Selector: string },
  { ImagePath: string }
>('wechat/v3/wechat', 'quelmora.poster.get')
