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
} from '../../utils/shop/sku'

/** A goods with which the choice begins. */
type SkuGoods = Pick<GoodsBase, 'GoodsID' | 'ProductID' | 'GoodsAttributeList'> & Partial<AttrGoodsEntry>

/** Where the goods and what goes together come from. */
export interface SkuSource {
  list: (query: AttrQuery) => Promise<Reply<AttrListReply>>
  clicks: (
    query: AttrQuery & { SelectedBusinessID: number; SelectedSystemID: number }
  ) => Promise<Reply<{ AttrClickList: SelectableAttribute[] }>>
  /** false: a single attribute is asked for by its value alone */
  placesSingle?: boolean
}

/**
 * The choice of a goods by its attributes, on the list of the product's goods, which is loaded at the start. Each tap
 * asks the service which values still go together; only the newest reply counts. `onChosen` runs when a full choice
 * has led to a goods; `GoodsDetail` then has its price, picture, values and limits. `refuse` tells him when
 * he cannot have it, and is then true: the last one and its values stand there again.
 */
export function useSku<Entry extends AttrGoodsEntry = AttrGoodsEntry>(
  onChosen: (goods: Entry) => void,
  actions: SkuSource = { list: getAttrGoodsList, clicks: getAttrClickList },
  refuse: (goods: Entry) => boolean = () => false
) {
  const GoodsDetail = shallowRef({}) as ShallowRef<Partial<SkuGoods & Entry>>
  const AttributeList = ref([]) as Ref<SkuRow[]>
  /** the pictures of the attribute that is chosen by sight; `withThumbs` lays them over the rows */
  const thumbs = shallowRef<ProductSkcInfo>({ SkcGoodsList: [] })
  /** every goods of the product */
  let AttrGoodsList: Entry[] = []
  /** what the person has picked; a value that does not go with the others stays picked */
  let choice: string[] = []
  /** the values of the goods in GoodsDetail */
  const ownValues = ref<string[]>([])
  /** the rows as they were with that goods */
  let ownRows: SkuRow[] = []
  let attrParams: Pick<AttrListReply, 'SelectedBusinessID' | 'SelectedSystemID'>
  let newest = 0

  async function getGoodsAttributeList(goods: SkuGoods): Promise<void> {
    const run = ++newest
    AttributeList.value = []
    AttrGoodsList = []
    GoodsDetail.value = { ...goods } as Partial<SkuGoods & Entry>
    choice = goods.GoodsAttributeList.map(({ AttributeValue }) => AttributeValue)
    ownValues.value = [...choice]
    const { Status, Data } = await actions.list({
      ProductID: goods.ProductID,
      CurrentModelAttributeID: 0,
      CurrentModelAttributeValue: choice[0],
      ModelAttributeID: choice.map((_, place) => place),
      ModelAttributeValue: choice
    })
    if (run !== newest || Status !== 'Success') return
    showOwn(initattrKeyFun(Data.AttributeList, choice))
    AttrGoodsList = (Data.AttrGoodsList ?? []) as Entry[]
    attrParams = { SelectedBusinessID: Data.SelectedBusinessID, SelectedSystemID: Data.SelectedSystemID }
    const own = AttrGoodsList.find(({ GoodsID }) => GoodsID === goods.GoodsID)
    thumbs.value = {
      SkcAttr: { Title: Data.AttrGoodsProductDetail?.SkcDetail?.Title ?? '', Brief: '' },
      SkcGoodsList: own?.SkcGoodsList ?? []
    }
    if (own)
      GoodsDetail.value = {
        ...GoodsDetail.value,
        StockCount: own.StockCount,
        OpenSaleTime: own.OpenSaleTime || GoodsDetail.value.OpenSaleTime
      }
  }

  function showOwn(rows: SkuRow[]): void {
    ownRows = rows
    AttributeList.value = rows.map(row => ({ ...row }))
  }

  async function checkAttrbute(place: number, key: string): Promise<void> {
    const row = AttributeList.value[place]!
    const value = row.Value[key]!
    if (!row.IsClick[key] && isAllSelected(AttributeList.value)) return
    const isSet = choice[place] !== value
    choice[place] = row.SelectAttr = isSet ? value : ''

    const run = ++newest
    const { Status, Data } = await actions.clicks({
      ...attrParams,
      ProductID: GoodsDetail.value.ProductID!,
      CurrentModelAttributeID: isSet ? place : '',
      CurrentModelAttributeValue: isSet ? value : '',
      ...slotQuery(AttributeList.value, actions.placesSingle)
    })
    if (run !== newest || Status !== 'Success') return
    const found = findChosen(AttributeList.value, AttrGoodsList)
    if (!found) {
      AttributeList.value = markClickable(Data.AttrClickList, choice)
      return
    }
    if (refuse(found)) {
      choice = [...ownValues.value]
      showOwn(ownRows)
      return
    }
    const { GoodsAttrList: _pairs, ...fields } = found
    ownValues.value = AttributeList.value.map(({ SelectAttr }) => SelectAttr)
    GoodsDetail.value = {
      ...GoodsDetail.value,
      OpenSaleTime: undefined,
      ...fields,
      GoodsAttributeList: ownValues.value.map(AttributeValue => ({ AttributeValue }))
    } as Partial<SkuGoods & Entry>
    onChosen(found)
    showOwn(markClickable(Data.AttrClickList, choice))
  }

  return {
    GoodsDetail,
    AttributeList,
    thumbs,
    getGoodsAttributeList,
    checkAttrbute,
    /** the goods that the rows mean, as the list has it */
    chosenEntry: () => findChosen(AttributeList.value, AttrGoodsList),
    /** GoodsDetail is the goods that the rows show: it may be bought. */
    isChosen: computed(() => fitsChoice(AttributeList.value, ownValues.value))
  }
}
