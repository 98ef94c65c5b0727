import { action, repeatable } from '../action'
import type { PositionData } from '../member/location'

/** An entry of the member's address book. */
export interface DeliveryAddress extends PositionData {
  AddressID: number
  /** the street part alone */
  OnlyAddress: string
  /** the whole address */
  Address: string
  RealName?: string
  /** masked for display */
  MobileNumber?: string
  OriginalMobileNumber?: string
  IsDefault?: 0 | 1 | '0' | '1'
  /** the `tag` that the address picker was opened with, so that a screen with two addresses can tell them apart */
  tag?: string
  /** 1: the phone's position, not a saved address */
  isPosition?: 0 | 1
}
export const getAdressInfo = repeatable<object, { AddressList: DeliveryAddress[] }>(
  'sharemall/v1/address',
  'tarvex.address.list.get'
)

/** The address that the service has recognised in a free text. Unrecognised ids are 0 or absent. */
export interface RecognisedAddress extends Partial<PositionData> {
  OnlyAddress?: string
  Name?: string
  MobileNumber?: string
}
export const recogniseAddress = repeatable<{ Address: string }, RecognisedAddress>(
  'sharemall/v1/address',
  'tarvex.member.address.ai'
)
/** Recognises only the region and the street. */
export const recogniseRegion = repeatable<{ Address: string }, RecognisedAddress>(
  'sharemall/v1/address',
  'tarvex.member.onlyaddress.ai'
)

export interface AddressForm {
  RealName: string
  MobileNumber: string
  ProvinceID: number
  CityID: number
  CountyID: number
  /** the street part alone */
  Address: string
}
interface AddressDetail extends AddressForm {
  IsDefault: number | string
  /** province, city and county, separated by spaces */
  area: string
}
export const getAddressDetail = repeatable<{ AddressID: number }, AddressDetail>(
  'sharemall/v1/address',
  'tarvex.address.detail.get'
)
export const addAddress = action<AddressForm & { IsDefault: 0 | 1 }, { AddressID: number }>(
  'sharemall/v1/address',
  'tarvex.address.add'
)
export const modifyAddress = repeatable<AddressForm & { IsDefault: 0 | 1; AddressID: number }>(
  'sharemall/v1/address',
  'tarvex.address.modify'
)
export const setDefaultAddress = repeatable<{ AddressID: number }>('sharemall/v1/address', 'tarvex.address.setdefault')
export const deleteAddress = repeatable<{ AddressID: number }>('sharemall/v1/address', 'tarvex.address.delete')

interface OrderConsignee extends AddressForm {
  ProvinceName: string
  CityName: string
  CountyName: string
}
export const getOrderConsignee = repeatable<{ CoreOrderID: number }, { Consignee?: OrderConsignee }>(
  'sharemall/v1/myorder',
  'tarvex.order.consignee.detail.get'
)
/** The service refuses this once the order is being packed. */
export const modifyOrderConsignee = repeatable<AddressForm & { CoreOrderID: number }>(
  'sharemall/v1/myorder',
  'tarvex.order.consignee.modify'
)
