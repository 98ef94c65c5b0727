import { ref } from 'vue'
import type { InvoiceHead } from '../../api/money/invoice'
import { open } from '../../platform/pages'

/** The title of an invoice: the person or company that it names. The title picker writes its choice into these fields. */
export function useInvoiceTitle() {
  return {
    invoiceTitleInfo: ref<Partial<InvoiceHead>>({}),
    /** the title for ordinary invoices, if `invoiceTitleInfo` is the approved company of a special one */
    InvoiceOrdinary: ref<Partial<InvoiceHead>>({}),
    InvoiceFrom: ref<'CoreOrder' | 'Member'>('CoreOrder'),
    /** opens the title picker; for a special invoice, it accepts only companies */
    pickTitle: (isForSpecial: boolean) =>
      open('/page-invoice/invoice-title/invoice-title', { type: 'select', firm: isForSpecial ? 1 : undefined })
  }
}
