import { computed, ref, shallowRef } from 'vue'
import {
  checkCartGoods,
  decreaseCartGoods,
  deleteCartGoods,
  favoriteCartGoods,
  getCart,
  getCartGoodsCount,
  groupKinds,
  increaseCartGoods,
  setCartGoodsCount,
  uncheckCartGoods,
  type CartContents,
  type CartGroup,
  type CartLine,
  type CartPackage,
  type CartPair,
  type FreeGiftGoods,
  type GroupKind
} from '../../api/orders/cart'
import { useDeliveryRegion } from '../../composables/goods/use-delivery-region'
import { useTurns } from '../../composables/use-turns'
import { usePresence } from '../../platform/page-life'
import { setStorage } from '../../platform/storage'
import { getIsSatisfyMassTips, publicMassTipsFun } from '../../utils/goods/mass-tips'
import { Loading, Toast, tell } from '../../utils/dialog-helpers'
import { newestOnly } from '../../composables/newest-only'

type GiftedPackage = CartPackage & { giftList?: FreeGiftGoods[] }
type CartList = CartContents & { packageList: GiftedPackage[] }
export type CartEntry = CartLine | CartPackage

const isPackage = (entry: CartEntry): entry is CartPackage => 'PackageCount' in entry
/** Returns the id that `selection` contains for a line or a package. */
const idOf = (entry: CartEntry) => (isPackage(entry) ? entry.PackageID : entry.CartGoodsID)

/** Keeps the old objects of unchanged lines, so that these are not rendered again. */
function keepUnchanged(lines: CartLine[], before: CartLine[]): CartLine[] {
  const oldLines = new Map(before.map(line => [line.CartGoodsID, line]))
  return lines.map(line => {
    const oldLine = oldLines.get(line.CartGoodsID)
    return oldLine && JSON.stringify(oldLine) === JSON.stringify(line) ? oldLine : line
  })
}

/** Adds a list with the gifts of all lines of a package. */
function withGifts(entry: CartPackage): GiftedPackage {
  const giftList = entry.GoodsList.flatMap(({ FreeGiftGoodsList }) => FreeGiftGoodsList ?? [])
  return giftList.length ? { ...entry, giftList } : entry
}

/** Adds empty lists for those that are missing in the reply. */
function complete(Data: Partial<CartContents>, before: CartLine[]): CartList {
  const groups = Object.fromEntries(groupKinds.map(kind => [kind, Data[kind] ?? []])) as Record<GroupKind, CartGroup[]>
  const wholeLines = (lines?: CartLine[]) => (lines ?? []).filter(({ GoodsDetail }) => GoodsDetail)
  return {
    ...Data,
    ...groups,
    notPromotionList: keepUnchanged(wholeLines(Data.notPromotionList), before),
    packageList: (Data.packageList ?? []).map(withGifts),
    invalidList: wholeLines(Data.invalidList)
  }
}

/** Returns the lines outside packages, each once. `extraGiftList` only refers to lines of the other lists. */
function linesOf(list: CartList): CartLine[] {
  const groups = groupKinds.filter(kind => kind !== 'extraGiftList').flatMap(kind => list[kind])
  const lines = [...groups.flatMap(({ GoodsList }) => GoodsList), ...list.notPromotionList, ...list.invalidList]
  return [...new Map(lines.map(line => [line.CartGoodsID, line])).values()]
}

