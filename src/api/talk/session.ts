import { action, repeatable } from '../action'
import type { ConsultEvaluation, EvaluateItem, NextDesire } from './consult'
import type { CouponFacts } from '../goods/coupon'
import type { SavedGoodsEntry } from '../goods/favourite'
import type { InvoiceHistoryEntry } from '../money/issued-invoice'
import type { GoodsCard, MessagePage, MessageSendReply } from './message'

/** A member's chat with the shop's customer service. There is one for each member and system. */

const endpoint = 'customerservice/v1/consult'

export interface SessionPlace {
  CustomerID?: number
  ConsultCustomerID?: number
  CustomerSystemID: number
  CustomerBusinessID: number
}

export interface CustomerServiceDetail {
  /** the period that is open, or the last one */
  ConsultID?: number
  /** 1: the member may not write */
  IsProhibitedCustomer?: number
  CustomerImUser?: string
  AdminImUser?: string
}
export const getSessionDetail = repeatable<SessionPlace, CustomerServiceDetail>(endpoint, 'tarvex.consult.detail.get')
/** How many messages of the staff the member has not read. */
export const getSessionUnread = repeatable<
  Pick<SessionPlace, 'CustomerID' | 'CustomerSystemID'>,
  { UnreadCount?: number }
>(endpoint, 'tarvex.consult.session.get')
/** The newest messages, or those before a key. */
export const getSessionMessages = repeatable<
  SessionPlace & { BeforeMessageID: number | ''; AfterMessageID: '' },
  Pick<MessagePage, 'List'>
>(endpoint, 'tarvex.consult.messagelist.get')

export const sendSessionText = action<
  SessionPlace & { Content: string; QuoteMessageID: number | '' },
  MessageSendReply
>(endpoint, 'tarvex.consult.send.text')
export const sendSessionPicture = action<SessionPlace & { pic: Blob }, MessageSendReply>(
  endpoint,
  'tarvex.consult.send.picture',
  { timeout: 100000 }
)
// These carry a file: $pubUploadFile sends them.
export const sendSessionVideo = action<
  SessionPlace & { MemberID?: number; ResourceDuration: number; pic: string },
  MessageSendReply
>(endpoint, 'tarvex.consult.send.video')
export const sendSessionAudio = action<
  SessionPlace & { MemberID?: number; ResourceDuration: number; AudioContent: string },
  MessageSendReply
>(endpoint, 'tarvex.consult.send.audio')

export const revokeSessionMessages = repeatable<SessionPlace & { ConsultMessageIDList: number[] }, MessageSendReply>(
  endpoint,
  'tarvex.consult.message.revoke'
)
export const recognizeSessionAudio = repeatable<
  Pick<SessionPlace, 'CustomerID' | 'CustomerSystemID'> & { ConsultMessageID: number },
  { AudioContent: string }
>(endpoint, 'tarvex.consult.audio.recognize')
/** The staff have read up to this message. */
export const readSessionMessages = repeatable<SessionPlace & { ConsultMessageID: number | '' }>(
  endpoint,
  'tarvex.consult.message.read'
)

export const getSessionEvaluateConfig = repeatable<
  object,
  { EvaluateItemList: EvaluateItem[]; IsEnableNextDesire?: number; NextDesireList: NextDesire[] }
>(endpoint, 'tarvex.consult.evaluate.config.get')
export const getSessionEvaluation = repeatable<SessionPlace & { ConsultID: number }, ConsultEvaluation>(
  endpoint,
  'tarvex.consult.evaluate.detail.get'
)
export const evaluateSession = action<SessionPlace & { ConsultID: number } & ConsultEvaluation>(
  endpoint,
  'tarvex.consult.evaluate'
)

// Cards. The member sends goods, orders, after-sales orders and invoices, the staff every kind.

/** By what a card is sent; what its kind does not have stays empty. */
export interface CardIDs {
  GoodsID?: number | string
  CoreOrderID?: number | string
  InvoiceExtensionID?: number | string
  WorkOrderID?: number | string
  InvoiceID?: number | string
}
export type SentCardType = 'Goods' | 'CoreOrder' | 'WorkOrder' | 'Invoice'
export const sendSessionCard = action<SessionPlace & CardIDs & { CardType: SentCardType }, MessageSendReply>(
  endpoint,
  'tarvex.consult.send.card'
)

export interface OrderCard {
  CardType: 'CoreOrder'
  CoreOrderID: number
  CoreOrderStatus: string
  OrderGoodsList?: {
    GoodsImagePath: string
    GoodsAliasName: string
    GoodsAttribute?: string[]
    FinalPrice?: string
    /** what it cost in points */
    ScoreFinalPrice?: number | string
    GoodsCount: number
  }[]
  GoodsTotalCount: number
  AddTime: string
}
interface LogisticsCard {
  CardType: 'Logistics'
  CoreOrderID: number
  LogoPath?: string
  WaybillNumber: string
  BrandName: string
  ServicePhone: string
}
/** An "InvoiceExtension" may have its file with it. */
export interface InvoiceCard {
  CardType: 'Invoice' | 'InvoiceExtension'
  InvoiceID: number
  /** 1 on paper, 2 and 3 electronic */
  InvoiceStyleID: number
  InvoiceTitle: string
  InvoiceAmount: string
  IssueDate?: string
  InvoiceStatus?: string
  InvoiceFilePath?: string
}
interface WorkOrderCard {
  CardType: 'WorkOrder'
  WorkOrderID: number
  /** 1 goods go back, 3 are exchanged */
  WorkOrderTypeID: number
  WorkOrderGoodsList?: { GoodsImagePath: string }[]
  /** how far it is */
  Summary: string
  AddTime: string
}
interface SessionCouponCard extends CouponFacts {
  CardType: 'Coupon'
}
interface PromotionTopicCard {
  CardType: 'PromotionTopic'
  PromotionTypeID: number
  PromotionID: number
  MasterImagePath: string
  TopicTitle: string
  StartTime: string
  EndTime: string
}
export type SessionCard =
  GoodsCard | OrderCard | LogisticsCard | InvoiceCard | WorkOrderCard | SessionCouponCard | PromotionTopicCard

// What a card is chosen from, beside the lists of orders, favourites and goods that were looked at.

/** The goods in the cart, all at once. */
export const getCartGoodsView = repeatable<
  { PageID: number; PageSize: number; PageType: 'CustomerService' },
  { List?: SavedGoodsEntry[] }
>('sharemall/v1/cart', 'tarvex.cart.goods.view.get')

interface PickerQuery {
  PageID: number
  PageSize: number
  Keywords: string
}
export const getAppliedInvoices = repeatable<
  PickerQuery,
  { List?: (InvoiceHistoryEntry & { InvoiceExtensionID?: number })[] }
>('sharemall/v1/invoice', 'tarvex.invoice.applied.list.get')
