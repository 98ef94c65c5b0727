import { ref } from 'vue'
import type { AttrGoodsEntry } from '../../api/goods/goods'
import {
  getCollectorGiftAttributes,
  getCollectorGiftClicks,
  getGiftAttributes,
  getGiftClicks,
  type GiftGoods
} from '../../api/farm/gifts'
import { useSku, type SkuSource } from '../../composables/shop/use-sku'

/** A variety that has been chosen, and how many pieces of it. */
export interface GiftRow extends AttrGoodsEntry {
  GoodsCount: number
}

/** The varieties of a campaign's gifts. */
export const campaignGifts = (CampaignID: string): SkuSource => ({
  list: query => getGiftAttributes({ ...query, CampaignID }),
  clicks: query => getGiftClicks({ ...query, CampaignID })
})
/** Those of the gifts for who collects photos. */
export const collectorGifts = (more: { CampaignID?: string } = {}): SkuSource => ({
  list: query => getCollectorGiftAttributes({ ...query, ...more }),
  clicks: query => getCollectorGiftClicks({ ...query, ...more })
})

/** Adds a variety to those chosen. One that is there already keeps its place, and its count begins anew. */
export function putRow(rows: GiftRow[], row: GiftRow): void {
  const place = rows.findIndex(({ GoodsID }) => GoodsID === row.GoodsID)
  if (place < 0) rows.push(row)
  else rows[place] = row
}

/** The popup in which a gift is chosen by its attributes. `choose` takes what was confirmed. */
export function useGiftChoice(source: SkuSource, choose: (row: GiftRow, goods: GiftGoods) => void) {
  const showSpecifications = ref(false)
  const sku = useSku(() => {}, source)
  let asked: GiftGoods

  function selectAttr(goods: GiftGoods): void {
    asked = goods
    showSpecifications.value = true
    void sku.getGoodsAttributeList(goods)
  }

  function goodsAttrSignConfirmFun(): void {
    const entry = sku.requireChoice() && sku.chosenEntry()
    if (!entry) return
    showSpecifications.value = false
    choose({ ...entry, GoodsCount: 1 }, asked)
  }

  return { ...sku, showSpecifications, selectAttr, goodsAttrSignConfirmFun }
}
export type GiftChoice = ReturnType<typeof useGiftChoice>
