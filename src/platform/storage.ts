/** Local storage of JSON values. A missing or unreadable entry is `undefined`. */
const storage = openStorage()

/** Returns the browser's storage, if there is one. Reading `localStorage` throws if the user has forbidden it. */
function openStorage(): Storage | undefined {
  try {
    return localStorage ?? undefined
  } catch {
    return undefined
  }
}

/**
 * Entries that could not be stored, because the storage is full or missing. They are lost with the page. `before` is the
 * stored value at that time: if it has changed since, another tab has written a newer one.
 */
const unstored = new Map<string, { text: string; before: string | null }>()

function readText(key: string): string | null {
  const kept = storage?.getItem(key) ?? null
  const own = unstored.get(key)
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
  unstored.delete(key)
  try {
    storage!.setItem(key, text)
  } catch {
    unstored.set(key, { text, before: storage?.getItem(key) ?? null })
  }
}

export function removeStorage(key: string): void {
  unstored.delete(key)
  storage?.removeItem(key)
}

export const storageKeys = () => [...new Set([...Object.keys(storage ?? {}), ...unstored.keys()])]
