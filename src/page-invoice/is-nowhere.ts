import type { getWaitingInvoices, InvoiceHistoryEntry } from '../api/money/issued-invoice'

/** Whether a list of invoices holds no such entry, on none of its pages. */
export async function isNowhere(
  getList: typeof getWaitingInvoices,
  isIt: (entry: InvoiceHistoryEntry) => boolean
): Promise<boolean> {
  for (let PageID = 1; PageID < 20; PageID++) {
    const { List } = (await getList({ PageID, Keywords: '' })).Data
    if (List?.some(isIt)) return false
    if (!List?.length) return true
  }
  return false
}
