import { computed, ref } from 'vue'
import type { Reply } from '../../api/action'
import { getCoreOrderPaying, type CreatedOrder } from '../../api/orders/checkout'
import { showModal } from '../../platform/dialogs'
import { thisPage, usePresence } from '../../platform/page-life'
import type { Path } from '../../routes'
import { open, redirect, refreshTop } from '../../platform/pages'
import { Alert, Toast } from '../../utils/dialog-helpers'
import { payOrder } from '../../utils/shop/payment'
import { useSubmission } from '../use-submission'

const orderList: Path = '/page-mall/order-list/order-list'

/** An order is being made, on whichever screen. Until it is, the cart still holds its goods. */
let isMaking = false

/** Who has left is told of his order where he is. */
async function tellAway(content: string, orders: Path): Promise<void> {
  if (await showModal({ title: '提示', content, confirmText: '查看订单', cancelText: '知道了', stays: true }))
    open(orders)
  // The cart may still show what has been ordered.
  else refreshTop()
}

/** When no reply came to an order, only the person's orders can tell whether there is one: `lead` takes him there. */
export function useLostOrder(orders = orderList, lead: (route: Path) => unknown = redirect): () => Promise<void> {
  const isHere = usePresence()
  return async () => {
    const told = '网络中断，没有收到结果。订单可能已经生成，请先在订单中查看，以免重复下单。'
    if (!isHere()) return tellAway(told, orders)
    await Alert(told, '提示', '查看订单')
    if (isHere()) lead(orders)
  }
}

interface PaymentHabits {
  /** the order lies over another screen, which stays: ends it */
  close?: () => unknown
  /** where the person finds an order whose reply was lost */
  orders?: Path
  /** the query of the result, when nothing is to be paid */
  result?: (order: CreatedOrder) => Record<string, unknown>
}

/**
 * The one way from a confirmed order to its payment. There is never a second order: once one exists, every further tap
 * leads to its payment; when the reply was lost, the person is led to his orders. Who has left pays nothing: he is told
 * of the order where he is.
 */
export function useOrderPayment(
  goodDetailType: () => string | number,
  { close, orders = orderList, result }: PaymentHabits = {}
) {
  const page = thisPage()
  const isHere = usePresence()
  const created = ref<CreatedOrder>()
  const isPaying = ref(false)
  const { submit, isSubmitting } = useSubmission([], { tellsAway: true, lost: useLostOrder(orders, lead) })

  /** Leaves the confirmation. A popup is closed behind the next screen. */
  function lead(route: Path, query?: Record<string, unknown>): void {
    if (close) {
      page.open(route, query)
      close()
    } else page.redirect(route, query)
  }

  async function pay(made: CreatedOrder): Promise<void> {
    const { CoreOrderID, PaymentAmount } = made
    const kind = goodDetailType()
    const isDue = Number(PaymentAmount) > 0
    if (isHere() && !isDue) {
      const paid = { CoreOrderID, transactionid: 0, goodDetailType: close ? kind : undefined }
      return lead('/page-mall/payment-success/payment-success', result?.(made) ?? paid)
    }
    const askModes = () =>
      getCoreOrderPaying({ CoreOrderID }).then(
        ({ Data }) => Data.PaymentModesList,
        () => []
      )
    const modes = isHere() && (await askModes())
    /** The wallet has been left for good: there is nothing more to pay here. */
    let isOver = false
    if (modes && modes.length === 1 && modes[0]!.typeid === 1) {
      await payOrder(
        1,
        { CoreOrderID, PaymentAmount, goodDetailType: kind },
        {
          isHere,
          onward(route) {
            isOver = true
            if (isHere()) lead(route)
          },
          toOrder(route) {
            isOver = isHere()
            if (isOver) (close ?? (() => lead(route)))()
          }
        }
      ).catch(() => {})
    }
    if (isOver) return
    // Where the wallet has not led on, he may choose how to pay.
    if (isHere()) lead('/page-mall/pay-order/pay-order', { CoreOrderID, goodDetailType: close ? undefined : kind })
    else await tellAway(isDue ? '刚才的订单已经生成，还没有付款。' : '刚才的订单已经生成。', orders)
  }

  /** `refused` tells him of what the service has against the order, `isMade` runs once it exists. */
  async function order(
    send: () => Promise<Reply<CreatedOrder>>,
    refused: (reply: Reply) => unknown,
    isMade: () => unknown = () => {}
  ): Promise<void> {
    if (isPaying.value || !isHere()) return
    if (isMaking) return Toast('上一个订单正在生成，请稍候')
    isPaying.value = true
    try {
      if (!created.value) {
        isMaking = true
        const reply = await submit('正在生成订单...', send, { refused }).finally(() => {
          isMaking = false
        })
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
