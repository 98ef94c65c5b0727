import { plainNumber } from './plain-number'

// The service sends amounts as text. Each function below formats them for certain places: do not mix them.

/** Calculate in whole cents, and convert the result with `yuan`, which never returns a negative amount. */
export const cents = (amount: string | number | null | undefined) =>
  Math.round((parseFloat(plainNumber(String(amount))) || 0) * 100)
export const yuan = (amount: number) => (Math.max(0, amount) / 100).toFixed(2)

/** Formats amounts of accounts and income: always two decimals. */
export function initPriceFun(amount: number | string | null | undefined): string {
  const value = Number(amount)
  return Number.isFinite(value) ? value.toFixed(2) : '0.00'
}

/** Formats an amount of a record, or returns "--" if the record has not been loaded. */
export const amountOf = <Row extends object>(record: Row | undefined, field: keyof Row) =>
  record ? initPriceFun(record[field] as string) : '--'

/** Splits prices in product lists: the service's text, with the part up to the first dot in large print. */
export function splitPriceText(price: string | number | null | undefined): { large: string; small: string } {
  const [before = '', after] = String(price ?? '').split('.')
  return after === undefined ? { large: before, small: '' } : { large: `${before}.`, small: after }
}

/** Splits all other prices, rounded to two decimals. "before" returns the integer part, anything else the decimals. */
export function splitAmount(value: number | string, part: string, thousands = false): string {
  let text = String(value).replace(/[^\d.-]/g, '')
  if (text.split('.').length > 2) text = text.replace(/\.(?=[^.]*$)/, '')
  const amount = parseFloat(text) || 0
  const [whole = '0', decimals = '00'] = Math.abs(amount).toFixed(2).split('.')
  if (part !== 'before') return decimals
  return (amount < 0 ? '-' : '') + (thousands ? whole.replace(/\B(?=(\d{3})+$)/g, ',') : whole)
}
