import { getStorage } from './platform/storage'

/** What the app is built with. Vite reads these from .env files and the environment. */
const { VITE_BASE_URL, VITE_WS_URL, VITE_BUSINESS_ID, VITE_SYSTEM_ID, VITE_SECRET_KEY } = import.meta.env

// Under `npm start` and in tests the address may name a world of its own.
const world = (import.meta.env.VITE_PHONE && getStorage<string>('simulatedWorld')) || 'main'
const here = (path: string) =>
  new URL(path.replace('{world}', world), globalThis.location?.href ?? 'http://localhost').href

export const settings = {
  baseUrl: here(VITE_BASE_URL).replace(/\/$/, ''),
  wsUrl: here(VITE_WS_URL).replace(/^http/, 'ws'),
  publicParams: { BusinessID: Number(VITE_BUSINESS_ID), SystemID: Number(VITE_SYSTEM_ID) },
  SecretKey: VITE_SECRET_KEY,
  packageName: import.meta.env.VITE_PACKAGE_NAME,
  miniProgramId: import.meta.env.VITE_MINI_PROGRAM_ID,
  appStoreId: import.meta.env.VITE_APP_STORE_ID,
  /** Web pages of the app in the markets, tried when a market app does not open. */
  marketPages: {
    appGallery: import.meta.env.VITE_APP_GALLERY_URL,
    xiaomi: import.meta.env.VITE_XIAOMI_MARKET_URL,
    download: import.meta.env.VITE_APP_DOWNLOAD_URL
  },
  /** Who answers questions about the teachers' plan. */
  planPhoneNumber: import.meta.env.VITE_PLAN_PHONE_NUMBER,
  /** The customer whose web build hears late of a payment. */
  latePaymentTag: Number(import.meta.env.VITE_LATE_PAYMENT_TAG),
  /** The last lines of the about screen. */
  aboutFooter: import.meta.env.VITE_ABOUT_FOOTER.split('|')
}

// Passwords and identity numbers must not cross the network in the clear.
for (const [name, address] of Object.entries({ VITE_BASE_URL: settings.baseUrl, VITE_WS_URL: settings.wsUrl })) {
  const { protocol, hostname } = new URL(address)
  if (!/^(https|wss):$/.test(protocol) && !['localhost', '127.0.0.1', '[::1]'].includes(hostname))
    throw new Error(`${name} must be a safe address (https, wss), or one of this machine: ${address}`)
}
