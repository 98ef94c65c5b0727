import { repeatable } from '../action'

// A poster is a picture for sharing, with a QR code that opens the app. Create the code first, then load the picture.
export const makePosterCode = repeatable<
  { DistributorID: number | string; PosterType: 'goods'; GoodsID: number | string; StoreID: ''; Page: string },
  { PosterID: number }
>('wechat/v3/wechat', 'quelmora.smallprogramcode.get')
export const getPoster = repeatable<
  { PosterID: number; Width: number; Height: number; Selector: string },
  { ImagePath: string }
>('wechat/v3/wechat', 'quelmora.poster.get')
