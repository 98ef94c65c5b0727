import { getInvoiceStat } from '../api/invoice'
import { setState } from '../store'

/** Refreshes whether special VAT invoices are offered. The order confirmations call it and do not wait. */
export async function getIsCanSpecialInvoice(): Promise<void> {
  const { Data } = await getInvoiceStat()
  setState('IsCanSpecialInvoice', Data.IsCanSpecialInvoice || '')
}
