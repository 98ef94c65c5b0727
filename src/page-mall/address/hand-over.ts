import type { DeliveryAddress } from '../../api/orders/address'
import { tellBelow } from '../../platform/pages'
import { setState } from '../../store'

/** What a screen exposes that has a delivery address chosen. */
export interface AddressTaker {
  addressInfo?: DeliveryAddress
  /** where the goods of the next addition to the cart go */
  InvoiceAddress?: DeliveryAddress
  DrawLotsID?: unknown
  GroupBuyRuleID?: unknown
  /** prices the order anew */
  getGoodsList?: (...choice: unknown[]) => unknown
  setAddress?: (address: DeliveryAddress, mode: 'switch') => void
}

/** The checkout below delivers there and prices its order anew, once the person is back. `choice` says with what. */
export function deliverOrderTo(address: DeliveryAddress, choice: (checkout: AddressTaker) => unknown[]): void {
  setState('adressRecordInfo', address)
  tellBelow<AddressTaker>(checkout => {
    checkout.addressInfo = address
    queueMicrotask(() => checkout.getGoodsList?.(...choice(checkout)))
  })
}
