import { getIssuedInvoices, getWaitingInvoices, type InvoiceHistoryEntry } from '../api/money/issued-invoice'
import { everyPage } from '../utils/every-page'

/** All entries of such a list, or those of one order. */
export const allOf = (getList: typeof getWaitingInvoices, Keywords = ''): Promise<InvoiceHistoryEntry[]> =>
  everyPage(async PageID => (await getList({ PageID, Keywords })).Data.List, 10)

/** The invoices that were applied for, made out or not. Read in this order, none is missed that is made out meanwhile. */
export async function heldInvoices(Keywords?: string): Promise<InvoiceHistoryEntry[]> {
  const waiting = await allOf(getWaitingInvoices, Keywords)
  return [...waiting, ...(await allOf(getIssuedInvoices, Keywords))]
}
