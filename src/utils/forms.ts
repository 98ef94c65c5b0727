import { toRaw } from 'vue'
import { ownKey } from './own-key'

/** Copies a form, so that further typing does not change what is sent. Files are not copied. */
export function copyOf<Value>(value: Value): Value {
  const raw: unknown = toRaw(value)
  if (Array.isArray(raw)) return raw.map(copyOf) as Value
  if (!raw || typeof raw !== 'object' || Object.getPrototypeOf(raw) !== Object.prototype) return raw as Value
  return Object.fromEntries(Object.entries(raw).map(([name, field]) => [name, copyOf(field as unknown)])) as Value
}

/** Returns a text by which forms can be compared. It is different for each file. */
export const textOf = (form: unknown): string =>
  JSON.stringify(form, (_name, value: unknown) => (value instanceof Blob ? ownKey(value) : value)) ?? ''

export const hasFiles = (form: unknown): boolean =>
  form instanceof Blob || (typeof form === 'object' && form !== null && Object.values(form).some(hasFiles))
