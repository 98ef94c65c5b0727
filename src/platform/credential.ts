import { getStorage, removeStorage, setStorage } from './storage'

/**
 * Stores one secret text in encrypted form. The key is kept in IndexedDB and cannot be exported, so the storage entry alone
 * reveals nothing. Without https a browser has no encryption: the secret is then lost with the page.
 */
const entry = 'credential'
interface Sealed {
  iv: number[]
  data: number[]
}

/** How often the key was missing or wrong since the start. */
let refusals = 0

/**
 * Returns the secret, or null if there is none. Throws if it cannot be read, which happens on phones that have just
 * woken up: try again later. If the key is missing or wrong for the third time, removes the secret and calls `isLost`.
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
    if (++refusals < 3) throw error
    removeStorage(entry)
    isLost()
    return null
  }
}

/** The last write. Further writes wait for it, so that the last call wins. */
let writing: Promise<void> = Promise.resolve()
/** Stores the secret; null removes it. */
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

/** Returns the key, and creates it first if `canCreate` is true. */
async function storeKey(canCreate: boolean): Promise<CryptoKey | undefined> {
  const database = await settle(
    Object.assign(indexedDB.open('keys', 1), {
      onupgradeneeded(this: IDBOpenDBRequest) {
        this.result.createObjectStore('keys')
      }
    })
  )
  try {
    const found = (await settle(database.transaction('keys').objectStore('keys').get(entry))) as CryptoKey | undefined
    if (found || !canCreate) return found
    const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
    await settle(database.transaction('keys', 'readwrite').objectStore('keys').put(key, entry))
    return key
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
