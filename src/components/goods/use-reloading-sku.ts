import { computed, ref, shallowRef } from 'vue'
import type { CartRegion } from '../../api/orders/cart'
import { getAttributeSelectInfo, getGoodsInfo, getGoodsStock, type GoodsInfo } from '../../api/goods/goods'
import { getGoodsCampaigns, type GoodsCampaigns } from '../../api/goods/promotion'
import { limitsOf, reloadingQuantity } from '../../utils/goods/quantity'
import { chosenQuery, fitsChoice, initattrKeyFun, withThumbs, type SkuRow } from '../../utils/goods/sku'
import { newestOnly } from '../../composables/newest-only'
import { useRequiredChoice } from '../../composables/goods/use-required-choice'
import { useQuantity } from '../../composables/goods/use-quantity'

/**
 * Choice of an item by its attributes. Each tap asks the service which item the selected values mean, and loads this item
 * with its stock and campaigns.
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
    setBuyNumber,
    lookUp,
    startWith
  } = useQuantity(reloadingQuantity, () => limitsOf(GoodsDetail.value ?? {}, ValidCount.value))
  const ownValues = computed(
    () => GoodsDetail.value?.GoodsAttributeList.map(({ AttributeValue }) => AttributeValue) ?? []
  )

  /** True if the selected values are those of `GoodsDetail`, so that it can be added to the cart. */
  const isChosen = computed(() => fitsChoice(SelectAttribute.value, ownValues.value))
  const { ask, requireChoice } = useRequiredChoice(SelectAttribute, isChosen)

  const loadStock = newestOnly(
    () => getGoodsStock({ GoodsID: GoodsDetail.value!.GoodsID, ...region() }),
    ({ Data }) => {
      ValidCount.value = Data.ValidCount
    }
  )
  const loadCampaigns = newestOnly(
    () => getGoodsCampaigns({ GoodsID: GoodsDetail.value!.GoodsID }),
    ({ Data }) => {
      campaigns.value = Data
    }
  )

  /** Completes when stock and campaigns of the last loaded item are there. */
  let rest: Promise<unknown> = Promise.resolve()
  /** Loads the item `wanted`, or by default the one that the selected values mean, if they are complete. */
  const loadGoods = newestOnly(
    async (wanted?: number) => {
      const choice = SelectAttribute.value.map(({ SelectAttr }) => SelectAttr)
      const found = wanted
        ? undefined
        : (
            await getAttributeSelectInfo({
              ProductID: GoodsDetail.value!.ProductID,
              innerBuyID: 0,
              IsPromotion,
              ...chosenQuery(choice)
            })
          ).Data
      const GoodsID = wanted ?? found?.GoodsDetail?.GoodsID
      const info = GoodsID ? (await getGoodsInfo({ GoodsID, InnerBuyID: 0, IsPromotion })).Data : undefined
      return { choice, found, info }
    },
    ({ choice, found, info }) => {
      if (info) {
        GoodsDetail.value = { ...info.GoodsDetail, ...info.LastPriceInfo }
        campaigns.value = {}
        startWith(limitsOf(info.GoodsDetail, 0).min)
        SelectAttribute.value = withThumbs(initattrKeyFun(info.SelectAttribute, ownValues.value), info.ProductSkcInfo)
        rest = Promise.all([loadStock(), loadCampaigns()])
      } else if (found)
        SelectAttribute.value = initattrKeyFun(found.AttributeList, choice).map((next, at) => ({
          ...next,
          thumbList: SelectAttribute.value[at]?.thumbList
        }))
    }
  )

  /** `onGoods` runs when the item has been loaded, before its stock and campaigns. */
  async function getProductDetail(GoodsID?: number, onGoods?: () => void): Promise<void> {
    lookUp()
    await ask(() => loadGoods(GoodsID))
    if (GoodsDetail.value?.GoodsID === GoodsID) onGoods?.()
    await rest
  }

  async function checkAttrbute(index: number, key: string): Promise<void> {
    const row = SelectAttribute.value[index]!
    if (!row.IsClick[key]) return
    row.SelectAttr = row.SelectAttr === row.Value[key] ? '' : row.Value[key]!
    await getProductDetail()
  }

  /** Loads the stock with each step, so that the limit is up to date. */
  function changeBuyNumber(direction: 1 | -1): void {
    change(direction)
    void loadStock()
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
    requireChoice
  }
}
