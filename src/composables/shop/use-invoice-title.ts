import { ref } from 'vue'
import type { InvoiceHead } from '../../api/money/invoice'
import { open } from '../../platform/pages'

/** To whom an invoice is made out, as the picker of titles writes it. */
export function useInvoiceTitle() {
  return {
    invoiceTitleInfo: ref<Partial<InvoiceHead>>({}),
    /** the title for ordinary invoices, while a special one names the company that was proved */
    InvoiceOrdinary: ref<Partial<InvoiceHead>>({}),
    InvoiceFrom: ref<'CoreOrder' | 'Member'>('CoreOrder'),
    /** A special invoice takes a company's title only. */
    pickTitle: (isForSpecial: boolean) =>
      open('/page-invoice/invoice-title/invoice-title', { type: 'select', firm: isForSpecial ? 1 : undefined })
  }
}
