import { computed, ref, shallowRef } from 'vue'
import { getGoodsInfo, type GoodsInfoReply } from '../../api/goods/goods'
import { newestOnly } from '../../composables/newest-only'

export type GoodsPageType = 'goods' | 'giftTopic' | 'points'

/** The item on the detail screen, as the service describes it. */
export function useShownGoods(isEmbedded: boolean) {
  const GoodsID = ref<number | string>(0)
  const InnerBuyID = ref<number | string>(isEmbedded ? 0 : '')
  const pageType = ref<GoodsPageType>('goods')
  const info = shallowRef<GoodsInfoReply>()
  const isPoints = computed(
    () => !isEmbedded && (pageType.value === 'points' || info.value?.GoodsDetail?.TradeTypeID === 2)
  )
  const getProductDetail = newestOnly(
    () => getGoodsInfo({ GoodsID: GoodsID.value, InnerBuyID: InnerBuyID.value }),
    ({ Data }) => {
      info.value = Data
      if (isPoints.value) pageType.value = 'points'
    }
  )
  return { isEmbedded, GoodsID, InnerBuyID, pageType, info, isPoints, getProductDetail }
}
export type ShownGoods = ReturnType<typeof useShownGoods>
