import { action } from './action'

/** `IsCanSpecialInvoice` 1: the shop offers special VAT invoices. */
export const getInvoiceStat = action<object, { IsCanSpecialInvoice?: 0 | 1 }>('sharemall/v1/invoice', 'tarvex.invoice.stat.query')
