import { repeatable } from '../action'

/** Orders and recharges that a product advisor has prepared for a customer. The customer need not be a member. */
const endpoint = 'store/v2/paymodes'

export interface Salesman {
  PortraitPath?: string
  RealName?: string
  ShowMobileNumber?: string
  MobileNumber?: string
  Logo?: string
}
export interface Customer {
  RealName?: string
  MobileNumber?: string
  CompanyName?: string
}
export interface TimeLeft {
  LeftDays: number
  LeftleftHour: number
  LeftMinute: number
  LeftSeconds: number
}
/** A link to the shop's mini program. */
export interface MallConfig {
  IsOpenMall?: number
  OpenMallLogo?: string
  OpenMallDescribe?: string
  OpenMallAppID?: string
  OpenMallPage?: string
}
export interface PayParameters {
  timeStamp: string | number
  nonceStr: string
  package: string
  signType: string
  paySign: string
}

export interface PreparedGoods {
  GoodsID: number
  GoodsImagePath: string
  GoodsAliasName: string
  GoodsAttribute?: { AttributeValue: string }[]
  SalePrice?: string
  FinalPrice: string
  GoodsCount: number
}
export interface PreparedLine extends PreparedGoods {
  /** 2: a gift */
  GoodsTypeID: number
  PromotionType?: string
  /** 2: a combined item with the parts in `SubGoodsList` */
  GoodsFormID?: number
  SubGoodsList?: PreparedGoods[]
}
interface PreparedInvoice {
  InvoiceType?: string
  InvoiceStyle?: string
  InvoiceTitle?: string
  TaxpayerCode?: string
  InvoiceItemType?: string
  Address?: string
  PhoneNumber?: string
  BankName?: string
  AccountNumber?: string
  InvoiceAmount?: string
  AddTime?: string
  /** 1 not yet issued, 3 issued */
  InvoiceStatusID?: number
}
interface PreparedOrder {
  SalesmanDetail?: Salesman
  MemberDetail?: Customer
  /** `DeliveryModeID` 1 by carrier, 2 store pickup, 3 online shop, 7 no delivery */
  CoreOrderDetail?: { CoreOrderID: number; AddTime: string; DeliveryModeID: number; PaymentAmount: string }
  ConsigneeDetail?: {
    RealName?: string
    MobileNumber?: string
    ProvinceName?: string
    CityName?: string
    CountyName?: string
    Address?: string
  }
  CoreOrderGoodsDetail?: PreparedLine[]
  InvoiceDetail?: PreparedInvoice
  LeftTimeArr?: TimeLeft
  CoreOrderGoodsCount?: number
  CoreOrderAmount?: string
  DeductionAmount?: string
  /** the number of extra gifts, despite its name */
  ExtraGiftGoodsList?: number
  CoreOrderGiftGoodsDetail?: PreparedGoods[]
}
type OrderNumber = { CoreOrderID: string }
/** `CoreOrderStatusID` 1 under review, 2 to be paid, 7 cancelled */
export const getPreparedStatus = repeatable<OrderNumber, { CoreOrderStatusID: number }>(
  endpoint,
  'tarvex.nomember.orderstatus.get'
)
export const getPreparedOrder = repeatable<OrderNumber, PreparedOrder>(endpoint, 'tarvex.nomember.coreorder.detail')
interface PayRequest {
  TypeID: 1
  PayAmount?: string
  OpenID: string
  DeviceType: 'miniprogram'
}
export const payPreparedOrder = repeatable<OrderNumber & PayRequest, PayParameters>(
  endpoint,
  'tarvex.nomember.pay.query'
)
export const getPreparedResult = repeatable<
  OrderNumber,
  {
    CoreOrderDetail?: { OrderAmount?: string; DeductionAmount?: string; RealPayAmount?: string }
    MallConfig?: MallConfig
    SalesmanDetail?: Salesman
  }
>(endpoint, 'tarvex.nomember.pay.success')

type ChargeNumber = { ChargeOrderID: string }
interface PreparedCharge {
  SalesmanDetail?: Salesman
  MemberDetail?: Customer
  ChargeOrderDetail?: {
    ChargeOrderID: number
    ChargeOrderStatusID: number
    AddTime: string
    ChargeAmount: string
    NeedPayAmount: string
  }
  LeftTimeArr?: TimeLeft
  CoreOrderAmount?: string
}
/** `ChargeOrderStatusID` 1 to be paid, 3 paid, 4 cancelled */
export const getPreparedChargeStatus = repeatable<
  ChargeNumber,
  { ChargeOrderDetail?: { ChargeOrderStatusID: number } }
>(endpoint, 'tarvex.nomember.chargestatus.get')
export const getPreparedCharge = repeatable<ChargeNumber, PreparedCharge>(
  endpoint,
  'tarvex.nomember.chargeorder.detail'
)
export const payPreparedCharge = repeatable<ChargeNumber & PayRequest, PayParameters>(
  endpoint,
  'tarvex.nomember.chargepay.query'
)
export const getPreparedChargeResult = repeatable<
  ChargeNumber,
  {
    ChargeOrderDetail?: { OrderAmount?: string; RealPayAmount?: string }
    MallConfig?: MallConfig
    SalesmanDetail?: Salesman
  }
>(endpoint, 'tarvex.nomember.chargepay.success')
