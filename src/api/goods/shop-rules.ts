import { repeatable } from '../action'

// Both texts are HTML.
export const getInvoiceRule = repeatable<object, { Content: string }>('sharemall/v1/invoice', 'tarvex.invoice.rule.get')
export const getCouponExplanation = repeatable<object, { content: string }>(
  'sharemall/v1/mycoupon',
  'tarvex.mycoupon.explanation.get'
)
