import { action, repeatable } from '../action'
import type { CompanyRegistration, InvoiceProof } from './invoice'
import type { OrderLine } from '../orders/order'

/** Invoices: application, replacement and return. */
const endpoint = 'sharemall/v1/invoice'

export interface InvoiceApplyOptions {
  InvoiceShowTypeList: { ShowInvoiceTypeID: number; ShowInvoice: string }[]
  InvoiceItemTypeList?: { InvoiceItemID: number; InvoiceItem: string }[]
  SpecialCanApply?: 0 | 1
  IsNeedVerifyProof?: 0 | 1
  ProofData?: Partial<InvoiceProof>
}
export const queryApplyOptions = repeatable<object, Partial<InvoiceApplyOptions>>(
  endpoint,
  'tarvex.account.invoice.query'
)

export interface InvoiceOrderEntry {
  CoreOrderDetail: {
    CoreOrderID: number
    IsCanApply?: number
    InvoiceStatusTips?: string
    CanApplyInvoiceAmount?: string
    RealPayAmount?: string
    AddTime?: string
    TotalGoodsCount?: number
  }
  InvoiceDetail?: { AddTime?: string; IssueTime?: string; InvoiceAmount?: string }
  OrderGoodsList?: (OrderLine & { CoreOrderID?: number })[]
}
interface OrderSearch {
  PageID: number
  Keywords: string
  PageSize: number
}
/** `IsCanCombineInvoice` 1: one invoice can cover several orders; 2: each order needs its own. */
export const getWaitApplyList = repeatable<
  OrderSearch,
  { CoreOrderList?: InvoiceOrderEntry[]; IsCanCombineInvoice?: number }
>(endpoint, 'tarvex.invoicewaitapply.list.get')
export const getHasApplyList = repeatable<OrderSearch, { CoreOrderList?: InvoiceOrderEntry[] }>(
  endpoint,
  'tarvex.invoicehasapply.list.get'
)
export const getFinishList = repeatable<OrderSearch, { CoreOrderList?: InvoiceOrderEntry[] }>(
  endpoint,
  'tarvex.invoicefinish.list.get'
)

export interface InvoiceRequest {
  /** 1 ordinary, 2 special */
  InvoiceTypeID: number
  /** 1 on paper, 2 electronic */
  InvoiceStyleID: number
  InvoiceItemTypeID: number | ''
  TitleTypeID?: number
  InvoiceTitle?: string
  TaxpayerCode?: string
  MobileNumber?: string
}
export const applyNewInvoice = action<InvoiceRequest & { CoreOrderID: string[] }, { ApplyInvoiceTips?: string }>(
  endpoint,
  'tarvex.invoice.applynewinvoice'
)
export interface ReplacedInvoice {
  InvoiceID: number | string
  ExchangeReasonID: number
  Memo: string
  /** `InvoiceStyleID` of the invoice to be replaced */
  useInvoiceStyleID: number | string
}
export const exchangeInvoice = action<InvoiceRequest & ReplacedInvoice, { ApplyInvoiceTips?: string }>(
  endpoint,
  'tarvex.invoice.exchangeinvoice'
)

/** An application for an invoice. The replies use different names for the same field, and some omit the texts. */
export interface InvoiceApplicationInfo extends Partial<Omit<CompanyRegistration, 'CompanyName' | 'RegisterAddress'>> {
  InvoiceID?: number
  InvoiceTitle?: string
  InvoiceStyleName?: string
  InvoiceTypeName?: string
  InvoiceStyle?: string
  InvoiceType?: string
  /** 1 on paper; 2 and 3 electronic */
  InvoiceStyleID?: number
  InvoiceTypeID?: number
  InvoiceContent?: string
  InvoiceItemType?: string
  InvoiceItemTypeID?: number
  Address?: string
  InvoiceAmount?: string
  AddTime?: string
  /** 1 waiting to be issued, 3 issued */
  InvoiceStatusID?: number
}
/** The invoice that was requested together with an order. */
export interface OrderedInvoice extends InvoiceApplicationInfo {
  InvoiceShowTypeID?: number
  TitleTypeID?: number
  RegisterAddress?: string
  RegisterPhoneNumber?: string
  RealName?: string
  MobileNumber?: string
  CanModify?: number
}
export const getOrderInvoice = repeatable<{ CoreOrderID: number | string }, { InvoiceDetail?: OrderedInvoice }>(
  'sharemall/v1/myorder',
  'tarvex.order.invoice.detail'
)
interface OrderInvoiceChange {
  CoreOrderID: number | string
  InvoiceFrom: 'CoreOrder' | 'Member'
  InvoiceID?: number
  ShowInvoiceTypeID: number
  InvoiceDetail: { MobileNumber: string; InvoiceItemTypeID: number | '' }
}
export const modifyOrderInvoice = repeatable<OrderInvoiceChange>('sharemall/v1/myorder', 'tarvex.order.invoice.modify')

export interface IssuedInvoice {
  InvoiceCode?: string
  InvoiceNumber: string
  InvoiceAmount: string
  IssueTime: string
  InvoiceFilePath?: string
  InvoiceImagePath?: string
}
export interface InvoiceDelivery {
  InvoiceID?: number
  RealName?: string
  MobileNumber?: string
  ProvinceName?: string
  City?: string
  County?: string
  Address?: string
}
export interface InvoiceDetailData {
  baseInfo?: InvoiceApplicationInfo
  InvoiceList?: IssuedInvoice[]
  CoreOrderCount?: number
  InvoiceCount?: number
  invoiceDelivery?: InvoiceDelivery
}
export const getInvoiceDetail = repeatable<{ InvoiceID: number | string }, InvoiceDetailData>(
  endpoint,
  'tarvex.invoice.query.detail'
)