/** The member's cart. Changes are sent one after the other, and after the last one the cart is loaded again. */
export function useCart() {
  /** undefined if the cart is empty */
  const list = shallowRef<CartList>()
  const isEdit = ref(false)
  /** Ids of the selected lines and packages. A tap changes them before the service has confirmed it. */
  const selection = shallowRef<number[]>([])

  const lines = computed(() => (list.value ? linesOf(list.value) : []))
  const entries = computed<CartEntry[]>(() => [...(list.value?.packageList ?? []), ...lines.value])
  const isNoHaveGoods = computed(() => !list.value || (!entries.value.length && !list.value.extraGiftList.length))
  const isTicked = (entry: CartEntry) => selection.value.includes(idOf(entry))
  const canTick = ({ CanCheck }: CartEntry) => isEdit.value || CanCheck === 1
  const checkBoth = computed(
    () => !isNoHaveGoods.value && entries.value.every(entry => isTicked(entry) || !canTick(entry))
  )

  const region = useDeliveryRegion(() => getShopCartList())

  const load = newestOnly(
    async () => {
      await region.getDefaultShowAdress()
      const { ProvinceID, CityID, CountyID } = region.currentAddressInfo.value
      return getCart({ ProvinceID, CityID, CountyID })
    },
    ({ Data }) => {
      list.value = Array.isArray(Data) || !Data ? undefined : complete(Data, list.value?.notPromotionList ?? [])
      // The reply may lack a selection that is still being sent.
      if (!isUnderWay()) resetSelection()
    }
  )
  function resetSelection(): void {
    selection.value = entries.value.filter(({ IsChecked }) => IsChecked === 1).map(idOf)
  }

  async function getShopCartList(showsTip = false): Promise<void> {
    await load()
    void getCartNumber()
    if (showsTip) void tellTip()
  }
  const isHere = usePresence()
  /** Shows the service's tip about bulk prices, unless the user has left the cart. */
  const tellTip = newestOnly(
    () => getIsSatisfyMassTips('', 'cart'),
    tip => {
      if (tip && isHere()) void publicMassTipsFun(tip)
    }
  )

  const getCartNumber = newestOnly(getCartGoodsCount, ({ Data }) => setStorage('GoodsSkuCount', Data.GoodsCount))

  const { change, mayGoOn, isUnderWay } = useTurns(getShopCartList, resetSelection)
  const withTip = () => getShopCartList(true)

  /** Selects exactly these ids. Of the selections made during a request, only the last one is sent. */
  function checkGoods(chosen: number[]): Promise<void> {
    selection.value = chosen
    return change(async () => {
      if (selection.value !== chosen) return
      const packageIDs = list.value?.packageList.map(({ PackageID }) => PackageID) ?? []
      const PackageIDList = packageIDs.filter(id => chosen.includes(id))
      const dropped = [...packageIDs, ...lines.value.map(({ CartGoodsID }) => CartGoodsID)].filter(
        id => !chosen.includes(id)
      )
      if (dropped.length) await uncheckCartGoods({ PackageIDList, SectionIDList: [], CartGoodsIDList: dropped })
      if (chosen.length)
        await checkCartGoods({
          PackageIDList,
          SectionIDList: [],
          CartGoodsIDList: chosen.filter(id => !PackageIDList.includes(id))
        })
    })
  }

  function bigRadioClickFun(entry: CartEntry): void {
    if (!canTick(entry)) return
    const id = idOf(entry)
    void checkGoods(isTicked(entry) ? selection.value.filter(other => other !== id) : [...selection.value, id])
  }

  function checkBothCartGoods(): void {
    if (isNoHaveGoods.value) return
    void checkGoods(checkBoth.value ? [] : [...lines.value, ...list.value!.packageList].map(idOf))
  }

  const requestIDs = (entry: CartEntry) => ({
    PackageID: isPackage(entry) ? entry.PackageID : ('' as const),
    SectionID: '' as const,
    CartGoodsID: entry.CartGoodsID ?? 0
  })

  function step(entry: CartEntry, direction: 1 | -1): void {
    if (entry.CanDelivery !== 1) return Toast('该区域无库存')
    void change(() => (direction === 1 ? increaseCartGoods : decreaseCartGoods)(requestIDs(entry)), withTip)
  }

  /** Sets a typed count, but at least the item's minimum. */
  async function setCount(entry: CartEntry, text: string): Promise<void> {
    const least = isPackage(entry) ? 0 : entry.GoodsDetail.MinimumCount || 0
    const Count = Math.max(least, parseInt(text))
    if (Count !== parseInt(text)) Toast(least ? `此商品最小购买数量为${least}` : '此商品最小购买数量已经减少为0')
    await change(() => setCartGoodsCount({ ...requestIDs(entry), Count }), withTip)
  }

  const pairs = computed<CartPair[]>(() =>
    entries.value
      .filter(isTicked)
      .map(entry =>
        isPackage(entry)
          ? { CartGoodsID: 0, PackageID: entry.PackageID }
          : { CartGoodsID: entry.CartGoodsID, PackageID: 0 }
      )
  )

  function remove(send: typeof favoriteCartGoods, CartGoodsList: CartPair[], message?: string): Promise<void> {
    return change(async () => {
      await send({ CartGoodsList, SectionIDList: [] })
      if (message) Toast(message)
      isEdit.value = false
    })
  }
  const setFavorite = (CartGoodsList: CartPair[]) => remove(favoriteCartGoods, CartGoodsList, '关注成功')
  const delCartGoods = (CartGoodsList: CartPair[]) => remove(deleteCartGoods, CartGoodsList)

  /** Returns the cart lines for the checkout, or undefined after a failure or a message about what is missing. */
  async function toSettle(highlight: () => void): Promise<number[] | undefined> {
    if (!(await mayGoOn())) return undefined
    const needsGift = () => list.value?.fullGiftNeedSelectGift === 1
    // The gift may have been chosen since the cart was loaded.
    if (needsGift()) await Loading(load())
    if (needsGift()) {
      if (await tell('已满足满赠促销条件，请选择赠品后再去结算')) highlight()
      return undefined
    }
    const ids =
      checkBoth.value && lines.value.length
        ? lines.value.map(({ CartGoodsID }) => CartGoodsID)
        : entries.value
            .filter(isTicked)
            .flatMap(entry =>
              isPackage(entry) ? entry.GoodsList.map(({ CartGoodsID }) => CartGoodsID) : entry.CartGoodsID
            )
    if (ids.length && list.value?.totalGoods) return ids
    Toast('请选择要结算的商品')
    return undefined
  }

  return {
    list,
    isEdit,
    isNoHaveGoods,
    isTicked,
    canTick,
    checkBoth,
    region,
    pairs,
    getShopCartList: () => getShopCartList(),
    bigRadioClickFun,
    checkBothCartGoods,
    step,
    setCount,
    setFavorite,
    delCartGoods,
    toSettle
  }
}
export type Cart = ReturnType<typeof useCart>
