import { computed, ref, shallowReactive, watch } from 'vue'
import { getGoodsCampaigns, type GoodsCampaigns } from '../../api/goods/promotion'
import { newestOnly } from '../../composables/reading'
import { useCountdown } from '../../composables/use-countdown'
import { now } from '../../platform/clock'
import { RefusedError } from '../../request'
import { parseDateTime } from '../../utils/dates'

interface Term {
  StartTime?: string
  EndTime?: string
}

/** By so many ms the service's clock may well be behind the phone's: it is asked when the offer has ended there too. */
const moment = 2000

/** The time left of an offer that has begun and has not ended; one without a start has always run. */
export function useTerm(term: () => Term | undefined, onEnd: () => void) {
  const { left, start, stop } = useCountdown()
  watch(term, offer => {
    const end = parseDateTime(offer?.EndTime ?? '').getTime()
    const hasBegun = !offer?.StartTime || parseDateTime(offer.StartTime).getTime() <= now()
    if (hasBegun && end > now()) start(end, () => setTimeout(onEnd, moment))
    else stop()
  })
  return left
}

/**
 * What a goods takes part in. While another goods of the product is being chosen, its promotions, trial and group buy
 * stand in the popup; all else stays that of the goods shown.
 */
export function useOffers(shownID: () => number, reload: () => void) {
  /** by the number of the goods */
  const known = shallowReactive(new Map<number, GoodsCampaigns>())
  const chosenID = ref<number>()

  const reading = () =>
    newestOnly(
      async (GoodsID: number) => {
        // A goods of which the service says nothing new has what it had, or nothing.
        const campaigns = await getGoodsCampaigns({ GoodsID }).then(
          ({ Data }) => Data,
          (error: unknown) => {
            if (error instanceof RefusedError) return known.get(GoodsID) ?? {}
            throw error
          }
        )
        return { GoodsID, campaigns }
      },
      ({ GoodsID, campaigns }) => known.set(GoodsID, campaigns)
    )
  const readShown = reading()
  const readChosen = reading()

  async function getProductCampaign(): Promise<void> {
    await Promise.all([readShown(shownID()), chosenID.value && readChosen(chosenID.value)])
  }
  /** The goods that is being chosen, or none any more. */
  function choose(GoodsID?: number): void {
    chosenID.value = GoodsID
    if (GoodsID) void readChosen(GoodsID)
  }

  const shown = computed(() => known.get(shownID()) ?? {})
  /** The offers of the goods just chosen are on their way. */
  const isWaiting = computed(() => Boolean(chosenID.value) && !known.has(chosenID.value!))
  const current = computed(() => known.get(chosenID.value ?? 0) ?? shown.value)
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
    choose,
    promotionMessageList: computed(() => current.value.promotionMessageList ?? []),
    trialDetail: computed(() => (current.value.trialDetail?.PromotionID ? current.value.trialDetail : undefined)),
    packageDetail: computed(() => shown.value.packageDetail ?? []),
    /** the first package with the goods being chosen */
    PackageID: computed(() => (isWaiting.value ? undefined : current.value.packageDetail?.[0]?.PackageID)),
    flashTime,
    /** of the goods being chosen */
    flashPrice: computed(() => (flashTime.value ? current.value.flashDetail?.FlashPrice : undefined)),
    drawPrice: computed(() => current.value.drawLotsDetail?.DrawLotsPrice),
    drawEnd: useTerm(() => drawLotsDetail.value && { EndTime: drawLotsDetail.value.LeftTimeStr }, reload)
  }
}
