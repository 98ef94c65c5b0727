import { computed, ref, shallowRef } from 'vue'
import { getGoodsStock, type RegionStock } from '../../api/goods/goods'
import { newestOnly } from '../../composables/newest-only'
import { useDeliveryRegion } from '../../composables/goods/use-delivery-region'

/** The delivery region of an item, with the stock and the delivery fee there. */
export function useRegionStock(isEmbedded: boolean) {
  /** The item whose stock is loaded, also after each change of the region. */
  const GoodsID = ref<number | string>(0)
  const regionStock = shallowRef<RegionStock & { GoodsID: number | string }>()
  const getStock: () => Promise<void> = newestOnly(
    async () => {
      const id = GoodsID.value
      // Without a region nothing can be delivered until the service says otherwise.
      if (!regionIDs().ProvinceID)
        regionStock.value ??= { GoodsID: id, ValidCount: 0, ProductValidCount: 0, IsSupportDelivery: 0 }
      const { Data } = await getGoodsStock({ GoodsID: id, ...regionIDs() })
      return { ...Data, GoodsID: id }
    },
    stock => {
      regionStock.value = stock
    }
  )
  const delivery = useDeliveryRegion(getStock, { prefersDefault: true, keepsLast: !isEmbedded, staysOpen: isEmbedded })
  const regionIDs = () => {
    const { ProvinceID = 0, CityID = 0, CountyID = 0 } = delivery.region.currentAddressInfo
    return { ProvinceID, CityID, CountyID }
  }
  /** Loads the region first, because the stock depends on it. */
  const getDelivery = newestOnly(
    () => delivery.getDefaultShowAdress().then(getStock),
    () => {}
  )
  /** Empty until the service has named a fee. On the detail screen also empty if the region gets no delivery. */
  const fee = computed(() => {
    const { DeliveryAmount, IsSupportDelivery } = regionStock.value ?? {}
    if (
      DeliveryAmount === undefined ||
      DeliveryAmount === null ||
      DeliveryAmount === '' ||
      !(isEmbedded || IsSupportDelivery === 1)
    )
      return ''
    return Number(DeliveryAmount) > 0 ? `运费￥${DeliveryAmount}` : '包邮'
  })

  return { GoodsID, regionStock, getStock, delivery, regionIDs, getDelivery, fee }
}
export type DeliverableStock = ReturnType<typeof useRegionStock>
