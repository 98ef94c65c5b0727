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
import { orderRoute, payOrder } from '../../utils/orders/payment'
import { useSubmission } from '../use-submission'
import { useNewOrderSearch } from './use-new-order-search'

const orderList: Path = '/page-mall/order-list/order-list'
const getMallOrders = async () =>
  (await getMyOrderList({ PageID: 1, Keywords: '', Search: 'all' })).Data.List?.map(
    ({ CoreOrderDetail }) => CoreOrderDetail.CoreOrderID
  )

/** True while any screen creates an order: the cart still contains the items, so they could be ordered twice. */
let isCreating = false
/** Orders that have already been shown to the user. A search for a lost order skips them. */
const shownOrders = new Set<number>()

/** Tells a user who has left the screen about his order. */
async function tellElsewhere(content: string, orders: Path): Promise<void> {
  if (await showModal({ title: '提示', content, confirmText: '查看订单', cancelText: '知道了', stays: true }))
    open(orders)
  // The cart may still show the ordered items.
  else refreshTop()
}

/** Returns a function for lost replies: it tells the user that his order may exist, and opens his orders with `leaveTo`. */
export function useLostOrder(orders = orderList, leaveTo: (route: Path) => unknown = redirect): () => Promise<void> {
  const isHere = usePresence()
  return async () => {
    const message = '网络中断，没有收到结果。订单可能已经生成，请先在订单中查看，以免重复下单。'
    if (!isHere()) return tellElsewhere(message, orders)
    await Alert(message, '提示', '查看订单')
    if (isHere()) leaveTo(orders)
  }
}

export interface PaymentHabits {
  /** closes the popup in which the order is confirmed */
  close?: () => unknown
  /** the screen that lists orders of this kind */
  orders?: Path
  /** returns the ids of the newest orders of this kind */
  getOrders?: () => Promise<number[] | undefined>
  /** query of the result screen, for orders that never cost money */
  result?: (order: CreatedOrder) => Record<string, unknown>
  /** the kind of purchase, for the next screens */
  goodDetailType?: string
  /** text of the mask until the order exists */
  maskText?: string
}
interface OrderWays<Order> extends PaymentHabits {
  /** returns the order as it is filled in now, without the SMS code */
  getOrder: () => Order
  /** shows why the service refuses the order */
  refused: (reply: Reply) => unknown
  /** called once the order exists */
  onCreated: () => unknown
}

/**
 * Creates an order and leads to its payment.
 *
 * - There is never a second order: once one exists, every further tap leads to its payment.
 * - After a lost reply, the service is asked for the order. If it cannot be reached, the user is led to the list of his orders.
 * - If the user has left the screen, no payment starts. A dialog tells him about the order.
 */
