import { computed, ref, shallowRef, type Ref, type ShallowRef } from 'vue'
import type { Reply } from '../../api/action'
import {
  getAttrClickList,
  getAttrGoodsList,
  type AttrGoodsEntry,
  type AttrListReply,
  type AttrQuery,
  type GoodsBase,
  type ProductSkcInfo,
  type SelectableAttribute
} from '../../api/goods/goods'
import {
  findChosen,
  fitsChoice,
  initattrKeyFun,
  isAllSelected,
  markClickable,
  slotQuery,
  type SkuRow
} from '../../utils/goods/sku'
import { newestOnly } from '../newest-only'
import { useRequiredChoice } from './use-required-choice'

/** The item with which the choice begins. */
type SkuGoods = Pick<GoodsBase, 'GoodsID' | 'ProductID' | 'GoodsAttributeList'> & Partial<AttrGoodsEntry>

/** The actions that load the items and the possible combinations. */
export interface SkuSource {
  list: (query: AttrQuery) => Promise<Reply<AttrListReply>>
  clicks: (
    query: AttrQuery & { SelectedBusinessID: number; SelectedSystemID: number }
  ) => Promise<Reply<{ AttrClickList: SelectableAttribute[] }>>
  /** false: requests leave out the position of a single attribute */
  placesSingle?: boolean
}

/**
 * The choice of an item of a product by its attributes, such as size and form.
 *
 * - `getGoodsAttributeList` starts with an item. `renew` updates prices, stock and selectable values, but not the choice.
 * - After each tap, the service says which values can still be combined.
 * - When all attributes are chosen, `GoodsDetail` contains the item, and `onChosen` is called.
 * - `refuse` may reject the item: it tells the user why and returns true. Then the previous item is selected again.
 */
