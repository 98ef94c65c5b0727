import type { InvoiceHead } from '../../api/money/invoice'

/**
 * What a screen exposes that has an invoice title chosen. The picker sets all three; a screen that has its title from
 * an order says "CoreOrder".
 */
export interface InvoiceTitleWriteBack {
  invoiceTitleInfo: Partial<InvoiceHead>
  InvoiceFrom: 'CoreOrder' | 'Member'
  /** a copy of its own, for the way back from an invoice that names the proved company */
  InvoiceOrdinary: Partial<InvoiceHead>
}
