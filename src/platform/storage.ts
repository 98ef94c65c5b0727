/** Local key-value storage of JSON values. Reading a missing or spoilt entry gives undefined. */
export function getStorage<T = unknown>(key: string): T | undefined {
  const text = localStorage.getItem(key)
  if (text === null) return undefined
  try {
    return JSON.parse(text) as T
  } catch {
    return undefined
  }
}

export function setStorage(key: string, value: unknown): void {
  if (value === undefined) return removeStorage(key)
  try {
    localStorage.setItem(key, JSON.stringify(value))
  } catch (error) {
    // A full storage costs the entry its place after a restart, not the running app.
    console.error('storage', key, error)
  }
}

export function removeStorage(key: string): void {
  localStorage.removeItem(key)
}

export const storageKeys = () => Object.keys(localStorage)
