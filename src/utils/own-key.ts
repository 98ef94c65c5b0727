import { toRaw } from 'vue'

const ownKeys = new WeakMap<object, string>()
let keyless = 0
/** The key of an entry that may lack its id: it stands for itself then, and is not taken for another one without. */
export function ownKey(entry: object): string {
  const record = toRaw(entry)
  if (!ownKeys.has(record)) ownKeys.set(record, `entry ${++keyless}`)
  return ownKeys.get(record)!
}
