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
interface PaymentHabits {
  /** the order lies over another screen, which stays: ends it */
  close?: () => unknown
  /** where the person finds an order whose reply was lost */
  orders?: string
  /** the query of the result, when nothing is to be paid */
  result?: (order: CreatedOrder) => Record<string, unknown>
}
export function useOrderPayment(goodDetailType: () => string | number, { close, orders = '/page-mall/order-list/order-list', result }: PaymentHabits = {}) {
  const page = thisPage()
  const created = ref<CreatedOrder>()
  const isPaying = ref(false)
  const { submit, isSubmitting } = useSubmission()

  /** Leaves the confirmation. A popup is closed behind the next screen. */
  function lead(route: string, query?: Record<string, unknown>): void {
    if (close) {
      page.open(route, query)
      close()
    } else page.redirect(route, query)
  }

  async function pay(made: CreatedOrder): Promise<void> {
    const { CoreOrderID, PaymentAmount } = made
    const kind = goodDetailType()
    if (!Number(PaymentAmount)) return lead('/page-mall/payment-success/payment-success', result?.(made) ?? { CoreOrderID, transactionid: 0, goodDetailType: close ? kind : undefined })
    let hasLed = false
    const led = (act: () => unknown) => () => {
      hasLed = true
      act()
    }
    const modes = await getCoreOrderPaying({ CoreOrderID }).then(({ Data }) => Data.PaymentModesList, () => [])
    if (modes?.length === 1 && modes[0]!.typeid === 1) {
      await payOrder(1, { CoreOrderID, PaymentAmount, goodDetailType: kind }, {
        paid: route => led(() => lead(route))(), cancelled: route => led(() => (close ? close() : lead(route)))()
      }).catch(() => {})
    }
    // Where the wallet has not led on, he may choose how to pay.
    if (!hasLed) lead('/page-mall/pay-order/pay-order', close ? { CoreOrderID } : { CoreOrderID, goodDetailType: kind })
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
          lead(orders)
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
