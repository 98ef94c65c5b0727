import { computed, ref, shallowReactive, watch } from 'vue'
import { getGoodsCampaigns, type GoodsCampaigns } from '../../api/goods/promotion'
import { newestOnly } from '../../composables/newest-only'
import { useCountdown } from '../../composables/use-countdown'
import { now } from '../../platform/clock'
import { RefusedError } from '../../request'
import { parseDateTime } from '../../utils/dates'

interface Term {
  StartTime?: string
  EndTime?: string
}

/** The service's clock may be this much behind the phone's, in ms. Reload only when the offer has ended there too. */
const clockTolerance = 2000

/** Counts down to the end of an offer that is running. An offer without a start time is running. */
export function useTerm(term: () => Term | undefined, onEnd: () => void) {
  const { left, start, stop } = useCountdown()
  watch(term, offer => {
    const end = parseDateTime(offer?.EndTime ?? '').getTime()
    const hasBegun = !offer?.StartTime || parseDateTime(offer.StartTime).getTime() <= now()
    if (hasBegun && end > now()) start(end, () => setTimeout(onEnd, clockTolerance))
    else stop()
  })
  return left
}

/**
 * The campaigns of an item. While another item of the same product is being chosen in the popup, prices, promotions,
 * trial and group buy are those of the chosen item; packages, flash sale and draw are those of the item on the screen.
 */
export function useOffers(shownID: () => number, reload: () => void) {
  /** campaigns by GoodsID */
  const loaded = shallowReactive(new Map<number, GoodsCampaigns>())
  const chosenID = ref<number>()

  const campaignLoader = () =>
    newestOnly(
      async (GoodsID: number) => {
        // If the service refuses, keep the campaigns that were loaded before.
        const campaigns = await getGoodsCampaigns({ GoodsID }).then(
          ({ Data }) => Data,
          (error: unknown) => {
            if (error instanceof RefusedError) return loaded.get(GoodsID) ?? {}
            throw error
          }
        )
        return { GoodsID, campaigns }
      },
      ({ GoodsID, campaigns }) => loaded.set(GoodsID, campaigns)
    )
  const loadShown = campaignLoader()
  const loadChosen = campaignLoader()

  async function getProductCampaign(): Promise<void> {
    await Promise.all([loadShown(shownID()), chosenID.value && loadChosen(chosenID.value)])
  }
  /** Sets the item that is being chosen in the popup; without an id there is none. */
  function choose(GoodsID?: number): void {
    chosenID.value = GoodsID
    if (GoodsID) void loadChosen(GoodsID)
  }

  const shown = computed(() => loaded.get(shownID()) ?? {})
  /** True until the campaigns of the chosen item have been loaded. */
  const isWaiting = computed(() => Boolean(chosenID.value) && !loaded.has(chosenID.value!))
  const current = computed(() => loaded.get(chosenID.value ?? 0) ?? shown.value)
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
    /** the first package that contains the chosen item */
    PackageID: computed(() => (isWaiting.value ? undefined : current.value.packageDetail?.[0]?.PackageID)),
    flashTime,
    /** prices of the chosen item in a flash sale and in a draw */
    flashPrice: computed(() => (flashTime.value ? current.value.flashDetail?.FlashPrice : undefined)),
    drawPrice: computed(() => current.value.drawLotsDetail?.DrawLotsPrice),
    drawEnd: useTerm(() => drawLotsDetail.value && { EndTime: drawLotsDetail.value.LeftTimeStr }, reload)
  }
}
