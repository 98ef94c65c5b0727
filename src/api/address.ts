import { action } from './action'
import type { PositionData } from './location'

/** A delivery address of the member's address book. */
export interface DeliveryAddress extends PositionData {
  AddressID: number
  /** the street part alone */
  OnlyAddress: string
  /** the whole address */
  Address: string
  RealName?: string
  MobileNumber?: string
  IsDefault?: 0 | 1
  /** 1: made from the phone's position, not saved */
  isPosition?: 0 | 1
}
export const getAdressInfo = action<object, { AddressList: DeliveryAddress[] }>('sharemall/v1/address', 'tarvex.address.list.get')
