import { ref } from 'vue'
import { queryInvoiceList, type InvoiceHead } from '../../api/money/invoice'
import { keepFresh } from '../../platform/page-life'
import { open } from '../../platform/pages'
import { newestOnly } from '../../composables/reading'

/**
 * To whom an invoice is made out, as the picker of titles writes it. There he may also have changed or deleted the one
 * in use. `isProved` says that the title in use is the company that was proved, and none of his list.
 */
export function useInvoiceTitle(isProved: () => boolean) {
  const invoiceTitleInfo = ref<Partial<InvoiceHead>>({})
  /** the title for ordinary invoices, while a special one names the company that was proved */
  const InvoiceOrdinary = ref<Partial<InvoiceHead>>({})
  const InvoiceFrom = ref<'CoreOrder' | 'Member'>('CoreOrder')

  let hasSeenTitles = false
  const readTitles = newestOnly(queryInvoiceList, ({ Data }) => {
    if (InvoiceFrom.value !== 'Member' || isProved()) return
    const used = invoiceTitleInfo.value.InvoiceID
    const title = Data.InvoiceList?.find(({ InvoiceID }) => InvoiceID === used)
    invoiceTitleInfo.value = { ...title }
    if (InvoiceOrdinary.value.InvoiceID === used) InvoiceOrdinary.value = { ...title }
  })
  keepFresh(() => hasSeenTitles && readTitles())

  /** A special invoice takes a company's title only. */
  function pickTitle(isForSpecial: boolean): void {
    hasSeenTitles = true
    open('/page-invoice/invoice-title/invoice-title', { type: 'select', firm: isForSpecial ? 1 : undefined })
  }

  return { invoiceTitleInfo, InvoiceOrdinary, InvoiceFrom, pickTitle }
}
