import { repeatable } from '../action'

/** A picture to pass on, with a code that leads into the app: first its code is made, then the picture. */
export const makePosterCode = repeatable<
  { DistributorID: number | string; PosterType: 'goods'; GoodsID: number | string; StoreID: ''; Page: string },
  { PosterID: number }
>('wechat/v3/wechat', 'quelmora.smallprogramcode.get')
export const getPoster = repeatable<
  { PosterID: number; Width: number; Height: number; Selector: string },
  { ImagePath: string }
>('wechat/v3/wechat', 'quelmora.poster.get')
