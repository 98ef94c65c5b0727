import { action, repeatable } from '../action'
import type { PositionData } from '../member/location'

/** A delivery address of the member's address book. */
export interface DeliveryAddress extends PositionData {
  AddressID: number
  /** the street part alone */
  OnlyAddress: string
  /** the whole address */
  Address: string
  RealName?: string
  /** as cards show it, and as it was entered */
  MobileNumber?: string
  OriginalMobileNumber?: string
  IsDefault?: 0 | 1 | '0' | '1'
  /** set by the address picker: the `tag` it was opened with, by which a screen with two addresses tells them apart */
  tag?: string
  /** 1: made from the phone's position, not saved */
  isPosition?: 0 | 1
}
export const getAdressInfo = repeatable<object, { AddressList: DeliveryAddress[] }>(
  'sharemall/v1/address',
  'tarvex.address.list.get'
)

/** What the service finds in a free text; ids are 0 or absent where it finds none. */
export interface RecognisedAddress extends Partial<PositionData> {
  OnlyAddress?: string
  Name?: string
  MobileNumber?: string
}
export const recogniseAddress = repeatable<{ Address: string }, RecognisedAddress>(
  'sharemall/v1/address',
  'tarvex.member.address.ai'
)
/** The region and street alone. */
export const recogniseRegion = repeatable<{ Address: string }, RecognisedAddress>(
  'sharemall/v1/address',
  'tarvex.member.onlyaddress.ai'
)

/** What the editor of an address sends; `Address` is the street alone. */
export interface AddressForm {
  RealName: string
  MobileNumber: string
  ProvinceID: number
  CityID: number
  CountyID: number
  Address: string
}
interface AddressDetail extends AddressForm {
  IsDefault: number | string
  /** province, city and county with blanks between */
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

/** To whom one order goes. */
interface OrderConsignee extends AddressForm {
  ProvinceName: string
  CityName: string
  CountyName: string
}
export const getOrderConsignee = repeatable<{ CoreOrderID: number }, { Consignee?: OrderConsignee }>(
  'sharemall/v1/myorder',
  'tarvex.order.consignee.detail.get'
)
/** Refused once the goods are on their way. */
export const modifyOrderConsignee = repeatable<AddressForm & { CoreOrderID: number }>(
  'sharemall/v1/myorder',
  'tarvex.order.consignee.modify'
)
