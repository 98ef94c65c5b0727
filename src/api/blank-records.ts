const isBlank = (value: unknown): boolean =>
  value === null || (typeof value === 'object' && Object.values(value!).every(isBlank))

/**
 * A record in which nothing is filled in is no record: the lists of what the service has sent lose it, and show the
 * others. A list of plain values keeps its gaps, as others may run beside it.
 */
export function withoutBlankRecords<Value>(value: Value): Value {
  if (typeof value !== 'object' || !value) return value
  const fields = value as Record<string, unknown>
  for (const key in fields) if (typeof fields[key] === 'object') fields[key] = withoutBlankRecords(fields[key])
  if (!Array.isArray(value) || value.some(entry => typeof entry !== 'object')) return value
  return value.filter(entry => Array.isArray(entry) || !isBlank(entry)) as Value
}
