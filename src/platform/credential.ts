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

/** How often the key could not be had, or did not fit. */
let refusals = 0

/**
 * Completes with the secret, or with null when there is none. A phone that has just woken may refuse its key store, or
 * leave it without an answer: this rejects then, and may be tried again. `isLost` is called when the key is gone for good.
 */
export async function readCredential(isLost: () => void): Promise<string | null> {
  const sealed = getStorage<Sealed>(entry)
  if (!sealed) return null
  const key = await storeKey(false)
  try {
    if (!key) throw new Error('no key')
    const iv = new Uint8Array(sealed.iv)
    const opened = await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, new Uint8Array(sealed.data))
    return new TextDecoder().decode(opened)
  } catch (error) {
    // A key store may say so of a key that it gives a moment later.
    if (++refusals < 3) throw error
    removeStorage(entry)
    isLost()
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
      await seal(secret).catch(() => seal(secret))
    })
    .catch(error => console.error('credential', error))
  return writing
}

async function seal(secret: string): Promise<void> {
  const iv = crypto.getRandomValues(new Uint8Array(12))
  const data = await crypto.subtle.encrypt(
    { name: 'AES-GCM', iv },
    (await storeKey(true))!,
    new TextEncoder().encode(secret)
  )
  setStorage(entry, { iv: [...iv], data: [...new Uint8Array(data)] })
}

async function storeKey(makes: boolean): Promise<CryptoKey | undefined> {
  const database = await settle(
    Object.assign(indexedDB.open('keys', 1), {
      onupgradeneeded(this: IDBOpenDBRequest) {
        this.result.createObjectStore('keys')
      }
    })
  )
  try {
    const found = (await settle(database.transaction('keys').objectStore('keys').get(entry))) as CryptoKey | undefined
    if (found || !makes) return found
    const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
    await settle(database.transaction('keys', 'readwrite').objectStore('keys').put(made, entry))
    return made
  } finally {
    database.close()
  }
}

function settle<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    setTimeout(() => reject(new Error('the key store does not answer')), 5000)
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
}
