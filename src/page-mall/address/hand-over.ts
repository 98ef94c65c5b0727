import type { DeliveryAddress } from '../../api/orders/address'
import { tellBelow } from '../../platform/pages'
import { setState } from '../../store'

/** What a screen exposes to receive an address from the address book. */
export interface AddressTaker {
  addressInfo?: DeliveryAddress
  /** delivery address for the next item that is added to the cart or paid with points */
  InvoiceAddress?: DeliveryAddress
  DrawLotsID?: unknown
  GroupBuyRuleID?: unknown
  /** loads the price of the order again */
  getGoodsList?: (...choice: unknown[]) => unknown
  setAddress?: (address: DeliveryAddress, mode: 'switch') => void
}

/** Sets the delivery address of the checkout below and loads its price again. `choice` returns the arguments of `getGoodsList`. */
export function deliverOrderTo(address: DeliveryAddress, choice: (checkout: AddressTaker) => unknown[]): void {
  setState('adressRecordInfo', address)
  tellBelow<AddressTaker>(checkout => {
    checkout.addressInfo = address
    queueMicrotask(() => checkout.getGoodsList?.(...choice(checkout)))
  })
}
