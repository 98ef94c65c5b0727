import { computed, ref, shallowRef } from 'vue'
import type { CartRegion } from '../../api/orders/cart'
import { getAttributeSelectInfo, getGoodsInfo, getGoodsStock, type GoodsInfo } from '../../api/goods/goods'
import { getGoodsCampaigns, type GoodsCampaigns } from '../../api/goods/promotion'
import { limitsOf, reloadingQuantity } from '../../utils/shop/quantity'
import { chosenQuery, fitsChoice, initattrKeyFun, withThumbs, type SkuRow } from '../../utils/shop/sku'
import { useQuantity } from '../../composables/shop/use-quantity'

/**
 * The choice of a goods by its attributes where each tap asks the service which goods it means, and loads that one
 * anew with its stock and campaigns. What a newer tap has overtaken is dropped.
 */
export function useReloadingSku({
  IsPromotion,
  region = () => ({})
}: { IsPromotion?: 1; region?: () => CartRegion } = {}) {
  const GoodsDetail = shallowRef<GoodsInfo>()
  const SelectAttribute = ref<SkuRow[]>([])
  const ValidCount = ref(0)
  const campaigns = shallowRef<GoodsCampaigns>({})
  const {
    buyNumber,
    changeBuyNumber: change,
    setBuyNumber
  } = useQuantity(reloadingQuantity, () => limitsOf(GoodsDetail.value ?? {}, ValidCount.value))
  const ownValues = computed(
    () => GoodsDetail.value?.GoodsAttributeList.map(({ AttributeValue }) => AttributeValue) ?? []
  )
  let newest = 0

  async function loadStock(): Promise<void> {
    const GoodsID = GoodsDetail.value!.GoodsID
    const { Data } = await getGoodsStock({ GoodsID, ...region() })
    if (GoodsID === GoodsDetail.value!.GoodsID) ValidCount.value = Data.ValidCount
  }

  /** `onGoods` runs as soon as the goods is there, before its stock and campaigns. */
  async function getProductDetail(GoodsID: number, onGoods?: () => void): Promise<void> {
    const run = ++newest
    const { Data } = await getGoodsInfo({ GoodsID, InnerBuyID: 0, IsPromotion })
    if (run !== newest) return
    GoodsDetail.value = { ...Data.GoodsDetail, ...Data.LastPriceInfo }
    campaigns.value = {}
    buyNumber.value = limitsOf(Data.GoodsDetail, 0).min
    SelectAttribute.value = withThumbs(initattrKeyFun(Data.SelectAttribute, ownValues.value), Data.ProductSkcInfo)
    onGoods?.()
    const [found] = await Promise.all([getGoodsCampaigns({ GoodsID }), loadStock()])
    if (run === newest) campaigns.value = found.Data
  }

  async function checkAttrbute(place: number, key: string): Promise<void> {
    const row = SelectAttribute.value[place]!
    if (!row.IsClick[key]) return
    row.SelectAttr = row.SelectAttr === row.Value[key] ? '' : row.Value[key]!
    const choice = SelectAttribute.value.map(({ SelectAttr }) => SelectAttr)
    const run = ++newest
    const { Data } = await getAttributeSelectInfo({
      ProductID: GoodsDetail.value!.ProductID,
      innerBuyID: 0,
      IsPromotion,
      ...chosenQuery(choice)
    })
    if (run !== newest) return
    SelectAttribute.value = initattrKeyFun(Data.AttributeList, choice).map((next, at) => ({
      ...next,
      thumbList: SelectAttribute.value[at]?.thumbList
    }))
    if (Data.GoodsDetail?.GoodsID) await getProductDetail(Data.GoodsDetail.GoodsID)
  }

  async function changeBuyNumber(direction: 1 | -1): Promise<void> {
    await loadStock()
    change(direction)
  }

  return {
    GoodsDetail,
    SelectAttribute,
    ValidCount,
    campaigns,
    buyNumber,
    getProductDetail,
    checkAttrbute,
    changeBuyNumber,
    setBuyNumber,
    /** GoodsDetail is the goods that the rows show: it may be bought. */
    isChosen: computed(() => fitsChoice(SelectAttribute.value, ownValues.value))
  }
}
