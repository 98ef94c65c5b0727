import { getInvoiceStat } from '../src/api/invoice'
import { answer } from './host/answer'

answer(getInvoiceStat, () => ({ IsCanSpecialInvoice: 1 as const }))
