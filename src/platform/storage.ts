/** Local key-value storage of JSON values. Reading a missing or spoilt entry gives undefined. */
const storage = openStorage()

/** A browser without storage has none to name, and one that may not use it throws at its very name. */
function openStorage(): Storage | undefined {
  try {
    return localStorage ?? undefined
  } catch {
    return undefined
  }
}

/**
 * What the storage did not take, because it is full or there is none: it lasts as long as the page. `before` is what the
 * storage held then; when that has changed, another tab knows better.
 */
const untaken = new Map<string, { text: string; before: string | null }>()

function readText(key: string): string | null {
  const kept = storage?.getItem(key) ?? null
  const own = untaken.get(key)
  return own?.before === kept ? own.text : kept
}

export function getStorage<T = unknown>(key: string): T | undefined {
  const text = readText(key)
  if (text === null) return undefined
  try {
    return JSON.parse(text) as T
  } catch {
    return undefined
  }
}

export function setStorage(key: string, value: unknown): void {
  if (value === undefined) return removeStorage(key)
  const text = JSON.stringify(value)
  untaken.delete(key)
  try {
    storage!.setItem(key, text)
  } catch {
    untaken.set(key, { text, before: storage?.getItem(key) ?? null })
  }
}

export function removeStorage(key: string): void {
  untaken.delete(key)
  storage?.removeItem(key)
}

export const storageKeys = () => [...new Set([...Object.keys(storage ?? {}), ...untaken.keys()])]
