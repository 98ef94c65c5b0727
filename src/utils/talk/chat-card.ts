import { state } from '../../store'
import { attachment, staticImage } from '../pictures'

/** The card of a chat: of the goods that lies open in it, or of the app. */
export const chatCard = (goods?: { GoodsID: number; GoodsAliasName: string; ThumbImagePath?: string }) =>
  goods
    ? {
        title: goods.GoodsAliasName,
        imageUrl: attachment(goods.ThumbImagePath),
        path: `/page-module/product-detail/product-detail?GoodsID=${goods.GoodsID}&InnerBuyID=0&InviterMemberID=${state.MemberID || ''}`
      }
    : { title: state.platformTitle, imageUrl: staticImage('index_share_bg.png'), path: '/pages/index/index' }
