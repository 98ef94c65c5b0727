import { action, repeatable } from '../action'
import type { ServiceState } from '../goods/goods'
import type { CoreOrder, OrderLine } from './order'

/** Returns, exchanges and refunds. Each application is a work order. */
const endpoint = 'sharemall/v1/service'

interface RefundMode {
  RefundID: number
  RefundName: string
  IsDefault?: number | boolean
}
interface ServiceReason {
  ReasonID: number | string
  ReasonName: string
}
/** `returnModeID` 2: the carrier collects the items. */
interface ReturnMode {
  returnModeID: number
  returnModeName: string
  IsDefault?: number | boolean
}
export interface PickupDay {
  Date: string
  ShowDate: string
  customeStyle?: string
}
export interface PickupHours {
  PickTimeID: number
  Show: string
}

export interface ServiceAddress {
  RealName?: string
  MobileNumber?: string
  Province?: string
  City?: string
  County?: string
  /** the street; entries of the address book have it in `OnlyAddress` */
  Address?: string
  OnlyAddress?: string
  ProvinceID?: number
  CityID?: number
  CountyID?: number
}

export interface WorkOrderGoods {
  GoodsID?: number
  OrderGoodsID?: number
  CoreOrderID?: number
  /** 2: a gift */
  GoodsTypeID?: number
  GoodsImagePath: string
  GoodsAliasName: string
  GoodsName?: string
  GoodsAttribute?: { AttributeValue: string }[]
  FinalPrice?: string
  GoodsCount: number
}

/** The query of the screen, passed on to the service. */
type ScreenQuery = Record<string, string>

export interface ServiceableOrder {
  CoreOrderDetail: CoreOrder
  CoreOrderGoodsDetail?: (OrderLine & ServiceState)[]
  RefundTips?: string
  RefundWorkOrderIDList?: number[]
  IsShowApplyRefundBtn?: number
  IsCanApplyRefund?: number
}
interface ListQuery {
  PageID: number
  PageSize: number | string
  Keywords?: string
}
export const getServiceableOrders = repeatable<ListQuery, { List?: ServiceableOrder[] }>(
  endpoint,
  'tarvex.coreorder.list.get'
)

export interface WorkOrderListEntry {
  WorkOrderID: number
  WorkOrderType?: string
  GoodsList?: WorkOrderGoods[]
  /** the state as text */
  FinishedShow: string
  /** 0: not finished */
  FinishedImg?: string | number
  StatusMessage?: string
}
/** `IsFinished` "1": only open applications, despite the name; "0": all. */
export const getWorkOrders = repeatable<
  ListQuery & { IsFinished?: '0' | '1'; WorkOrderTypeID?: 0; WorkOrderID?: (number | string)[] },
  { List?: WorkOrderListEntry[]; WorkOrderList?: WorkOrderListEntry[] }
>(endpoint, 'tarvex.workorder.list.get')

export interface ServiceType {
  WorkOrderTypeID: number
  OrderTypeName: string
  Tips?: string
  CanApply: number
}
export const getServiceTypes = repeatable<
  { CoreOrderID: string; OrderGoodsID: string; WorkOrderTypeID: '' },
  { OrderGoodsDetail?: WorkOrderGoods; WorkOrderTypeList?: ServiceType[] }
>(endpoint, 'tarvex.workorder.changetype.query')

/** The options for a return or an exchange. */
export interface ApplicationChoices {
  /** `SurplusNumber`: for how many pieces an application is still possible */
  OrderGoodsDetail?: WorkOrderGoods & { SurplusNumber?: number }
  RefundModeList?: RefundMode[]
  ReasonList?: ServiceReason[]
  ReturnModeList?: ReturnMode[]
  PickupDateList?: PickupDay[]
  PickupTimeList?: PickupHours[]
  /** the `Date` and the `Show` to choose first in the lists above */
  PickupDate?: string
  PickupTime?: string
  ConsigneeDetail?: ServiceAddress
}
export const getApplicationChoices = repeatable<ScreenQuery, ApplicationChoices>(
  endpoint,
  'tarvex.workorder.apply.query'
)
export const getRefundChoices = repeatable<
  ScreenQuery,
  Pick<ApplicationChoices, 'ReasonList' | 'RefundModeList'> & {
    CoreOrderDetail?: { GoodsCount?: number; PaymentAmount?: string }
    /** the earlier application, if any */
    WorkOrderInfo?: Partial<WorkOrder>
  }
