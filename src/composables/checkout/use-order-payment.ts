import { computed, onScopeDispose, ref } from 'vue'
import type { Reply } from '../../api/action'
import { getCoreOrderPaying, type CreatedOrder } from '../../api/orders/checkout'
import { getMyOrderList } from '../../api/orders/order'
import { showLoading, showModal } from '../../platform/dialogs'
import { thisPage, usePresence } from '../../platform/page-life'
import type { Path } from '../../routes'
import { open, redirect, refreshTop } from '../../platform/pages'
import { quietly } from '../../request'
import { state } from '../../store'
import { Alert, Toast } from '../../utils/dialog-helpers'
import { orderRoute, payOrder } from '../../utils/shop/payment'
import { useSubmission } from '../use-submission'
import { useNewOrder } from './use-new-order'

const orderList: Path = '/page-mall/order-list/order-list'
const getMallOrders = async () =>
  (await getMyOrderList({ PageID: 1, Keywords: '', Search: 'all' })).Data.List?.map(
    ({ CoreOrderDetail }) => CoreOrderDetail.CoreOrderID
  )

/** An order is being made, on whichever screen. Until it is, the cart still holds its goods. */
let isMaking = false
/** The orders that the person has been led to or told of: a lost one is none of these. */
const known = new Set<number>()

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
  /** what kind of purchase it is, for the screens that follow */
  goodDetailType?: string
  /** what the mask says until the order exists */
  making?: string
}
interface OrderWays<Order> extends PaymentHabits {
  /** all that he orders by now, but for the SMS code */
  getOrder: () => Order
  /** tells him of what the service has against the order */
  refused: (reply: Reply) => unknown
  /** runs once the order exists */
  onMade: () => unknown
}

/**
 * The one way from a confirmed order to its payment. There is never a second order: once one exists, every further tap
 * leads to its payment, and after a lost reply it is looked for among the person's orders; he is led there himself when
 * they cannot be read. Who has left pays nothing: he is told of the order where he is.
 */
export function useOrderPayment<Order>({
  close,
  orders = orderList,
  getOrders = getMallOrders,
  result,
  goodDetailType = '',
  making = '正在生成订单...',
  getOrder,
  refused,
  onMade
}: OrderWays<Order>) {
  const page = thisPage()
  const isHere = usePresence()
  const { MemberID } = state
  const created = ref<CreatedOrder>()
  const isPaying = ref(false)
  const { submit, isSubmitting, openQuestion } = useSubmission({ tellsAway: true, lost: useLostOrder(orders, lead) })
  const newOrder = useNewOrder(async () => (await getOrders())?.filter(id => !known.has(id)))

  /** He has been led on from here, and sees there what has become of his order. */
  let isLed = false
  /** Leaves the confirmation. A popup is closed behind the next screen. */
  function lead(route: Path, query?: Record<string, unknown>): void {
    isLed = true
    if (close) {
      page.open(route, query)
      close()
    } else page.redirect(route, query)
  }

  /** From now on there is no second one, whatever he has changed since it was sent. */
  function keep(made: CreatedOrder): void {
    if (!created.value) onMade()
    created.value = made
  }
  /** It is as he wanted it then: there he can pay it, change its address or give it up. */
  function leadToEarlier(): void {
    if (created.value && isHere()) lead(orderRoute(created.value.CoreOrderID))
  }

  async function pay(made: CreatedOrder): Promise<void> {
    const { CoreOrderID, PaymentAmount } = made
    known.add(CoreOrderID)
    // An amount that cannot be read is no zero.
    const isDue = !result && !/^0+(\.0+)?$/.test(String(PaymentAmount))
    if (isHere() && !isDue) {
      const paid = { CoreOrderID, transactionid: 0, goodDetailType: close ? goodDetailType : undefined }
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
        { CoreOrderID, PaymentAmount, goodDetailType },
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
    if (isHere())
      lead('/page-mall/pay-order/pay-order', { CoreOrderID, goodDetailType: close ? undefined : goodDetailType })
    else await tellAway(isDue ? '刚才的订单已经生成，还没有付款。' : '刚才的订单已经生成。', orders)
  }

  /** Makes the order, if there is none yet, and leads on to its payment. */
  async function order(send: (order: Order) => Promise<Reply<CreatedOrder> | undefined>): Promise<void> {
    if (isPaying.value || !isHere()) return
    if (isMaking) return Toast('上一个订单正在生成，请稍候')
    isPaying.value = true
    try {
      if (!created.value) {
        isMaking = true
        const look = newOrder()
        const find = async () => {
          const made = await look()
          if (made) keep(made)
          return made
        }
        const reply = await submit(making, getOrder(), send, { find, refused }).finally(() => {
          isMaking = false
        })
        if (!reply) return leadToEarlier()
        keep(reply.Data)
      }
      // Another address or coupon would no longer be that of this order.
      const mask = showLoading('加载中...', page)
      await pay(created.value!).finally(mask.hide)
    } finally {
      isPaying.value = false
    }
  }

  /**
   * Returns true while no order exists. Otherwise leads to the payment of the one that does; if its reply was lost, asks the
   * service for it first. Ask this before anything else: an existing order has already taken its goods, points and balance.
   */
  async function hasNoOrderYet(): Promise<boolean> {
    if (!created.value && !openQuestion()) return true
    let isNone = false
    // `order` calls the function only if the service has no order: then there is still nothing to send.
    await order(async () => {
      isNone = true
      return undefined
    })
    return isNone
  }

  // An order that was not there yet when he was told so may be by now. Who gives up hears of it before he makes another,
  // which would be taken for it. Who has signed in since has nothing to do with it.
  onScopeDispose(async () => {
    const find = openQuestion()
    if (isLed || isMaking || !find || state.MemberID !== MemberID) return
    isMaking = true
    await quietly(find).catch(() => {})
    isMaking = false
    if (created.value) await pay(created.value)
  })

  const isCanPay = computed(() => !isPaying.value && !isSubmitting.value)
  return {
    order,
    hasNoOrderYet,
    isCanPay,
    /** The goods of an order that is made, or on its way, are no longer there to be priced. */
    isPriced: () => isCanPay.value && !created.value
  }
}
