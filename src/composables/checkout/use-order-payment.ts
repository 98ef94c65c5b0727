import { computed, ref } from 'vue'
import type { Reply } from '../../api/action'
import { getCoreOrderPaying, type CreatedOrder } from '../../api/orders/checkout'
import { getMyOrderList, getOrderDetail } from '../../api/orders/order'
import { showModal } from '../../platform/dialogs'
import { TransportError } from '../../platform/network'
import { onReturn, thisPage, usePresence } from '../../platform/page-life'
import type { Path } from '../../routes'
import { open, redirect, refreshTop } from '../../platform/pages'
import { quietly } from '../../request'
import { Alert, Toast } from '../../utils/dialog-helpers'
import { payOrder } from '../../utils/shop/payment'
import { useOldSubmission } from '../use-old-submission'

const orderList: Path = '/page-mall/order-list/order-list'
const getMallOrders = async () =>
  (await getMyOrderList({ PageID: 1, Keywords: '', Search: 'all' })).Data.List?.map(
    ({ CoreOrderDetail }) => CoreOrderDetail.CoreOrderID
  )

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

export interface PaymentHabits {
  /** the order lies over another screen, which stays: ends it */
  close?: () => unknown
  /** where the person finds an order whose reply was lost */
  orders?: Path
  /** the numbers of the orders that stand there first, the newest among them */
  getOrders?: () => Promise<number[] | undefined>
  /** the query of the result, when no money is ever paid */
  result?: (order: CreatedOrder) => Record<string, unknown>
}

/**
 * The one way from a confirmed order to its payment. There is never a second order: once one exists, every further tap
 * leads to its payment, and after a lost reply it is looked for among the person's orders; he is led there himself when
 * they cannot be read. Who has left pays nothing: he is told of the order where he is.
 */
export function useOrderPayment(
  goodDetailType: () => string | number,
  { close, orders = orderList, getOrders = getMallOrders, result }: PaymentHabits = {}
) {
  const page = thisPage()
  const isHere = usePresence()
  const created = ref<CreatedOrder>()
  const isPaying = ref(false)
  const { submit, isSubmitting } = useOldSubmission([], { tellsAway: true, lost: useLostOrder(orders, lead) })

  /** The orders that there were before this one. They are read ahead: an order neither waits for them nor fails with them. */
  let earlier: number[] | undefined
  let readings = 0
  /** No reply came to the last try: its order may stand there by now. */
  let isLost = false
  function lookAtOrders(): void {
    if (isPaying.value || isLost) return
    const reading = ++readings
    earlier = undefined
    void quietly(getOrders).then(list => {
      if (reading === readings) earlier = list ?? []
    })
  }
  lookAtOrders()
  onReturn(lookAtOrders)

  /** The order whose reply was lost, if there is one. A service that has just been asked for it may still be at work. */
  async function find(begin = quietly): Promise<CreatedOrder | false> {
    const known = earlier
    if (!known) throw new Error('nobody knows which order is new')
    const look = async () => (await begin(getOrders))?.find(id => !known.includes(id))
    const CoreOrderID = (await look()) ?? (await new Promise(resolve => setTimeout(resolve, 2000)).then(look))
    if (!CoreOrderID) return false
    const { PaymentAmount } = (await begin(() => getOrderDetail({ CoreOrderID }))).Data.CoreOrderDetail
    return { CoreOrderID, PaymentAmount }
  }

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
    // An amount that cannot be read is no zero.
    const isDue = !result && !/^0+(\.0+)?$/.test(String(PaymentAmount))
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
    if (modes && modes.length === 1 && modes[0]!.typeid === 1 && Number(PaymentAmount) > 0) {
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

  /** `refused` tells him of what the service has against the order, `onMade` runs once it exists. */
  async function order(
    send: () => Promise<Reply<CreatedOrder>>,
    refused: (reply: Reply) => unknown,
    onMade: () => unknown = () => {}
  ): Promise<void> {
    if (isPaying.value || !isHere()) return
    if (isMaking) return Toast('上一个订单正在生成，请稍候')
    isPaying.value = true
    try {
      if (!created.value) {
        isMaking = true
        // What is still being read may know the new one already.
        readings++
        const sendOnce = async (): Promise<Reply<CreatedOrder>> => {
          const late = isLost && (await find(run => run()))
          if (late) return { Status: 'Success', ErrCode: 0, ErrMsg: '', Reason: '', Data: late }
          try {
            isLost = false
            return await send()
          } catch (error) {
            isLost = error instanceof TransportError && error.mayHaveArrived
            throw error
          }
        }
        const reply = await submit('正在生成订单...', sendOnce, { refused, has: () => find() }).finally(() => {
          isMaking = false
        })
        if (!reply) return
        created.value = reply.Data
        onMade()
      }
      await pay(created.value)
    } finally {
      isPaying.value = false
    }
  }

  return {
    order,
    isCanPay: computed(() => !isPaying.value && !isSubmitting.value),
    isMade: () => Boolean(created.value)
  }
}
