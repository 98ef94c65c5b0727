import { repeatable } from '../action'

export interface PackageWaybill {
  WaybillNumber: string
  /** 1 to be sent, 2 on its way, 3 delivered, 4 stopped */
  WaybillStatusID: number
  WaybillStatus: string
  Memo: string
  /** newest first */
  WaybillRoute: { Memo: string; Time: string }[]
}
export interface OrderLogistics {
  Brand: { LogoPath?: string; BrandName?: string; ServicePhone?: string }
  DeliveryOrder: { WaybillNumber?: string }
  Route: PackageWaybill[]
}
export const getOrderLogistics = repeatable<{ CoreOrderID: number }, OrderLogistics>(
  'sharemall/v1/myorder',
  'tarvex.orderlogistics.detail.get'
)