export function useSku<Entry extends AttrGoodsEntry = AttrGoodsEntry>(
  onChosen: (goods: Entry) => void,
  actions: SkuSource = { list: getAttrGoodsList, clicks: getAttrClickList },
  refuse: (goods: Entry) => boolean = () => false
) {
  const GoodsDetail = shallowRef({}) as ShallowRef<Partial<SkuGoods & Entry>>
  const AttributeList = ref([]) as Ref<SkuRow[]>
  /** pictures for the values of one attribute; `withThumbs` adds them to the rows */
  const thumbs = shallowRef<ProductSkcInfo>({ SkcGoodsList: [] })
  /** all items of the product; undefined until they are loaded */
  const AttrGoodsList = shallowRef<Entry[]>()
  /** The picked values, including those that cannot be combined. Each tap creates a new array. */
  let choice: string[] = []
  /** the values of the item in `GoodsDetail` */
  const ownValues = shallowRef<string[]>([])
  /** the rows for that item */
  let ownRows: SkuRow[] = []
  let attrParams: Pick<AttrListReply, 'SelectedBusinessID' | 'SelectedSystemID'>
  /** The rows show the item in `GoodsDetail`, so it can be ordered. If it has attributes, the item list must be loaded too. */
  const isChosen = computed(
    () => Boolean(AttrGoodsList.value || !ownValues.value.length) && fitsChoice(AttributeList.value, ownValues.value)
  )
  const { ask, requireChoice } = useRequiredChoice(AttributeList, isChosen)

  function showOwn(rows: SkuRow[]): void {
    ownRows = rows
    AttributeList.value = rows.map(row => ({ ...row }))
  }

  /** Resets the choice to the item in `GoodsDetail`. */
  function takeBack(): void {
    choice = [...ownValues.value]
    showOwn(ownRows)
  }

  /** Shows an item of the list in `GoodsDetail`. */
  function use({ GoodsAttrList: _pairs, ...fields }: Entry): void {
    GoodsDetail.value = {
      ...GoodsDetail.value,
      OpenSaleTime: undefined,
      ...fields,
      GoodsAttributeList: ownValues.value.map(AttributeValue => ({ AttributeValue }))
    } as Partial<SkuGoods & Entry>
  }

  const readList = newestOnly(
    async ({ GoodsID, ProductID }: SkuGoods) => {
      const values = ownValues.value
      const reply = await actions.list({
        ProductID,
        CurrentModelAttributeID: 0,
        CurrentModelAttributeValue: values[0],
        ModelAttributeID: values.map((_, index) => index),
        ModelAttributeValue: values
      })
      return { GoodsID, values, reply }
    },
    ({ GoodsID, values, reply: { Status, Data } }) => {
      if (Status !== 'Success') return
      AttrGoodsList.value = (Data.AttrGoodsList ?? []) as Entry[]
      attrParams = { SelectedBusinessID: Data.SelectedBusinessID, SelectedSystemID: Data.SelectedSystemID }
      const own = AttrGoodsList.value.find(entry => entry.GoodsID === GoodsDetail.value.GoodsID)
      thumbs.value = {
        SkcAttr: { Title: Data.AttrGoodsProductDetail?.SkcDetail?.Title ?? '', Brief: '' },
        SkcGoodsList: own?.SkcGoodsList ?? []
      }
      // The item of the request already has its price.
      if (own?.GoodsID === GoodsID)
        GoodsDetail.value = {
          ...GoodsDetail.value,
          StockCount: own.StockCount,
          OpenSaleTime: own.OpenSaleTime || GoodsDetail.value.OpenSaleTime
        }
      else if (own) use(own)
      // Keep the rows if the user has continued choosing.
      if (values === ownValues.value && isChosen.value) showOwn(initattrKeyFun(Data.AttributeList, values))
    }
  )

  function getGoodsAttributeList(goods: SkuGoods): Promise<void> {
    showOwn([])
    AttrGoodsList.value = undefined
    GoodsDetail.value = { ...goods } as Partial<SkuGoods & Entry>
    choice = goods.GoodsAttributeList.map(({ AttributeValue }) => AttributeValue)
    ownValues.value = [...choice]
    return ask(() => readList(goods))
  }

  function renew(goods: SkuGoods): Promise<void> {
    if (goods.GoodsID === GoodsDetail.value.GoodsID) GoodsDetail.value = { ...GoodsDetail.value, ...goods }
    return readList(goods)
  }

  const readClicks = newestOnly(
    async (tapped: string[], query: Parameters<SkuSource['clicks']>[0]) => ({
      tapped,
      reply: await actions.clicks(query)
    }),
    ({ tapped, reply: { Status, Data } }) => {
      if (tapped !== choice || Status !== 'Success') return
      const found = findChosen(AttributeList.value, AttrGoodsList.value ?? [])
      if (!found) {
        AttributeList.value = markClickable(Data.AttrClickList, choice)
        return
      }
      if (refuse(found)) return takeBack()
      ownValues.value = AttributeList.value.map(({ SelectAttr }) => SelectAttr)
      use(found)
      onChosen(found)
      showOwn(markClickable(Data.AttrClickList, choice))
    }
  )

  async function checkAttrbute(index: number, key: string): Promise<void> {
    const row = AttributeList.value[index]!
    const value = row.Value[key]!
    if (!row.IsClick[key] && isAllSelected(AttributeList.value)) return
    const isSet = choice[index] !== value
    const tapped = (choice = [...choice])
    choice[index] = row.SelectAttr = isSet ? value : ''
    const query = {
      ...attrParams,
      ProductID: GoodsDetail.value.ProductID!,
      CurrentModelAttributeID: isSet ? index : ('' as const),
      CurrentModelAttributeValue: isSet ? value : '',
      ...slotQuery(AttributeList.value, actions.placesSingle)
    }
    await ask(() => readClicks(tapped, query))
  }

  return {
    GoodsDetail,
    AttributeList,
    thumbs,
    getGoodsAttributeList,
    renew,
    takeBack,
    checkAttrbute,
    /** returns the entry of the chosen item in the list */
    chosenEntry: () => findChosen(AttributeList.value, AttrGoodsList.value ?? []),
    isChosen,
    requireChoice
  }
}