>(endpoint, 'tarvex.refund.apply.query')

export interface WorkOrder {
  WorkOrderID: number
  /** 1 return, 3 exchange, 6 refund of an order */
  WorkOrderTypeID: number
  WorkOrderType: string
  /** 1: can be changed or cancelled; 2: the member must send the items back */
  WorkOrderStatusID: number
  WorkOrderStatus: string
  /** the latest event */
  Message: string
  AddTime: string
  CoreOrderID: number
  ReturnModeID?: number | string
  ReturnMode?: string
  RefundModeID?: number | string
  RefundMode?: string
  ReasonID?: number | string
  Reason?: string
  ApplyQuestion?: string
  ApplyAmount?: string
  SurplusNumber?: number
  /** `ImageTypeID` 2: the video */
  image?: { ImageTypeID: number | string; ImagePath: string }[]
}
export const getApplication = repeatable<
  ScreenQuery,
  {
    WorkOrderInfo?: WorkOrder
    workOrderGoodsDetail?: { ApplyCount?: number; GoodsID?: number; OrderGoodsID?: number; WorkOrderID?: number }
    PickAddress?: ServiceAddress
    ReceiveAddress?: ServiceAddress
  }
>(endpoint, 'tarvex.workorder.info.get')

/** An application for a refund concerns the whole order: it has no `GoodsID`, addresses or return mode. */
export interface AftersaleApplication {
  WorkOrderID: number | string
  CoreOrderID?: number | string
  /** 5: a refund, which replies call type 6 */
  WorkOrderTypeID: number | string
  OrderGoodsID?: number
  GoodsID?: number
  GoodsCount: number
  ReasonID: number | string
  ApplyQuestion: string
  RefundModeID: number | string
  ReturnModeID: number | string
  ImageList: string[]
  VedioList: string[]
  PickupDate?: string
  PickTimeID?: string
  PickupRealName?: string
  PickupMobileNumber?: string
  PickupProvinceID?: number
  PickupCityID?: number
  PickupCountyID?: number
  PickupAddress?: string
  // The address for the exchanged items
  RealName?: string
  MobileNumber?: string
  ProvinceID?: number
  CityID?: number
  CountyID?: number
  Address?: string
}
type Submitted = { WorkOrderID: number }
export const submitApplication = action<AftersaleApplication, Submitted>(endpoint, 'tarvex.workorder.submit.query')
export const applyForRefund = action<AftersaleApplication, Submitted>(endpoint, 'tarvex.order.refund.apply')
export const modifyRefund = repeatable<AftersaleApplication, Submitted>(endpoint, 'tarvex.workorder.refund.modify')
export const cancelWorkOrder = repeatable<{ WorkOrderID: number | string }>(endpoint, 'tarvex.workorder.cancel.query')

/** A parcel sent back by the member. */
export interface ReturnDelivery {
  DeliveryAgency: string
  DeliveryNumber: string
}
export interface AfterSaleDetail {
  WorkOrderInfo: WorkOrder
  WorkOrderGoodsList?: WorkOrderGoods[]
  WorkflowList?: { StatusName: string; finish: number }[]
  Delivery?: ReturnDelivery[]
  /** where to send the items back */
  WarehouseAddress?: ServiceAddress
  ReceiveAddress?: ServiceAddress
  RefundDetail?: { ReturnCashAmount?: string; ReturnScoreCount?: number; ReturnBalanceAmount?: string }
}
export const getAfterSaleDetail = repeatable<{ WorkOrderID: string }, AfterSaleDetail>(
  endpoint,
  'tarvex.workorder.detail.get'
)

export interface Carrier {
  BrandID: number
  BrandName: string
}
export const getReturnInfo = repeatable<ScreenQuery, { List?: Carrier[]; WarehouseAddress?: ServiceAddress }>(
  endpoint,
  'tarvex.workorder.returnInfo.get'
)
export const sendReturnInfo = action<{
  WorkOrderID: string
  DeliveryList: { AliasName: string; WaybillNumber: string; BrandID?: number }[]
}>(endpoint, 'tarvex.workorder.backsubmit.query')

/** Newest first. */
export interface ProgressEntry {
  Message: string
  AddTime: string
  HandleName?: string
  NickName?: string
}
export const getProgress = repeatable<{ WorkOrderID: string }, ProgressEntry[]>(
  endpoint,
  'tarvex.workorder.schedule.query'
)
