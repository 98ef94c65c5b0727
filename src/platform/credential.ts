import { getStorage, removeStorage, setStorage } from './storage'

/**
 * One secret text that survives a restart. Its key lives in the browser's key store and cannot be exported, so the
 * storage entry alone is worth nothing. Where the browser has no such store (a page without https), the secret
 * lives only as long as the page.
 */
const entry = 'credential'
interface Sealed {
  iv: number[]
  data: number[]
}

export async function readCredential(): Promise<string | null> {
  const sealed = getStorage<Sealed>(entry)
  if (!sealed) return null
  try {
    const opened = await crypto.subtle.decrypt(
      { name: 'AES-GCM', iv: new Uint8Array(sealed.iv) },
      await storeKey(),
      new Uint8Array(sealed.data)
    )
    return new TextDecoder().decode(opened)
  } catch {
    removeStorage(entry)
    return null
  }
}

/** Writes are carried out in the order of the calls; null removes the secret. */
let writing: Promise<void> = Promise.resolve()
export function writeCredential(secret: string | null): Promise<void> {
  if (!secret) removeStorage(entry)
  writing = writing
    .then(async () => {
      if (!secret) return removeStorage(entry)
      if (!globalThis.crypto?.subtle) return
      const iv = crypto.getRandomValues(new Uint8Array(12))
      const data = await crypto.subtle.encrypt(
        { name: 'AES-GCM', iv },
        await storeKey(),
        new TextEncoder().encode(secret)
      )
      setStorage(entry, { iv: [...iv], data: [...new Uint8Array(data)] })
    })
    .catch(error => console.error('credential', error))
  return writing
}

async function storeKey(): Promise<CryptoKey> {
  const database = await settle(
    Object.assign(indexedDB.open('keys', 1), {
      onupgradeneeded(this: IDBOpenDBRequest) {
        this.result.createObjectStore('keys')
      }
    })
  )
  try {
    const found = (await settle(database.transaction('keys').objectStore('keys').get(entry))) as CryptoKey | undefined
    if (found) return found
    const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
    await settle(database.transaction('keys', 'readwrite').objectStore('keys').put(made, entry))
    return made
  } finally {
    database.close()
  }
}

function settle<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
}
