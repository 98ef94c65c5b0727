import { computed, ref } from 'vue'
import { getOrderPromotionDetail, type GroupBuyDetail } from '../../api/orders/order'
import { useCountdown } from '../../composables/use-countdown'
import { now } from '../../platform/clock'
import { share } from '../../platform/share'
import { settings } from '../../settings'
import { state } from '../../store'
import { parseDateTime } from '../../utils/dates'
import { Toast } from '../../utils/dialog-helpers'
import { newestOnly } from '../../composables/newest-only'
import { attachment } from '../../utils/pictures'

/** The group buy of an order: missing participants, remaining time, and inviting friends. */
export function useGroupBuy(CoreOrderID: () => number | string) {
  const groupBuyDetail = ref<Partial<GroupBuyDetail>>()
  const { left: spellTime, start, stop } = useCountdown()

  const getSpellDetail = newestOnly(
    () => getOrderPromotionDetail({ CoreOrderID: CoreOrderID() }),
    ({ Data: { GroupBuyDetail: group } }) => {
      groupBuyDetail.value = group?.CoreOrderID ? group : undefined
      const { StartTime = '', EndTime = '' } = groupBuyDetail.value ?? {}
      if (Number(parseDateTime(StartTime)) < now()) start(parseDateTime(EndTime))
      else stop()
    }
  )

  async function inviteFriendGroupEvent(): Promise<void> {
    const { GoodsID, GoodsAliasName = '', ThumbImagePath } = groupBuyDetail.value!
    const path = `page-module/product-detail/product-detail?InnerBuyID=0&GoodsID=${GoodsID}`
    const outcome = await share({
      provider: 'weixin',
      scene: 'WXSceneSession',
      type: 0,
      title: GoodsAliasName,
      summary: GoodsAliasName,
      imageUrl: attachment(ThumbImagePath),
      miniProgram: { id: settings.miniProgramId, path, type: 0, webUrl: '#' }
    })
    if (outcome === 'success') Toast('发送成功')
    if (outcome === 'fail') Toast('本机未安装此应用')
  }

  return {
    groupBuyDetail,
    spellTime,
    getSpellDetail,
    inviteFriendGroupEvent,
    isForming: computed(() => groupBuyDetail.value?.GroupBuyStatusID === 1),
    missing: computed(() => groupBuyDetail.value?.LeftPurchaserCount ?? 0),
    canInvite: computed(() => state.DeviceType !== 'h5')
  }
}