export const getInvoiceControl = repeatable<
  object,
  { CanExchangeInvoice?: boolean | number; CanReturnInvoice?: boolean | number }
>(endpoint, 'tarvex.invoice.control')
/** An invoice, an application for one, or a request to replace or return one. */
export interface InvoiceHistoryEntry {
  AddTime?: string
  InvoiceStatus?: string
  InvoiceExchangeStatus?: string
  InvoiceReturnStatus?: string
  InvoiceStyle?: string
  InvoiceType?: string
  InvoiceTitle?: string
  InvoiceItemType?: string
  TaxpayerCode?: string
  InvoiceAmount?: string
  InvoiceID: number
  InvoiceApplyID?: number
  InvoiceStyleID?: number
  InvoiceExchangeID?: number
  /** 1: the request is open and can be cancelled */
  InvoiceExchangeStatusID?: number
  InvoiceReturnID?: number
  InvoiceReturnStatusID?: number
  /** true: the invoice can no longer be replaced */
  isOverExchange?: boolean | number
  /** true: the invoice can no longer be returned */
  isOverReturn?: boolean | number
}
interface HistorySearch {
  PageID: number
  Keywords: string
}
interface HistoryPage {
  List?: InvoiceHistoryEntry[]
}
export const getIssuedInvoices = repeatable<HistorySearch, HistoryPage>(endpoint, 'tarvex.invoice.list.get')
export const getWaitingInvoices = repeatable<HistorySearch, HistoryPage>(endpoint, 'tarvex.invoiceapply.wait.get')
export const getExchangedInvoices = repeatable<HistorySearch, HistoryPage>(endpoint, 'tarvex.exchangeinvoice.list.get')
export const getReturnedInvoices = repeatable<HistorySearch, HistoryPage>(endpoint, 'tarvex.returninvoice.list.get')
export const getInvoicesOfOrder = repeatable<{ CoreOrderID: number | string }, HistoryPage>(
  endpoint,
  'tarvex.coreorderinvoice.list.get'
)

export const cancelInvoice = repeatable<{ InvoiceApplyID: number | string }>(endpoint, 'tarvex.invoice.cancel')
export const cancelExchange = repeatable<{ InvoiceExchangeID: number }>(endpoint, 'tarvex.invoiceexchange.cancel')
export const cancelReturn = repeatable<{ InvoiceReturnID: number }>(endpoint, 'tarvex.invoicereturn.cancel')

export interface InvoiceReason {
  ReasonID: number
  Reason: string
}
export const getReturnReasons = repeatable<object, { List?: InvoiceReason[] }>(
  endpoint,
  'tarvex.returninvoice.reason.get'
)
export const getExchangeReasons = repeatable<object, { List?: InvoiceReason[] }>(
  endpoint,
  'tarvex.exchangeinvoice.reason.get'
)
/** Where to send back a paper invoice. */
export interface ReturnMailAddress {
  InvoiceReturnContact: string
  InvoiceReturnPhone: string
  InvoiceReturnProvince: string
  InvoiceReturnCity: string
  InvoiceReturnCounty: string
  InvoiceReturnAddress: string
}
export const getReturnAddress = repeatable<object, Partial<ReturnMailAddress>>(
  endpoint,
  'tarvex.invoicereturn.address.get'
)
export const applyReturn = action<{ InvoiceID: number | string; ReturnReasonID: number; Memo: string }>(
  endpoint,
  'tarvex.invoicereturn.apply'
)

/** The same address under the names that the details of requests use. */
export interface InvoiceRefund {
  InvoiceRefundContact: string
  InvoiceRefundPhone: string
  InvoiceRefundProvince: string
  InvoiceRefundCity: string
  InvoiceRefundCounty: string
  InvoiceRefundAddress: string
  /** only for a return: 1 waiting, 3 done */
  InvoiceStatusID?: number
}
export interface ExchangeDetail {
  InvoiceRefund?: Partial<InvoiceRefund>
  InvoiceInfo?: InvoiceApplicationInfo
  InvoiceDelivery?: InvoiceDelivery
  invoiceExtensionList?: IssuedInvoice[]
  OrderList?: unknown[]
}
export const getExchangeDetail = repeatable<{ InvoiceExchangeID: number | string }, ExchangeDetail>(
  endpoint,
  'tarvex.exchangeinvoice.detail.get'
)
export const getReturnDetail = repeatable<{ InvoiceID: number | string }, { InvoiceRefund?: Partial<InvoiceRefund> }>(
  endpoint,
  'tarvex.returninvoice.detail.get'
)
/** Returns the invoices that have been replaced. */
export const getReplacedInvoices = repeatable<{ InvoiceExchangeID: number | string }, { List?: IssuedInvoice[] }>(
  endpoint,
  'tarvex.exchangeinvoice.olddetail.get'
)

export const getOrdersOfInvoice = repeatable<{ InvoiceID: number | string }, { CoreOrderIDList?: number[] }>(
  endpoint,
  'tarvex.invoicecoreorder.list.get'
)
/** Returns all lines of an order, gifts included. */
export const getGoodsOfOrder = repeatable<{ CoreOrderID: number | string }, { CoreOrderGoodsDetail?: OrderLine[] }>(
  'mall/v3/myorder',
  'quelmora.order.detail.get'
)