export function useOrderPayment<Order>({
  close,
  orders = orderList,
  getOrders = getMallOrders,
  result,
  goodDetailType = '',
  maskText = '正在生成订单...',
  getOrder,
  refused,
  onCreated
}: OrderWays<Order>) {
  const page = thisPage()
  const isHere = usePresence()
  const { MemberID } = state
  const created = ref<CreatedOrder>()
  const isPaying = ref(false)
  const { submit, isSubmitting, openQuestion } = useSubmission({ tellsAway: true, lost: useLostOrder(orders, leaveTo) })
  const searchNewOrder = useNewOrderSearch(async () => (await getOrders())?.filter(id => !shownOrders.has(id)))

  /** The user has been led to a screen that shows his order. */
  let hasShownOrder = false
  /** Leaves the confirmation. If it is a popup, it is closed after the next screen has opened. */
  function leaveTo(route: Path, query?: Record<string, unknown>): void {
    hasShownOrder = true
    if (close) {
      page.open(route, query)
      close()
    } else page.redirect(route, query)
  }

  /** Remembers the created order, so that no second one is created, even if the form has changed. */
  function keepOrder(newOrder: CreatedOrder): void {
    if (!created.value) onCreated()
    created.value = newOrder
  }
  /** Opens the order that was sent before the form was changed: there the user can pay or cancel it. */
  function showEarlierOrder(): void {
    if (created.value && isHere()) leaveTo(orderRoute(created.value.CoreOrderID))
  }

  async function pay(newOrder: CreatedOrder): Promise<void> {
    const { CoreOrderID, PaymentAmount } = newOrder
    shownOrders.add(CoreOrderID)
    // An unreadable amount does not count as zero.
    const isDue = !result && !/^0+(\.0+)?$/.test(String(PaymentAmount))
    if (isHere() && !isDue) {
      const paid = { CoreOrderID, transactionid: 0, goodDetailType: close ? goodDetailType : undefined }
      return leaveTo('/page-mall/payment-success/payment-success', result?.(newOrder) ?? paid)
    }
    const askModes = () =>
      getCoreOrderPaying({ CoreOrderID }).then(
        ({ Data }) => Data.PaymentModesList,
        () => []
      )
    const modes = isHere() && (await askModes())
    /** The payment has led to another screen, or closed the popup. */
    let hasLeft = false
    if (modes && modes.length === 1 && modes[0]!.typeid === 1 && Number(PaymentAmount) > 0) {
      await payOrder(
        1,
        { CoreOrderID, PaymentAmount, goodDetailType },
        {
          isHere,
          onward(route) {
            hasLeft = true
            if (isHere()) leaveTo(route)
          },
          toOrder(route) {
            hasLeft = isHere()
            if (hasLeft) (close ?? (() => leaveTo(route)))()
          }
        }
      ).catch(() => {})
    }
    if (hasLeft) return
    // Otherwise the user chooses a payment method.
    if (isHere())
      leaveTo('/page-mall/pay-order/pay-order', { CoreOrderID, goodDetailType: close ? undefined : goodDetailType })
    else await tellElsewhere(isDue ? '刚才的订单已经生成，还没有付款。' : '刚才的订单已经生成。', orders)
  }

  /** Creates the order, if there is none yet, and leads to its payment. */
  async function order(send: (order: Order) => Promise<Reply<CreatedOrder> | undefined>): Promise<void> {
    if (isPaying.value || !isHere()) return
    if (isCreating) return Toast('上一个订单正在生成，请稍候')
    isPaying.value = true
    try {
      if (!created.value) {
        isCreating = true
        const findNewOrder = searchNewOrder()
        const find = async () => {
          const newOrder = await findNewOrder()
          if (newOrder) keepOrder(newOrder)
          return newOrder
        }
        const reply = await submit(maskText, getOrder(), send, { find, refused }).finally(() => {
          isCreating = false
        })
        if (!reply) return showEarlierOrder()
        keepOrder(reply.Data)
      }
      // The mask prevents changes to the address or coupon: they would not affect the existing order.
      const mask = showLoading('加载中...', page)
      await pay(created.value!).finally(mask.hide)
    } finally {
      isPaying.value = false
    }
  }

  /**
   * Returns true if there is no order yet. Otherwise leads to the payment of the existing order and returns false. After a
   * lost reply, it asks the service whether there is an order. Call it before all other checks: these would fail, because an
   * existing order has already taken its items, points and balance.
   */
  async function hasNoOrderYet(): Promise<boolean> {
    if (!created.value && !openQuestion()) return true
    let isNone = false
    // `order` calls this function only if there is no order. It returns nothing, so that none is created.
    await order(async () => {
      isNone = true
      return undefined
    })
    return isNone
  }

  // If the user leaves while the result is unknown, ask the service once more and tell him about the order. Until then no
  // other order is created, because it would be mistaken for this one.
  onScopeDispose(async () => {
    const find = openQuestion()
    if (hasShownOrder || isCreating || !find || state.MemberID !== MemberID) return
    isCreating = true
    await quietly(find).catch(() => {})
    isCreating = false
    if (created.value) await pay(created.value)
  })

  const isCanPay = computed(() => !isPaying.value && !isSubmitting.value)
  return {
    order,
    hasNoOrderYet,
    isCanPay,
    /** False while an order is being created and afterwards: its items have left the cart, so there is no price. */
    needsPrice: () => isCanPay.value && !created.value
  }
}
