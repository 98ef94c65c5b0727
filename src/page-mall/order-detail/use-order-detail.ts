import { computed, ref } from 'vue'
import type { Reply } from '../../api/action'
import { cancelOrder as sendCancel, getOrderDetail, type OrderDetailData } from '../../api/orders/order'
import { useGroupBuy } from '../../components/orders/use-group-buy'
import { useOrderActions } from '../../components/orders/use-order-actions'
import { useCountdown } from '../../composables/use-countdown'
import { useSubmission } from '../../composables/use-submission'
import { keepFresh, thisPage } from '../../platform/page-life'
import type { Query } from '../../platform/route-text'
import { parseDateTime } from '../../utils/dates'
import { Confirm, Toast } from '../../utils/dialog-helpers'
import { keepInviter } from '../../utils/member/session'
import { newestOnly } from '../../composables/newest-only'
import { parseSceneQuery } from '../../utils/scene'

/** Loads the order of the order screen, and carries out the actions of its buttons. */
export function useOrderDetail() {
  const page = thisPage()
  const { scene, ...query } = page.options
  const options: Query = scene ? { CoreOrderID: parseSceneQuery(scene).CoreOrderID ?? '' } : query
  const { CoreOrderID = '', pageType = '' } = options
  keepInviter(options)

  const order = ref<OrderDetailData>()
  const isLoading = ref(Boolean(CoreOrderID))
  const { left: ExpireTime, start, stop } = useCountdown()
  const group = useGroupBuy(() => CoreOrderID)
  const actions = useOrderActions()
  const { submit } = useSubmission({ repeats: true })

  const load = newestOnly(
    () => getOrderDetail({ CoreOrderID }),
    ({ Data }) => {
      isLoading.value = false
      order.value = Data.CoreOrderDetail ? Data : undefined
      const end = parseDateTime(Data.CoreOrderDetail?.ExpireTime ?? '')
      if (Number(end)) start(end)
      else stop()
    }
  )
  if (CoreOrderID) keepFresh(load)
  if (CoreOrderID && pageType !== 'experience' && pageType !== 'points') keepFresh(group.getSpellDetail)

  const isLocked = () => {
    const locked = order.value?.DeliveryOrder?.IsLock === 1
    if (locked) Toast('订单正在发货中，请联系客服')
    return locked
  }

  /** Returns true if the order is now cancelled. */
  async function cancelOrder(CancelReasonID: number): Promise<boolean> {
    const wanted = { CoreOrderID: order.value!.CoreOrderDetail.CoreOrderID }
    const send = (sent: typeof wanted) => sendCancel({ ...sent, CancelReasonID })
    const find = async () => (await getOrderDetail(wanted)).Data.CoreOrderDetail.CoreOrderStatusID === 7
    const refused = ({ ErrMsg }: Reply) => Toast(ErrMsg || '取消失败')
    if (!(await submit('取消中', wanted, send, { find, refused }))) return false
    Toast('取消订单成功')
    void load()
    return true
  }
  /** An order paid with points is cancelled without a choice of reasons. */
  async function redeemCancelOrder(): Promise<void> {
    if ((await Confirm('确认取消订单吗？', '取消订单')) && !isLocked()) await cancelOrder(8)
  }

  return {
    order,
    isLoading,
    ExpireTime,
    group,
    actions,
    cancelOrder,
    redeemCancelOrder,
    status: computed(() => order.value?.CoreOrderDetail.CoreOrderStatusID ?? 0),
    modifyAddress: () => {
      if (!isLocked()) void actions.modifyAddress(order.value!)
    },
    async receiveGoods() {
      // Reload also after a refusal: the order may already have been received.
      if ((await actions.receiveGoods(order.value!)) !== undefined) await load()
    },
    contactCustomerFun() {
      const { CoreOrderDetail, CoreOrderGoodsDetail, CoreOrderGoodsCount, IsScoreOrder = false } = order.value!
      page.open('/page-exchange/session/session', {
        CoreOrderID,
        CoreOrderDetail: { ...CoreOrderDetail, CoreOrderGoodsDetail, CoreOrderGoodsCount },
        IsScoreOrder
      })
    }
  }
}
