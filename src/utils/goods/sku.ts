import type { AttrGoodsEntry, AttrQuery, ProductSkcInfo, SelectableAttribute, SkcThumb } from '../../api/goods/goods'

/** An attribute in a popup. `SelectAttr` is the chosen value, or empty. */
export interface SkuRow extends SelectableAttribute {
  SelectAttr: string
  /** pictures of its values, if it has any */
  thumbList?: SkcThumb[]
}

/** Returns the key of a value: dots are replaced by "_". */
const keyOf = (value: string) => value.replaceAll('.', '_')

function initObj<T>(map: Record<string, T> | undefined): Record<string, T> {
  return Object.fromEntries(Object.entries(map ?? {}).map(([key, value]) => [keyOf(key), value]))
}

/** Returns the rows for the service's attributes, with the values of `choice` selected. */
export function initattrKeyFun(attributes: SelectableAttribute[] | null | undefined, choice: string[]): SkuRow[] {
  return (attributes ?? []).map((attribute, index) => {
    const Value = initObj(attribute.Value)
    const chosen = choice[index] ?? ''
    return {
      ...attribute,
      Value,
      IsClick: initObj(attribute.IsClick),
      SelectAttr: Object.values(Value).includes(chosen) ? chosen : ''
    }
  })
}

/** Like `initattrKeyFun`, but after a tap: a value that cannot be combined with the others is deselected. */
export function markClickable(attributes: SelectableAttribute[], choice: string[]): SkuRow[] {
  return initattrKeyFun(attributes, choice).map(row => ({
    ...row,
    SelectAttr: row.IsClick[keyOf(row.SelectAttr)] === 1 ? row.SelectAttr : ''
  }))
}

/**
 * Returns the choice for a request, with an entry for every attribute, chosen or not. A single attribute that is not chosen
 * has no entry. With `placesSingle` false, the position of a single attribute is left out.
 */
export function slotQuery(
  rows: SkuRow[],
  placesSingle = true
): Pick<AttrQuery, 'ModelAttributeID' | 'ModelAttributeValue'> {
  const shown = rows.length === 1 ? rows.filter(({ SelectAttr }) => SelectAttr) : rows
  return {
    ModelAttributeID:
      rows.length === 1 && !placesSingle ? [] : shown.map(({ SelectAttr }, index) => (SelectAttr ? index : '')),
    ModelAttributeValue: shown.map(({ SelectAttr }) => SelectAttr)
  }
}

/** Returns the choice for a request, with the chosen values only. The first one counts as the current one. */
export function chosenQuery(choice: string[]): Omit<AttrQuery, 'ProductID'> {
  const chosen = choice.flatMap((value, index) => (value ? [{ index, value }] : []))
  return {
    CurrentModelAttributeID: chosen[0]?.index,
    CurrentModelAttributeValue: chosen[0]?.value,
    ModelAttributeID: chosen.map(({ index }) => index),
    ModelAttributeValue: chosen.map(({ value }) => value)
  }
}

export const isAllSelected = (rows: SkuRow[]) => rows.every(({ SelectAttr }) => SelectAttr)

/** Returns the item with the chosen values, if a value of each attribute is chosen. */
export function findChosen<Entry extends Pick<AttrGoodsEntry, 'GoodsAttrList'>>(
  rows: SkuRow[],
  goods: Entry[]
): Entry | undefined {
  if (!isAllSelected(rows)) return undefined
  return goods.find(
    ({ GoodsAttrList }) =>
      (GoodsAttrList ?? []).filter(({ Title, Value }) =>
        rows.some(row => row.Title === Title && row.SelectAttr === Value)
      ).length === rows.length
  )
}

/** Returns true if the rows show these values. */
export const fitsChoice = (rows: SkuRow[], values: string[]) =>
  rows.every(({ SelectAttr }, index) => SelectAttr && SelectAttr === values[index])

/** Adds the pictures to the attribute that has some, in the order of its values. */
export function withThumbs(rows: SkuRow[], { SkcAttr, SkcGoodsList = [] }: Partial<ProductSkcInfo> = {}): SkuRow[] {
  return rows.map(row => {
    if (!SkcAttr?.Title || row.Title !== SkcAttr.Title) return row
    return {
      ...row,
      thumbList: Object.keys(row.Value).flatMap(key =>
        SkcGoodsList.filter(({ SkcValue }) => keyOf(SkcValue) === key).map(thumb => ({ ...thumb, SkcValue: key }))
      )
    }
  })
}
