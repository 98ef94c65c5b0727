import type { AttrGoodsEntry, AttrQuery, ProductSkcInfo, SelectableAttribute, SkcThumb } from '../../api/goods/goods'

/** An attribute as a popup shows it: `SelectAttr` is the chosen value, or empty while the attribute is open. */
export interface SkuRow extends SelectableAttribute {
  SelectAttr: string
  /** the pictures that stand for its values, when it is chosen by sight */
  thumbList?: SkcThumb[]
}

/** Keys have "_" where the values have points. */
const keyOf = (value: string) => value.replaceAll('.', '_')

function initObj<T>(map: Record<string, T> | undefined): Record<string, T> {
  return Object.fromEntries(Object.entries(map ?? {}).map(([key, value]) => [keyOf(key), value]))
}

/** Rows for the attributes that the service sent, marked with the values of `choice`. */
export function initattrKeyFun(attributes: SelectableAttribute[] | null | undefined, choice: string[]): SkuRow[] {
  return (attributes ?? []).map((attribute, place) => {
    const Value = initObj(attribute.Value)
    const chosen = choice[place] ?? ''
    return {
      ...attribute,
      Value,
      IsClick: initObj(attribute.IsClick),
      SelectAttr: Object.values(Value).includes(chosen) ? chosen : ''
    }
  })
}

/** The same after a tap: a value that no longer goes with the others counts as open. */
export function markClickable(attributes: SelectableAttribute[], choice: string[]): SkuRow[] {
  return initattrKeyFun(attributes, choice).map(row => ({
    ...row,
    SelectAttr: row.IsClick[keyOf(row.SelectAttr)] === 1 ? row.SelectAttr : ''
  }))
}

/**
 * The choice with a slot for every attribute. Only a single attribute leaves none when it is open; some screens never
 * say its position.
 */
export function slotQuery(
  rows: SkuRow[],
  placesSingle = true
): Pick<AttrQuery, 'ModelAttributeID' | 'ModelAttributeValue'> {
  const shown = rows.length === 1 ? rows.filter(({ SelectAttr }) => SelectAttr) : rows
  return {
    ModelAttributeID:
      rows.length === 1 && !placesSingle ? [] : shown.map(({ SelectAttr }, place) => (SelectAttr ? place : '')),
    ModelAttributeValue: shown.map(({ SelectAttr }) => SelectAttr)
  }
}

/** The choice with nothing but what is chosen; the first of it stands as the current one. */
export function chosenQuery(choice: string[]): Omit<AttrQuery, 'ProductID'> {
  const chosen = choice.flatMap((value, place) => (value ? [{ place, value }] : []))
  return {
    CurrentModelAttributeID: chosen[0]?.place,
    CurrentModelAttributeValue: chosen[0]?.value,
    ModelAttributeID: chosen.map(({ place }) => place),
    ModelAttributeValue: chosen.map(({ value }) => value)
  }
}

export const isAllSelected = (rows: SkuRow[]) => rows.every(({ SelectAttr }) => SelectAttr)

/** The goods that a full choice means. */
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

/** Whether goods with these values are what the rows show. A goods without attributes always is. */
export const fitsChoice = (rows: SkuRow[], values: string[]) =>
  rows.every(({ SelectAttr }, place) => SelectAttr && SelectAttr === values[place])

/** Gives the attribute that is chosen by sight its pictures, in the order of its values and named by their keys. */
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
