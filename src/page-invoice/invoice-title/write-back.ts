import type { InvoiceHead } from '../../api/money/invoice'

/**
 * Exposed by a screen that opens the picker for invoice titles, which sets all three fields. `InvoiceFrom` is "CoreOrder" if
 * the title comes from an order.
 */
export interface InvoiceTitleWriteBack {
  invoiceTitleInfo: Partial<InvoiceHead>
  InvoiceFrom: 'CoreOrder' | 'Member'
  /** a copy, restored when the user changes from a special invoice for the verified company to another type */
  InvoiceOrdinary: Partial<InvoiceHead>
}
