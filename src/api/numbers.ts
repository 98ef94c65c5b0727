const flag = /(^|[a-z])(Is|Can|Has)[A-Z]/
/** Identifiers, types, counts and measures, and the flags that are named in a way of their own. */
const integer =
  /(ID|Count|Score|Width|Height|Duration|PlayPosition)(List)?$|^Left(Days|leftHour|Minute|Seconds)$|^(typeid|Membership|ErrCode|DefaultLoginPage|InvoiceApplyNode|ReachStandard|FullGift)$|NeedSelectGift$/
/** What a number writes back as it was: no leading zero, and not so long that it would be rounded. */
const whole = /^(0|-?[1-9]\d{0,14})$/

/** Texts that may look like numbers, and lists whose entries the service wants back whole. */
const sentBack =
  /^(ShowCategoryID|GridWeatherSubscribeStatusID|IndividualSubscribeStatusID|ForecastRangeID|IsSubscribe(Extreme|Individual)|MemberPropertyList|EvaluateItemList|FilterList)$/

/** What goes back to the service, and goes back as it came: whoever reads it takes "1" for 1, and null for nothing. */
export const isSentBack = (name: string) => sentBack.test(name)

/** What is reckoned with, where nothing counts as 0. */
export const isFigure = (name: string) => flag.test(name) || integer.test(name) || /(Amount|Price)$/.test(name)

const isNumber = (name: string, text: string) =>
  (flag.test(name) && /^\d$/.test(text)) || (integer.test(name) && whole.test(text))

/**
 * The service writes flags, identifiers, types and counts now as numbers, now as text. In what it has sent they become
 * numbers, wherever they stand, so that "0" is not taken for yes and an identifier equals itself.
 */
export function readNumbers<Value>(value: Value, name = ''): Value {
  if (isSentBack(name)) return value
  if (typeof value === 'string') return (isNumber(name, value) ? Number(value) : value) as Value
  if (typeof value !== 'object' || !value) return value
  const fields = value as Record<string, unknown>
  // The entries of a list, and the answers for each choice of a flag, are what the field is.
  const isMany = Array.isArray(value) || flag.test(name)
  for (const key in fields) {
    const field = fields[key]
    if (typeof field === 'object' || (typeof field === 'string' && field.length < 17)) {
      fields[key] = readNumbers(field, isMany ? name : key)
    }
  }
  return value
}
