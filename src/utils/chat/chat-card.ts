import { state } from '../../store'
import { attachment, staticImage } from '../pictures'

/** The card with which a chat is shared: the item that is open in it, or the app. */
export const chatCard = (goods?: { GoodsID: number; GoodsAliasName: string; ThumbImagePath?: string }) =>
  goods
    ? {
        title: goods.GoodsAliasName,
        imageUrl: attachment(goods.ThumbImagePath),
        path: `/page-module/product-detail/product-detail?GoodsID=${goods.GoodsID}&InnerBuyID=0&InviterMemberID=${state.MemberID || ''}`
      }
    : { title: state.platformTitle, imageUrl: staticImage('index_share_bg.png'), path: '/pages/index/index' }
