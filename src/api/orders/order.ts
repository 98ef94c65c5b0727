import { action, repeatable } from '../action'
import type { OfflineAccount } from '../money/balance'
import type { SubGoods } from '../goods/goods'

const endpoint = 'sharemall/v1/myorder'

export interface OrderCounts {
  WaitPay: number
  WaitSend: number
  WaitReceipt: number
  WaitComment: number
  TrialTotal: number
  TrialWait: number
  ScoreWaitSend: number
}
export const getOrderCounts = repeatable<object, OrderCounts>(endpoint, 'tarvex.ordercountgroupstatus.query')

/** An order without its lines. Amounts are texts with two decimals. */
export interface CoreOrder {
  CoreOrderID: number
  /** 2 to be paid, 3 to be sent, 4 sent, 5 finished, 7 cancelled, 10 partly paid */
  CoreOrderStatusID: number
  CoreOrderStatus: string
  /** 6 and 27: the member cannot cancel the order */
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
  /** the part already paid */
  RealPayAmount?: string
  /** the price in points */
  ScorePaymentPrice?: number | string
  CancelReason?: string
  AddTime: string
  PaymentTime?: string
  CancelTime?: string
  DeliveryTime?: string
  FinishTime?: string
  PaymentType?: string
  /** 14: group purchase */
  WorkflowID?: number
  IsCommented?: number
}

export interface OrderLine {
  OrderGoodsID: number
  GoodsID: number
  /** 1 ordered item, 2 gift */
  GoodsTypeID: number
  /** `OrderGoodsID` of the line that a gift belongs to; 0 if there is none */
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
  /** 1: after-sales service is possible */
  IscanApply?: number | boolean
  SubGoodsList?: SubGoods[]
}

export interface OrderInvoiceState {
  ShowInvoiceDetailBtn?: number
  /** 1: shows the button; it works if `CanApplyInvoice` is 1 too */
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
  /** after how long an unpaid order is cancelled, as text */
  ExpireTimeStr?: string
  IsCommented?: number
  ConsigneeDetail?: Partial<Consignee>
  /** newest first */
  WaybillRoute?: WaybillStep[]
  CoreOrderGoodsDetail?: OrderLine[]
  LeftPayAmount?: string
  CoreOrderGoodsCount?: number
  CancelReasonList?: Record<string, string>
  /** `IsLock` 1: the order is being packed and can no longer be changed */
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
  /** the price in points */
  ScorePaymentPrice?: number | string
}
export type OrderTab = 'all' | 'waitpay' | 'received' | 'waitsign' | 'finished' | 'closed'
/** Search by state and keywords, or by order numbers. */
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
/** The service refuses this if the order's address can no longer be changed. */
export const checkConsigneeEdit = repeatable<{ CoreOrderID: number }>(endpoint, 'tarvex.order.consignee.edit.check')

export interface GroupBuyDetail {
  /** absent or 0: not a group purchase */
  CoreOrderID?: number
  GoodsID: number
  GoodsAliasName: string
  ThumbImagePath: string
  StartTime: string
  EndTime: string
  /** 1 needs more members, 2 complete */
  GroupBuyStatusID: number
  LeftPurchaserCount: number
}
export const getOrderPromotionDetail = repeatable<
  { CoreOrderID: number | string },
  { GroupBuyDetail?: Partial<GroupBuyDetail> }
>(endpoint, 'tarvex.order.promotion.detail.get')

/** An order line as it was when the order was placed. */
export type SnapshotLine = Omit<OrderLine, 'GoodsID' | 'GoodsTypeID'>
export const getSnapshotOrderGoodsList = repeatable<
  { CoreOrderID: number | string },
  { IsScoreOrder?: boolean; OrderGoodsList?: SnapshotLine[] }
>('sharemall/v1/snapshot', 'tarvex.snapshot.orderGoods.list.get')
export interface GoodsSnapshot {
  GoodsID: number
  GoodsAliasName: string
  /** 1: main pictures, 3: pictures of the description */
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
/** Returns the snapshot of one part of a combined item. */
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
