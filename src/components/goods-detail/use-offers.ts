import { computed, ref, shallowRef, watch } from 'vue'
import { getGoodsCampaigns, type GoodsCampaigns } from '../../api/goods/promotion'
import { useCountdown } from '../../composables/use-countdown'
import { now } from '../../platform/clock'
import { parseDateTime } from '../../utils/dates'

interface Term {
  StartTime?: string
  EndTime?: string
}

/** The time left of an offer that has begun and has not ended; one without a start has always run. */
export function useTerm(term: () => Term | undefined, onEnd: () => void) {
  const { left, start, stop } = useCountdown()
  watch(term, offer => {
    const end = parseDateTime(offer?.EndTime ?? '').getTime()
    const hasBegun = !offer?.StartTime || parseDateTime(offer.StartTime).getTime() <= now()
    if (hasBegun && end > now()) start(end, onEnd)
    else stop()
  })
  return left
}

/**
 * What a goods takes part in. While another goods of the product is being chosen, its promotions, trial and group buy
 * stand in the popup; all else stays that of the goods shown.
 */
export function useOffers(reload: () => void) {
  const shown = shallowRef<GoodsCampaigns>({})
  const chosen = shallowRef<GoodsCampaigns>()
  /** the offers of the goods just chosen are on their way */
  const isWaiting = ref(false)
  let newest = 0

  async function getProductCampaign(GoodsID: number | string, isChoice = false): Promise<void> {
    const run = ++newest
    isWaiting.value = isChoice
    try {
      const { Data } = await getGoodsCampaigns({ GoodsID })
      if (run !== newest) return
      if (isChoice) chosen.value = Data
      else {
        shown.value = Data
        chosen.value = undefined
      }
    } catch (error) {
      // Those of another pack are none of its own.
      if (run === newest && isChoice) chosen.value = {}
      throw error
    } finally {
      if (run === newest) isWaiting.value = false
    }
  }

  function forget(): void {
    newest++
    shown.value = {}
    dropChoice()
  }
  function dropChoice(): void {
    chosen.value = undefined
    isWaiting.value = false
  }

  const current = computed(() => chosen.value ?? shown.value)
  const groupBuyDetail = computed(() =>
    current.value.groupBuyDetail?.RuleList?.length ? current.value.groupBuyDetail : undefined
  )
  const flashDetail = computed(() => (shown.value.flashDetail?.StartTime ? shown.value.flashDetail : undefined))
  const drawLotsDetail = computed(() =>
    shown.value.drawLotsDetail?.DrawLotsID ? shown.value.drawLotsDetail : undefined
  )
  const flashTime = useTerm(() => flashDetail.value, reload)
  const spellTime = useTerm(() => groupBuyDetail.value, reload)

  return {
    isWaiting,
    runningGroup: computed(() => (spellTime.value ? groupBuyDetail.value : undefined)),
    spellTime,
    flashDetail,
    drawLotsDetail,
    getProductCampaign,
    forget,
    dropChoice,
    promotionMessageList: computed(() => current.value.promotionMessageList ?? []),
    trialDetail: computed(() => (current.value.trialDetail?.PromotionID ? current.value.trialDetail : undefined)),
    packageDetail: computed(() => shown.value.packageDetail ?? []),
    flashTime,
    /** of the goods being chosen */
    flashPrice: computed(() => (flashTime.value ? current.value.flashDetail?.FlashPrice : undefined)),
    drawPrice: computed(() => current.value.drawLotsDetail?.DrawLotsPrice),
    drawEnd: useTerm(() => drawLotsDetail.value && { EndTime: drawLotsDetail.value.LeftTimeStr }, reload)
  }
}
