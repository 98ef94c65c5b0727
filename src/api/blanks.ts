import { isFigure, isSentBack } from './numbers'

/** Lists by their names; the one of what a parcel holds is a text. */
const list = /^(?!PackingList$).*List$|^(AttributeValues|ForecastRange)$/

const isBlank = (value: unknown): boolean =>
  value === null || value === undefined || (typeof value === 'object' && Object.values(value).every(isBlank))

/**
 * The service writes null for what it has nothing of. In what it has sent such a list is empty, a figure stays null,
 * which reckons as 0, and any other field is not there, so that its default holds. A record in which nothing is filled
 * in is no record: the lists lose it, and show the others. A list of plain values keeps its gaps, as others may run
 * beside it.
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
