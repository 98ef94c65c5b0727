import { toRaw } from 'vue'

const ownKeys = new WeakMap<object, string>()
let keyless = 0
/** Returns a unique key for an object. For entries that may lack an id. */
export function ownKey(entry: object): string {
  const record = toRaw(entry)
  if (!ownKeys.has(record)) ownKeys.set(record, `entry ${++keyless}`)
  return ownKeys.get(record)!
}
