import { getStorage } from './platform/storage'

/** The settings of this build. Vite reads them from the .env files and the environment. */
const { VITE_BASE_URL, VITE_WS_URL, VITE_BUSINESS_ID, VITE_SYSTEM_ID, VITE_SECRET_KEY, VITE_FACE_CHECK_URL } =
  import.meta.env

// The world of the stand-in service. Each test has one of its own.
const world = (import.meta.env.VITE_PHONE && getStorage<string>('simulatedWorld')) || 'main'
const here = (path: string) =>
  new URL(path.replace('{world}', world), globalThis.location?.href ?? 'http://localhost').href

export const settings = {
  baseUrl: here(VITE_BASE_URL).replace(/\/$/, ''),
  wsUrl: here(VITE_WS_URL).replace(/^http/, 'ws'),
  publicParams: { BusinessID: Number(VITE_BUSINESS_ID), SystemID: Number(VITE_SYSTEM_ID) },
  SecretKey: VITE_SECRET_KEY,
  /** The page that runs the face check. Empty if the operator has none. */
  faceCheckUrl: VITE_FACE_CHECK_URL && here(VITE_FACE_CHECK_URL),
  packageName: import.meta.env.VITE_PACKAGE_NAME,
  miniProgramId: import.meta.env.VITE_MINI_PROGRAM_ID,
  /** The public address of the web page, to which links from the phone app lead. */
  webPageUrl: import.meta.env.VITE_WEB_PAGE_URL,
  appStoreId: import.meta.env.VITE_APP_STORE_ID,
  /** The app's web pages in the markets, for phones on which the market app does not open. */
  marketPages: {
    appGallery: import.meta.env.VITE_APP_GALLERY_URL,
    xiaomi: import.meta.env.VITE_XIAOMI_MARKET_URL,
    download: import.meta.env.VITE_APP_DOWNLOAD_URL
  },
  /** Phone number for questions about the teachers' plan. */
  planPhoneNumber: import.meta.env.VITE_PLAN_PHONE_NUMBER,
  /** `CustomerTag` of the customer whose web build learns of a payment with a delay; 0 for none. */
  latePaymentTag: Number(import.meta.env.VITE_LATE_PAYMENT_TAG),
  /** The last lines of the screen `about-platform`. */
  aboutFooter: import.meta.env.VITE_ABOUT_FOOTER.split('|')
}

// Passwords and identity numbers must be encrypted on the network.
for (const [name, address] of Object.entries({ VITE_BASE_URL: settings.baseUrl, VITE_WS_URL: settings.wsUrl })) {
  const { protocol, hostname } = new URL(address)
  if (!/^(https|wss):$/.test(protocol) && !['localhost', '127.0.0.1', '[::1]'].includes(hostname))
    throw new Error(`${name} must be a safe address (https, wss), or one of this machine: ${address}`)
}
