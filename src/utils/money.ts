import { plainNumber } from './plain-number'

/** Money travels as text. Each kind of place shows it in its own way; they must not be mixed. */

/** Amounts are reckoned in whole cents, and written as yuan again; what is owed never falls below nothing. */
export const cents = (amount: string | number | null | undefined) =>
  Math.round((parseFloat(plainNumber(String(amount))) || 0) * 100)
export const yuan = (amount: number) => (Math.max(0, amount) / 100).toFixed(2)

/** Amounts of accounts and income: always two decimals. */
export function initPriceFun(amount: number | string | null | undefined): string {
  const value = Number(amount)
  return Number.isFinite(value) ? value.toFixed(2) : '0.00'
}

/** An amount of a record that may not have come: what is unknown is not zero. */
export const amountOf = <Row extends object>(record: Row | undefined, field: keyof Row) =>
  record ? initPriceFun(record[field] as string) : '--'

/** Prices in goods lists: the text as the service sent it, with what stands before its first point in large. */
export function splitPriceText(price: string | number | null | undefined): { large: string; small: string } {
  const [before = '', after] = String(price ?? '').split('.')
  return after === undefined ? { large: before, small: '' } : { large: `${before}.`, small: after }
}

/** Prices everywhere else: rounded to two decimals. "before" gives the integer part, anything else the decimals. */
export function splitAmount(value: number | string, part: string, thousands = false): string {
  let text = String(value).replace(/[^\d.-]/g, '')
  if (text.split('.').length > 2) text = text.replace(/\.(?=[^.]*$)/, '')
  const amount = parseFloat(text) || 0
  const [whole = '0', decimals = '00'] = Math.abs(amount).toFixed(2).split('.')
  if (part !== 'before') return decimals
  return (amount < 0 ? '-' : '') + (thousands ? whole.replace(/\B(?=(\d{3})+$)/g, ',') : whole)
}
