import { action, repeatable } from '../action'
import type { OfflineAccount } from '../money/balance'
import type { SubGoods } from '../goods/goods'

const endpoint = 'sharemall/v1/myorder'

/** How many of the member's orders wait for something. */
export interface OrderCounts {
  WaitPay: number
  WaitSend: number
  WaitReceipt: number
  WaitComment: number
  /** trial orders in all, and those that wait */
  TrialTotal: number
  TrialWait: number
  /** orders of the points shop that are to be sent */
  ScoreWaitSend: number
}
export const getOrderCounts = repeatable<object, OrderCounts>(endpoint, 'tarvex.ordercountgroupstatus.query')

/** The head of an order. Amounts are texts with two decimals, times are local. */
export interface CoreOrder {
  CoreOrderID: number
  /** 2 to be paid, 3 to be sent, 4 on its way, 5 finished, 7 cancelled, 10 paid in part */
  CoreOrderStatusID: number
  CoreOrderStatus: string
  /** 6 and 27 cannot be cancelled by the member */
  OrderTypeID: number
  ExpireTime?: string
  GoodsAmount: string
  DeliveryAmount: string
  DeliveryDiscountAmount?: string
  GoodsDeductionAmount?: string
  PromotionAmount?: string
  CouponAmount?: string
  UseScoreAmount?: string
  UseBalanceAmount?: string
  PaymentAmount: string
  /** part of it that is paid */
  RealPayAmount?: string
  /** what it cost in points */
  ScorePaymentPrice?: number | string
  CancelReason?: string
  AddTime: string
  PaymentTime?: string
  CancelTime?: string
  DeliveryTime?: string
  FinishTime?: string
  PaymentType?: string
  /** 14: bought in a group */
  WorkflowID?: number
  IsCommented?: number
}

export interface OrderLine {
  OrderGoodsID: number
  GoodsID: number
  /** 1 goods, 2 gift */
  GoodsTypeID: number
  /** the line whose gift it is, or 0 */
  ParentID?: number
  GoodsAliasName: string
  GoodsImagePath: string
  GoodsAttribute?: { AttributeValue: string }[]
  SalePrice: string
  FinalPrice: string
  ScoreFinalPrice?: number | string
  GoodsCount: number
  /** 1: the gift has run out */
  IsNoStock?: number
  /** after-sales service may be asked for */
  IscanApply?: number | boolean
  SubGoodsList?: SubGoods[]
}

export interface OrderInvoiceState {
  /** 1: there is an invoice to look at */
  ShowInvoiceDetailBtn?: number
  /** 1: one may be applied for, if `CanApplyInvoice` is 1 too */
  ShowApplyInvoiceBtn?: number
  CanApplyInvoice?: number
  CanNotApplyInvoiceReason?: string
  InvoiceIDList?: number[]
  InvoiceApplyID?: number
  InvoiceAmount?: string
}

interface WaybillStep {
  Memo: string
  Time: string
}
export interface Consignee {
  ConsigneeID?: number
  RealName: string
  MobileNumber: string
  IsDefault?: number | string
  ProvinceName?: string
  CityName?: string
  CountyName?: string
  Address?: string
}
export interface OrderDetailData {
  CoreOrderDetail: CoreOrder
  /** after how long an unpaid order is cancelled */
  ExpireTimeStr?: string
  IsCommented?: number
  ConsigneeDetail?: Partial<Consignee>
  /** newest first */
  WaybillRoute?: WaybillStep[]
  CoreOrderGoodsDetail?: OrderLine[]
  LeftPayAmount?: string
  CoreOrderGoodsCount?: number
  CancelReasonList?: Record<string, string>
  /** 1: it is being packed, and nothing about it can change */
  DeliveryOrder?: { IsLock?: number }
  IsShowApplyRefundBtn?: number
  IsScoreOrder?: boolean
  ShowInvoice?: OrderInvoiceState
}
export const getOrderDetail = repeatable<{ CoreOrderID: number | string }, OrderDetailData>(
  endpoint,
  'tarvex.order.detail.get'
)

