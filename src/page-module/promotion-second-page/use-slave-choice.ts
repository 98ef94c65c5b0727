import { computed, ref, shallowRef } from 'vue'
import type {
  ChosenGiftSku,
  PriceTier,
  PromotionGoodsDetail,
  PromotionRow,
  SlaveGoods
} from '../../api/goods/promotion'
import { Toast } from '../../utils/dialog-helpers'

/** The id fields of a rule and of an item in it, by type of promotion. */
const keys: Record<number, [rule: keyof PriceTier & keyof SlaveGoods, goods: keyof SlaveGoods] | undefined> = {
  4: ['FullGiftRuleID', 'FullGiftSlaveGoodsID'],
  8: ['ExtraBuyRuleID', 'ExtraBuySlaveGoodsID'],
  13: ['ExtraGiftRuleID', 'ExtraGiftSlaveGoodsID']
}

/** An entry that can be selected: an offered item, or the chosen size of an offered product. */
export type SlaveItem = ChosenGiftSku

/** The gifts or discounted items of a promotion, by tier, and the member's choice in the tier that the cart has reached. */
export function useSlaveChoice() {
  const detail = shallowRef<PromotionGoodsDetail>()
  const type = computed(() => detail.value?.PromotionDetail?.PromotionTypeID ?? 0)
  const info = computed(() => detail.value?.BasicInfo ?? {})
  /** Gifts without a choice. They are always single items, whatever `SlaveSelectTypeID` says. */
  const isFixed = computed(() => type.value === 3)
  const isByProduct = computed(() => !isFixed.value && detail.value?.PromotionDetail?.SlaveSelectTypeID === 1)
  const countsPieces = computed(() => info.value.CalculateTypeID === 2)
  /** how much is to be chosen, and of how many different items at most */
  const cap = computed(() => info.value.SlaveCanSelectiveCount ?? 0)
  const kinds = computed(() => info.value.SlaveCanSelectiveSkuCount ?? 0)
  const isMet = computed(() => !info.value.SlaveBottomBuyHint?.length)

  /** The tiers from the reached one on. Lower tiers no longer apply. */
  const tiers = computed(() => {
    const all = (!isFixed.value && detail.value?.SlavePriceGroup) || []
    const rule = keys[type.value]?.[0]
    const first = detail.value?.SlaveList?.[0]
    return all.slice(
      Math.max(
        0,
        all.findIndex(tier => rule && first && tier[rule] === first[rule])
      )
    )
  })
  const curGroupIndex = ref(0)
  const isReached = computed(() => curGroupIndex.value === 0)

  const rowOf = (list: PromotionRow[] | undefined, { GoodsID, ProductID }: SlaveGoods) =>
    list?.find(row => row.GoodsID === GoodsID && (isFixed.value || row.ProductID === ProductID))
  const slavesOfTier = (tier: number) => tiers.value[tier]?.SlaveList ?? detail.value?.SlaveList ?? []
  const itemsOfTier = (tier: number): SlaveItem[] =>
    slavesOfTier(tier).flatMap(slave => {
      const GoodsDetail = rowOf(detail.value?.GoodsList, slave)
      return GoodsDetail ? [{ ...slave, GoodsDetail }] : []
    })

  /** The entries that can be selected, all in the reached tier. */
  const items = ref<SlaveItem[]>([])
  function applyDetail(loaded: PromotionGoodsDetail): void {
    detail.value = loaded
    // Drop items of a lower tier, which are not listed and could not be deselected.
    items.value = isByProduct.value
      ? (loaded.SelectedSaveList ?? [])
          .filter(item => slavesOfTier(0).some(({ ProductID }) => ProductID === item.ProductID))
          .map(item => ({ ...item }))
      : itemsOfTier(0).map(item => ({
          ...item,
          IsChecked: loaded.SlaveList?.find(({ GoodsID }) => GoodsID === item.GoodsID)?.IsChecked ?? 0
        }))
  }
  /** The entries of the tier that is shown. */
  const goodsRows = computed(() =>
    isReached.value ? items.value : itemsOfTier(curGroupIndex.value).map(item => ({ ...item, IsChecked: 0 }))
  )
  const productRows = computed(() =>
    slavesOfTier(curGroupIndex.value).flatMap(slave => {
      const row = rowOf(detail.value?.ProductList, slave)
      return row
        ? [
            {
              row,
              slave,
              chosen: isReached.value ? items.value.filter(({ ProductID }) => ProductID === row.ProductID) : []
            }
          ]
        : []
    })
  )

  const checked = computed(() => items.value.filter(({ IsChecked }) => IsChecked))
  const piecesOf = ({ GiftCount }: SlaveItem) => (countsPieces.value ? (GiftCount ?? 0) : 1)
  const selectNum = computed(() => checked.value.reduce((sum, item) => sum + piecesOf(item), 0))
  const isSoldOut = ({ IsEnough }: SlaveGoods) => IsEnough === 0
  const isCanNext = computed(
    () =>
      checked.value.length > 0 &&
      checked.value.length <= kinds.value &&
      (cap.value ? selectNum.value === cap.value : items.value.some(isSoldOut))
  )
  /** True if the check mark cannot be changed. A selected entry can be deselected even if it has sold out. */
  const isLocked = (item: SlaveItem) =>
    !isReached.value ||
    (!item.IsChecked &&
      (isSoldOut(item) ||
        (isByProduct.value && (selectNum.value === cap.value || checked.value.length === kinds.value))))

  function countChangeFun(item: SlaveItem, direction: 1 | -1): void {
    const count = (item.GiftCount ?? 0) + direction
    if (direction === 1 && count > Number(item.LeftGoodsCount)) return Toast('不能超出库存数量')
    if (!count && isByProduct.value) items.value = items.value.filter(other => other !== item)
    else item.GiftCount = Math.max(1, count)
  }
  /** Returns why an item cannot have that count, or an empty text. */
  function whyNot(count: number, item: SlaveItem): string {
    const room = cap.value - selectNum.value + (item.IsChecked ? piecesOf(item) : 0)
    if (!count) return '赠品数量不可为0，请修改'
    if (count > Number(item.LeftGoodsCount)) return '超出库存数量，请修改'
    if (count > room) return `可设置赠品数量（${room}个），请修改`
    return checked.value.length > kinds.value ? `最多可选${kinds.value}种，请修改` : ''
  }
  /** Sets a typed count and returns true, or returns false and shows why the count is not possible. */
  function verifyValue(item: SlaveItem, text: string): boolean {
    const count = parseInt(text) || 0
    const refusal = whyNot(count, item)
    if (refusal) Toast(refusal)
    else item.GiftCount = count
    return !refusal
  }

  return {
    detail,
    applyDetail,
    type,
    info,
    isByProduct,
    countsPieces,
    cap,
    isMet,
    tiers,
    curGroupIndex,
    isReached,
    items,
    goodsRows,
    productRows,
    checked,
    selectNum,
    isCanNext,
    isSoldOut,
    isLocked,
    countChangeFun,
    verifyValue,
    slaveID: (slave: SlaveGoods) => {
      const key = keys[type.value]?.[1]
      return key ? Number(slave[key]) || undefined : undefined
    },
    isChoice: computed(() => Boolean(keys[type.value]))
  }
}
export type SlaveChoice = ReturnType<typeof useSlaveChoice>
