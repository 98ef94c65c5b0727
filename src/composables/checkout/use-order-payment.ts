import { computed, ref } from 'vue'
import type { Reply } from '../../api/action'
import { getCoreOrderPaying, type CreatedOrder } from '../../api/checkout'
import { TransportError } from '../../platform/network'
import { thisPage } from '../../platform/pages'
import { Alert } from '../../utils/dialog-helpers'
import { payOrder } from '../../utils/payment'
import { useSubmission } from '../use-submission'

/**
 * The one way from a confirmed order to its payment. There is never a second order: once one exists, every further tap
 * leads to its payment; when the reply was lost, the person is led to his orders.
 */
export function useOrderPayment(goodDetailType: () => string | number, orders = '/page-mall/order-list/order-list') {
  const page = thisPage()
  const created = ref<CreatedOrder>()
  const isPaying = ref(false)
  const { submit, isSubmitting } = useSubmission()

  async function pay({ CoreOrderID, PaymentAmount }: CreatedOrder): Promise<void> {
    if (!Number(PaymentAmount)) {
      page.redirect('/page-mall/payment-success/payment-success', { CoreOrderID, transactionid: 0 })
      return
    }
    const modes = await getCoreOrderPaying({ CoreOrderID }).then(({ Data }) => Data.PaymentModesList, () => [])
    if (modes?.length === 1 && modes[0]!.typeid === 1) await payOrder(1, { CoreOrderID, PaymentAmount, goodDetailType: goodDetailType() }, page).catch(() => {})
    // Where the wallet has not led on, he may choose how to pay.
    page.redirect('/page-mall/pay-order/pay-order', { CoreOrderID, goodDetailType: goodDetailType() })
  }

  /** `refused` tells him of what the service has against the order, `isMade` runs once it exists. */
  async function order(send: () => Promise<Reply<CreatedOrder>>, refused: (reply: Reply) => unknown, isMade: () => unknown = () => {}): Promise<void> {
    if (isPaying.value) return
    isPaying.value = true
    try {
      if (!created.value) {
        let isLost = false
        const reply = await submit('正在生成订单...', () => send().catch((error: unknown) => {
          isLost = error instanceof TransportError && error.mayHaveArrived
          if (!isLost) throw error
          return undefined
        }), refused)
        if (isLost) {
          await Alert('网络中断，没有收到结果。订单可能已经生成，请先在订单中查看，以免重复下单。', '提示', '查看订单')
          page.redirect(orders)
          return
        }
        if (!reply) return
        created.value = reply.Data
        isMade()
      }
      await pay(created.value)
    } finally {
      isPaying.value = false
    }
  }

  return { order, isCanPay: computed(() => !isPaying.value && !isSubmitting.value) }
}