export interface OrderListEntry {
  CoreOrderDetail: CoreOrder
  CoreOrderStatus: string
  WorkflowStatus?: string
  OrderType?: string
  LatestWayBillRoute?: Partial<WaybillStep>
  CoreOrderGoodsDetail?: OrderLine[]
  GoodsCount: number
  IsCommented?: number
  ShowInvoice?: OrderInvoiceState
  IsGroupBuy?: number
  /** what it cost in the points shop */
  ScorePaymentPrice?: number | string
}
export type OrderTab = 'all' | 'waitpay' | 'received' | 'waitsign' | 'finished' | 'closed'
/** By status and a word, or those of these numbers. */
export interface OrderSearch {
  PageID: number
  PageSize?: number
  Keywords?: string
  Search?: OrderTab
  CoreOrderID?: number[]
}
export const getMyOrderList = repeatable<OrderSearch, { List?: OrderListEntry[] }>(endpoint, 'tarvex.order.list.get')

export const cancelOrder = action<{ CoreOrderID: number; CancelReasonID: number }>(endpoint, 'tarvex.order.cancel')
export const confirmOrder = action<{ CoreOrderID: number }>(endpoint, 'tarvex.order.confirm')
/** Whether the address of a paid order may still change. */
export const checkConsigneeEdit = repeatable<{ CoreOrderID: number }>(endpoint, 'tarvex.order.consignee.edit.check')

export interface GroupBuyDetail {
  /** absent or 0: the order is none of a group */
  CoreOrderID?: number
  GoodsID: number
  GoodsAliasName: string
  ThumbImagePath: string
  StartTime: string
  EndTime: string
  /** 1 waits for more buyers, 2 complete */
  GroupBuyStatusID: number
  LeftPurchaserCount: number
}
export const getOrderPromotionDetail = repeatable<
  { CoreOrderID: number | string },
  { GroupBuyDetail?: Partial<GroupBuyDetail> }
>(endpoint, 'tarvex.order.promotion.detail.get')

/** The goods as they were when they were ordered. */
export type SnapshotLine = Omit<OrderLine, 'GoodsID' | 'GoodsTypeID'>
export const getSnapshotOrderGoodsList = repeatable<
  { CoreOrderID: number | string },
  { IsScoreOrder?: boolean; OrderGoodsList?: SnapshotLine[] }
>('sharemall/v1/snapshot', 'tarvex.snapshot.orderGoods.list.get')
export interface GoodsSnapshot {
  GoodsID: number
  GoodsAliasName: string
  /** 1: of the goods, 3: of its description */
  GoodsImagesList?: { 1?: string[]; 3?: string[] }
  GoodsAttribute?: { AttributeValue: string }[]
  GoodsCount?: number
  PackingUnit?: string
  SubGoodsList?: SubGoods[]
}
export const getMainGoods = repeatable<{ OrderGoodsID: number | string }, { OrderGoodsDetail?: GoodsSnapshot }>(
  'sharemall/v1/snapshot',
  'tarvex.snapshot.orderGoods.detail.get'
)
/** A part of a group of goods. */
export const getDeputyGoods = repeatable<{ SubGoodsID: number | string }, { SubGoodsDetail?: GoodsSnapshot }>(
  'sharemall/v1/snapshot',
  'tarvex.snapshot.subGoods.detail.get'
)

export interface PaidOrder {
  CoreOrderID: number
  RealPayAmount?: string
  BalanceDeductionAmount?: string
}
export const getWechatPaySuccessed = repeatable<
  { TransactionID: string; CoreOrderID: string },
  { CoreOrderDetail?: PaidOrder }
>('sharemall/v1/paymodes', 'tarvex.wechatpay.successed.get')
export const getOfflineInfo = repeatable<
  { CoreOrderID: string },
  { CoreOrderDetail?: { CoreOrderID?: number; PaymentAmount?: string }; AccountList?: OfflineAccount[] }
>('sharemall/v1/paymodes', 'tarvex.offline.info.get')
