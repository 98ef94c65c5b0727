import { isFigure, isSentBack } from './numbers'

/** Names of fields that are lists. `PackingList` is a text. */
const list = /^(?!PackingList$).*List$|^(AttributeValues|ForecastRange)$/

const isBlank = (value: unknown): boolean =>
  value === null || value === undefined || (typeof value === 'object' && Object.values(value).every(isBlank))

/**
 * Removes the nulls that the service sends for missing values. A missing list becomes an empty list. A missing number
 * stays null, which counts as 0. Any other missing field is deleted, so that its default applies. Lists lose records
 * without any value. Lists of plain values keep their nulls, because their positions may match those of another list.
 */
export function withoutBlanks<Value>(value: Value): Value {
  if (typeof value !== 'object' || !value) return value
  const isMany = Array.isArray(value)
  const fields = value as Record<string, unknown>
  for (const key in fields) {
    const field = fields[key]
    if (field === null && list.test(key)) fields[key] = []
    else if (field === null && !isMany && !isFigure(key)) delete fields[key]
    else if (typeof field === 'object' && !isSentBack(key)) fields[key] = withoutBlanks(field)
  }
  if (!isMany || value.some(entry => typeof entry !== 'object')) return value
  return value.filter(entry => Array.isArray(entry) || !isBlank(entry)) as Value
}
