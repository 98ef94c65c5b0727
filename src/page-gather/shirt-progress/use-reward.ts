import { computed, ref } from 'vue'
import type { Reply } from '../../api/action'
import type { CampaignClaimDetail, GiftClaim } from '../../api/farm/gifts'
import { campaignGifts } from '../../components/gifts/use-gift-choice'
import { useGiftClaim } from '../../components/gifts/use-gift-claim'
import { newestOnly } from '../../composables/newest-only'
import { onLoad, thisPage } from '../../platform/page-life'

/** The gifts of the campaign in the query, before and after the claim. */
export function useReward<Detail extends CampaignClaimDetail>(
  load: (query: { CampaignID: string }) => Promise<Reply<Detail>>
) {
  const { CampaignID = '' } = thisPage().options as Record<string, string>
  const progressDetailData = ref<Detail>()
  const form = useGiftClaim(() => progressDetailData.value, campaignGifts(CampaignID), {
    fromPage: 'shirtProgress',
    CampaignID
  })
  const claimed = computed(() => (progressDetailData.value?.CoreOrderID ? progressDetailData.value : undefined))

  const getProgressDetail = newestOnly(
    () => load({ CampaignID }),
    ({ Data }) => {
      progressDetailData.value = Data
      if (!claimed.value) void form.getDefaultAddress()
    }
  )
  onLoad(getProgressDetail)

  async function claim(
    create: (claim: GiftClaim) => Promise<Reply>,
    refused?: (reply: Reply) => unknown
  ): Promise<void> {
    const find = async () => Boolean((await load({ CampaignID })).Data.CoreOrderID)
    // Load again after a lost reply too, because the claim may have arrived.
    if (await form.submitReceive(create, { find, refused })) await getProgressDetail()
  }

  return { CampaignID, progressDetailData, form, claimed, claim }
}
