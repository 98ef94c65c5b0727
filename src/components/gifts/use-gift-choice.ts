import { ref } from 'vue'
import type { AttrGoodsEntry } from '../../api/goods/goods'
import {
  getCollectorGiftAttributes,
  getCollectorGiftClicks,
  getGiftAttributes,
  getGiftClicks,
  type GiftGoods
} from '../../api/farm/gifts'
import { useSku, type SkuSource } from '../../composables/goods/use-sku'

/** A selected item and its quantity. */
export interface GiftRow extends AttrGoodsEntry {
  GoodsCount: number
}

/** The attributes of a campaign's gifts. */
export const campaignGifts = (CampaignID: string): SkuSource => ({
  list: query => getGiftAttributes({ ...query, CampaignID }),
  clicks: query => getGiftClicks({ ...query, CampaignID })
})
/** The attributes of the gifts for photo collectors. */
export const collectorGifts = (more: { CampaignID?: string } = {}): SkuSource => ({
  list: query => getCollectorGiftAttributes({ ...query, ...more }),
  clicks: query => getCollectorGiftClicks({ ...query, ...more })
})

/** Adds an item to the selection, or replaces it there, which resets its quantity. */
export function putRow(rows: GiftRow[], row: GiftRow): void {
  const index = rows.findIndex(({ GoodsID }) => GoodsID === row.GoodsID)
  if (index < 0) rows.push(row)
  else rows[index] = row
}

/** The popup that chooses a gift by its attributes. `choose` receives the confirmed item. */
export function useGiftChoice(source: SkuSource, choose: (row: GiftRow, goods: GiftGoods) => void) {
  const showSpecifications = ref(false)
  const sku = useSku(() => {}, source)
  let openedGoods: GiftGoods

  function selectAttr(goods: GiftGoods): void {
    openedGoods = goods
    showSpecifications.value = true
    void sku.getGoodsAttributeList(goods)
  }

  function goodsAttrSignConfirmFun(): void {
    const entry = sku.requireChoice() && sku.chosenEntry()
    if (!entry) return
    showSpecifications.value = false
    choose({ ...entry, GoodsCount: 1 }, openedGoods)
  }

  return { ...sku, showSpecifications, selectAttr, goodsAttrSignConfirmFun }
}
export type GiftChoice = ReturnType<typeof useGiftChoice>
