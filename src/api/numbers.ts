const flag = /(^|[a-z])(Is|Can|Has)[A-Z]/
/** Identifiers, types, counts, measures, and flags whose names do not match `flag`. */
const integer =
  /(ID|Count|Score|Width|Height|Duration|PlayPosition)(List)?$|^Left(Days|leftHour|Minute|Seconds)$|^(typeid|Membership|ErrCode|DefaultLoginPage|InvoiceApplyNode|ReachStandard|FullGift)$|NeedSelectGift$/
/** Texts that survive the conversion to a number and back: no leading zero, and not long enough to be rounded. */
const whole = /^(0|-?[1-9]\d{0,14})$/

/** Fields that the app sends back to the service, which expects them exactly as it sent them. */
const sentBack =
  /^(ShowCategoryID|GridWeatherSubscribeStatusID|IndividualSubscribeStatusID|ForecastRangeID|IsSubscribe(Extreme|Individual)|MemberPropertyList|EvaluateItemList|FilterList)$/

/** True for fields whose value must stay unchanged. Code that reads them must accept "1" for 1, and null. */
export const isSentBack = (name: string) => sentBack.test(name)

/** True for fields that the app calculates with or compares, where null counts as 0. */
export const isFigure = (name: string) => flag.test(name) || integer.test(name) || /(Amount|Price)$/.test(name)

const isNumber = (name: string, text: string) =>
  (flag.test(name) && /^\d$/.test(text)) || (integer.test(name) && whole.test(text))

/**
 * Converts flags, identifiers, types and counts to numbers, at any depth. The service sends them as numbers or as texts,
 * but the text "0" would count as true, and "12" would not equal 12.
 */
export function readNumbers<Value>(value: Value, name = ''): Value {
  if (isSentBack(name)) return value
  if (typeof value === 'string') return (isNumber(name, value) ? Number(value) : value) as Value
  if (typeof value !== 'object' || !value) return value
  const fields = value as Record<string, unknown>
  // The entries of a list have no field names, and the keys of a flag such as `IsClick` are attribute values: use the name
  // of the parent field.
  const isMany = Array.isArray(value) || flag.test(name)
  for (const key in fields) {
    const field = fields[key]
    if (typeof field === 'object' || (typeof field === 'string' && field.length < 17)) {
      fields[key] = readNumbers(field, isMany ? name : key)
    }
  }
  return value
}
