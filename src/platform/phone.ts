import type { OperatorServices } from './operator-services'
import type { PushPayload } from './push'
import type { ShareRequest } from './share'
import { getStorage } from './storage'

/** The kind of phone that the app is installed on; "web" in a browser. */
export type PhoneKind = 'android' | 'ios' | 'web'
/** The result of a call to another app of the phone. */
export type Outcome = 'success' | 'cancel' | 'fail'
/** What the phone says about itself, with the names that the service uses. */
export interface DeviceFacts {
  /** the maker in lower case, such as "huawei" or "apple" */
  DeviceBrand: string
  DeviceModel: string
  OsVersion: string
}

/**
 * What an installed app can do and a browser cannot. `installed/` implements it with Capacitor's plugins. `simulated/` does so
 * in a browser, for `npm start` and the tests: it asks the developer for the results.
 */
export interface Phone {
  describe: () => Promise<DeviceFacts>
  /** Pays with WeChat. `order` comes from the service. */
  payWithWechat: (order: unknown) => Promise<Outcome>
  /** Shares a card to the chat app. */
  share: (card: ShareRequest) => Promise<Outcome>
  /** Returns the id under which the push service reaches this phone. */
  getPushClientId: () => Promise<string>
  /** Calls `run` when the user taps a push message, also if the tap has started the app. */
  onPushTap: (run: (payload: PushPayload) => void) => void
  /** Call these only if `hasOperatorServices` is true. */
  operatorServices: OperatorServices

  // These replace functions of the browser, on phones where those do not work.

  /** Starts a phone call. Returns false if the user cancels. */
  call?: (number: string) => Promise<boolean>
  /** Saves a picture or a video in the phone's album. */
  saveToAlbum?: (address: string) => Promise<void>
  showFullScreen?: (video: HTMLVideoElement) => void
  /** Finds the position. Fails with the codes of `GeolocationPositionError`. */
  locate?: (options: PositionOptions) => Promise<{ coords: { longitude: number; latitude: number } }>
  openSettings?: () => Promise<void>
}

/** Capacitor's connection to the phone. The installed app provides it before it loads the page. */
const { Capacitor } = globalThis as {
  Capacitor?: { getPlatform: () => PhoneKind; isPluginAvailable: (name: string) => boolean }
}
export const isInstalled = Boolean(Capacitor)

const simulatedKind =
  import.meta.env.VITE_PHONE && (getStorage<PhoneKind>('simulatedPhone') ?? import.meta.env.VITE_PHONE)
export const phoneKind: PhoneKind = Capacitor?.getPlatform() ?? (simulatedKind || 'web')

/** Loads the phone's functions. `undefined` in a plain browser. */
export const loadPhone: (() => Promise<Phone>) | undefined = Capacitor
  ? () => import('./installed')
  : import.meta.env.VITE_PHONE && phoneKind !== 'web'
    ? () => import('./simulated')
    : undefined

/** True if the operator offers Alipay and one-key sign-in on this phone. */
export const hasOperatorServices = Capacitor ? Capacitor.isPluginAvailable('OperatorServices') : Boolean(loadPhone)
