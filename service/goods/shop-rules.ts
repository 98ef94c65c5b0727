import { getCouponExplanation, getInvoiceRule } from '../../src/api/goods/shop-rules'
import { answer } from '../host/answer'

const rules = (...lines: string[]) => `<ol>${lines.map(line => `<li>${line}</li>`).join('')}</ol>`

answer(getInvoiceRule, () => ({
  Content: rules(
    '订单完成后可以申请开票，发票金额为实际支付金额，不含优惠券、积分抵扣的部分。',
    '电子发票一般在申请后 1 到 3 个工作日内开出。',
    '申请专用发票需要先通过增票资质审核。',
    '发生退货的，请先退回原发票。'
  )
}))
answer(getCouponExplanation, () => ({
  content: rules(
    '每个订单只能使用一张优惠券。',
    '满减券在适用商品的金额达到要求后可以使用；折扣券按适用商品的金额打折。',
    '优惠券请在有效期内使用，过期作废，不能兑换现金。',
    '订单取消后，没有过期的优惠券退回账户。'
  )
}))
