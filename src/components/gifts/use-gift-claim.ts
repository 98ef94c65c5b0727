import { computed, ref } from 'vue'
import type { Reply } from '../../api/action'
import type { GiftClaim, GiftClaimDetail } from '../../api/farm/gifts'
import { useOrderAddress } from '../../composables/checkout/use-order-address'
import type { SkuSource } from '../../composables/goods/use-sku'
import { useSubmission } from '../../composables/use-submission'
import { keepFresh, onShow, thisPage } from '../../platform/page-life'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { toLoginFun } from '../../utils/member/session'
import { putRow, useGiftChoice, type GiftRow } from './use-gift-choice'

/**
 * The form that claims gifts. `selection` is part of the query for the screen that selects from several gifts. If the
 * result is unknown, `lost` opens a screen that shows the member's claims; omit it if this screen shows them.
 */
export function useGiftClaim(
  detail: () => GiftClaimDetail | undefined,
  source: SkuSource,
  selection: { fromPage: 'receiveGifts' | 'shirtProgress'; CampaignID?: string },
  lost?: () => Promise<unknown>
) {
  const page = thisPage()
  const GoodsList = computed(() => detail()?.GoodsList ?? [])
  const FirstGoodsDetail = computed(() => GoodsList.value[0])
  const limit = computed(() => detail()?.GoodsCount ?? 0)
  /** 1: one item; 2: one product in several sizes; 3: several products */
  const productState = computed(() => {
    const varieties = FirstGoodsDetail.value?.SkuCount ?? 0
    return GoodsList.value.length > 1 ? 3 : varieties === 1 ? 1 : varieties > 1 ? 2 : undefined
  })

  const SingleSkuGoodsCount = ref(1)
  const SelectedGoodsList = ref<GiftRow[]>([])
  /** The gifts have to be chosen on another screen first. */
  const needsSelection = computed(() => productState.value === 3 && !SelectedGoodsList.value.length)
  const choice = useGiftChoice(source, row => putRow(SelectedGoodsList.value, row))
  const selectGifts = () =>
    page.open('/page-gather/shirt-select/shirt-select', {
      GoodsList: GoodsList.value,
      LimitNumber: limit.value,
      LimitType: detail()?.SkuCount,
      ...selection
    })

  const { addressInfo, isMissing, showAddressList, getDefaultAddress } = useOrderAddress(
    { type: 'select' },
    { ignoresShopAddress: true }
  )
  // The user may have changed, deleted or added an address on another screen.
  keepFresh(() => {
    if (addressInfo.value.AddressID || isMissing.value) void getDefaultAddress()
  })

  onShow(() => {
    if (!state.MemberID) toLoginFun('redirect')
  })

  const { submit, isSubmitting, isDone } = useSubmission({ lost })
  /** Returns `undefined` if nothing was sent. Otherwise the data must be loaded again; `reply` is set if the claim succeeded. */
  async function submitReceive<Data>(
    create: (claim: GiftClaim) => Promise<Reply<Data>>,
    ways: { find: () => Promise<Data | boolean>; refused?: (reply: Reply) => unknown }
  ): Promise<{ reply?: Reply<Data> } | undefined> {
    if (isSubmitting.value) return undefined
    if (isDone.value) return {}
    if (needsSelection.value) return undefined
    const SelectGoods =
      productState.value === 1
        ? [{ GoodsID: FirstGoodsDetail.value!.GoodsID, GoodsCount: SingleSkuGoodsCount.value }]
        : SelectedGoodsList.value.map(({ GoodsID, GoodsCount }) => ({ GoodsID, GoodsCount }))
    const { AddressID } = addressInfo.value
    const total = SelectGoods.reduce((sum, { GoodsCount }) => sum + GoodsCount, 0)
    if (!SelectGoods.length) return void Toast('请选择商品')
    if (total < limit.value) return void Toast('未达到限领数量')
    if (total > limit.value) return void Toast('已超出限领数量')
    if (!AddressID) return void Toast('请选择收货地址')
    const reply = await submit('提交中', { AddressID, SelectGoods }, create, ways)
    if (!reply) return {}
    Toast('领取成功')
    SelectedGoodsList.value = []
    return { reply }
  }

  return {
    GoodsList,
    FirstGoodsDetail,
    limit,
    productState,
    SingleSkuGoodsCount,
    SelectedGoodsList,
    choice,
    selectGifts,
    addressInfo,
    showAddressList,
    getDefaultAddress,
    submitReceive,
    needsSelection
  }
}
export type GiftClaimForm = ReturnType<typeof useGiftClaim>
