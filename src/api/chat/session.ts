import { action, repeatable } from '../action'
import type { ConsultEvaluation, EvaluateItem, NextDesire } from './consult'
import type { CouponFacts } from '../goods/coupon'
import type { SavedGoodsEntry } from '../goods/favourite'
import type { InvoiceHistoryEntry } from '../money/issued-invoice'
import type { GoodsCard, MessagePage, MessageSendReply } from './message'

/** A member's chat with the shop's customer service. Each member has one chat per system. */

const endpoint = 'customerservice/v1/consult'

export interface SessionPlace {
  CustomerID?: number
  ConsultCustomerID?: number
  CustomerSystemID: number
  CustomerBusinessID: number
}

export interface CustomerServiceDetail {
  /** the open consultation of the chat, or the last one */
  ConsultID?: number
  /** 1: the member is muted */
  IsProhibitedCustomer?: number
  CustomerImUser?: string
  AdminImUser?: string
}
export const getSessionDetail = repeatable<SessionPlace, CustomerServiceDetail>(endpoint, 'tarvex.consult.detail.get')
/** Returns how many messages from the staff the member has not read. */
export const getSessionUnread = repeatable<
  Pick<SessionPlace, 'CustomerID' | 'CustomerSystemID'>,
  { UnreadCount?: number }
>(endpoint, 'tarvex.consult.session.get')
/** Returns the newest messages, or those before `BeforeMessageID`. */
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
// Send these with `$pubUploadFile`, which adds the file.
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
/** Marks the member's messages up to this one as read by the staff. */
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

// Cards. The member can send the types in `SentCardType`, the staff all types.

/** The ids that a card is sent with. Those that its type does not need are empty. */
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
    /** the price in points */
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
/** Only an "InvoiceExtension" can have an `InvoiceFilePath`. */
export interface InvoiceCard {
  CardType: 'Invoice' | 'InvoiceExtension'
  InvoiceID: number
  /** 1 paper, 2 and 3 electronic */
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
  /** 1 return, 3 exchange */
  WorkOrderTypeID: number
  WorkOrderGoodsList?: { GoodsImagePath: string }[]
  /** the progress as text */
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

// Lists to choose a card from. Orders, favourites and recently viewed items have actions elsewhere.

/** Returns all items in the cart as one page. */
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
