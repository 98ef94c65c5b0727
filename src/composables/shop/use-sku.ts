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
import { newestOnly } from '../reading'
import { useRequiredChoice } from './use-required-choice'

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
 * The choice of a goods by its attributes, on the list of the product's goods. `getGoodsAttributeList` begins it with a
 * goods. `renew` takes what the service says of one later: prices, stock and what can be chosen are then new, and what has
 * been chosen stays. Each tap asks the service which values still go together. `onChosen` runs when a full choice has led
 * to a goods; `GoodsDetail` then has its price, picture, values and limits. `refuse` tells him when he cannot have it, and
 * is then true: the last one and its values stand there again.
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
  /** every goods of the product; undefined until the service has named them */
  const AttrGoodsList = shallowRef<Entry[]>()
  /** What the person has picked, anew with each tap; a value that does not go with the others stays picked. */
  let choice: string[] = []
  /** the values of the goods in GoodsDetail */
  const ownValues = shallowRef<string[]>([])
  /** the rows as they were with that goods */
  let ownRows: SkuRow[] = []
  let attrParams: Pick<AttrListReply, 'SelectedBusinessID' | 'SelectedSystemID'>
  /** GoodsDetail is the goods that the rows show: it may be bought. Where there may be others, they are known first. */
  const isChosen = computed(
    () => Boolean(AttrGoodsList.value || !ownValues.value.length) && fitsChoice(AttributeList.value, ownValues.value)
  )
  const { ask, requireChoice } = useRequiredChoice(AttributeList, isChosen)

  function showOwn(rows: SkuRow[]): void {
    ownRows = rows
    AttributeList.value = rows.map(row => ({ ...row }))
  }

  /** Gives up what has been picked since the goods in GoodsDetail. */
  function takeBack(): void {
    choice = [...ownValues.value]
    showOwn(ownRows)
  }

  /** Lays a goods of the list over the one that stood there. */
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
        ModelAttributeID: values.map((_, place) => place),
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
      // The one that it was asked for has its price from the service already.
      if (own?.GoodsID === GoodsID)
        GoodsDetail.value = {
          ...GoodsDetail.value,
          StockCount: own.StockCount,
          OpenSaleTime: own.OpenSaleTime || GoodsDetail.value.OpenSaleTime
        }
      else if (own) use(own)
      // Whoever has gone on choosing has newer rows.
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

  async function checkAttrbute(place: number, key: string): Promise<void> {
    const row = AttributeList.value[place]!
    const value = row.Value[key]!
    if (!row.IsClick[key] && isAllSelected(AttributeList.value)) return
    const isSet = choice[place] !== value
    const tapped = (choice = [...choice])
    choice[place] = row.SelectAttr = isSet ? value : ''
    const query = {
      ...attrParams,
      ProductID: GoodsDetail.value.ProductID!,
      CurrentModelAttributeID: isSet ? place : ('' as const),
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
    /** the goods that the rows mean, as the list has it */
    chosenEntry: () => findChosen(AttributeList.value, AttrGoodsList.value ?? []),
    isChosen,
    requireChoice
  }
}
