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

/** What the service finds in a free text; ids are 0 or absent where it finds none. */
export interface RecognisedAddress extends Partial<PositionData> { OnlyAddress?: string; Name?: string; MobileNumber?: string }
export const recogniseAddress = action<{ Address: string }, RecognisedAddress>('sharemall/v1/address', 'tarvex.member.address.ai')
/** The region and street alone. */
export const recogniseRegion = action<{ Address: string }, RecognisedAddress>('sharemall/v1/address', 'tarvex.member.onlyaddress.ai')
