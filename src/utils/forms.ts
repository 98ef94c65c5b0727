import { toRaw } from 'vue'
import { ownKey } from './own-key'

// A form as it was sent: what the person types afterwards must neither change it nor pass for it.

/** A copy that no further typing changes. Files and the like stay what they are. */
export function copyOf<Value>(value: Value): Value {
  const raw: unknown = toRaw(value)
  if (Array.isArray(raw)) return raw.map(copyOf) as Value
  if (!raw || typeof raw !== 'object' || Object.getPrototypeOf(raw) !== Object.prototype) return raw as Value
  return Object.fromEntries(Object.entries(raw).map(([name, field]) => [name, copyOf(field as unknown)])) as Value
}

/** By which two forms are compared: a file is only the same as itself. */
export const textOf = (form: unknown): string =>
  JSON.stringify(form, (_name, value: unknown) => (value instanceof Blob ? ownKey(value) : value)) ?? ''

/** Whether pictures or films go out with a form. */
export const hasFiles = (form: unknown): boolean =>
  form instanceof Blob || (typeof form === 'object' && form !== null && Object.values(form).some(hasFiles))
