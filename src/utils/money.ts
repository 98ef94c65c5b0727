/** Money travels as text. Each kind of place shows it in its own way; they must not be mixed. */

/** Amounts of accounts and income: always two decimals. */
export function initPriceFun(amount: number | string | null | undefined): string {
  const value = Number(amount)
  return Number.isFinite(value) ? value.toFixed(2) : '0.00'
}
