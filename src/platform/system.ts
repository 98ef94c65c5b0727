import { version as appVersion } from '../../package.json'
import { getStorage, setStorage } from './storage'

/**
 * The kind of phone that the app runs on. In a production build it is always "web". `npm start` and the tests simulate a
 * phone.
 */
export type PhoneKind = 'android' | 'ios' | 'web'
const phoneKind: PhoneKind = import.meta.env.VITE_PHONE
  ? (getStorage<PhoneKind>('simulatedPhone') ?? import.meta.env.VITE_PHONE)
  : 'web'

/** Loads the simulation of what a browser does not have, such as wallet payment. Production builds do not contain it. */
export const simulatedPhone =
  import.meta.env.VITE_PHONE && phoneKind !== 'web' ? () => import('./simulated') : undefined
/** The result of a call to another app of the phone. */
export type Outcome = 'success' | 'cancel' | 'fail'

interface SystemInfo {
  deviceId: string
  deviceBrand: string
  deviceModel: string
  deviceType: string
  platform: string
  osName: string
  osVersion: string
  appVersion: string
  statusBarHeight: number
  windowWidth: number
  windowHeight: number
  screenHeight: number
}

export function getSystemInfo(): SystemInfo {
  const { clientWidth, clientHeight } = document.getElementById('app')!
  const isApple = /iPhone|iPad|Mac OS/.test(navigator.userAgent)
  const phone = {
    android: {
      deviceBrand: 'huawei',
      deviceModel: 'P60',
      platform: 'android',
      osName: 'android',
      osVersion: '14',
      statusBarHeight: 24
    },
    ios: {
      deviceBrand: 'apple',
      deviceModel: 'iPhone 15',
      platform: 'ios',
      osName: 'ios',
      osVersion: '17.2',
      statusBarHeight: 44
    },
    web: {
      deviceBrand: '',
      deviceModel: '',
      platform: isApple ? 'ios' : 'android',
      osName: 'h5',
      osVersion: '',
      statusBarHeight: 0
    }
  }[phoneKind]
  return {
    ...phone,
    deviceId: getDeviceId(),
    deviceType: 'phone',
    appVersion,
    windowWidth: clientWidth,
    windowHeight: clientHeight,
    screenHeight: screen.height
  }
}

function getDeviceId(): string {
  const stored = getStorage<string>('browserId')
  if (stored) return stored
  const id = Array.from(crypto.getRandomValues(new Uint8Array(16)), byte => byte.toString(16).padStart(2, '0')).join('')
  setStorage('browserId', id)
  return id
}

/** Sets the number on the app's icon; 0 removes it. */
export function setBadge(count: number): void {
  const phone = navigator as Navigator & { setAppBadge?: (count: number) => Promise<void> }
  phone.setAppBadge?.(count).catch(() => {})
}

export function vibrate(milliseconds: number): void {
  navigator.vibrate?.(milliseconds)
}

export function restartApp(): void {
  location.reload()
}

export function onNetworkReturn(run: () => void): void {
  addEventListener('online', run)
}

export function onForegroundReturn(run: () => void): void {
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'visible') run()
  })
}

/** Calls `run` each time another browser tab has changed the shared storage. */
export function onOtherTab(run: () => void): void {
  addEventListener('storage', run)
}

/** True if the user has touched the screen in the last few seconds and is therefore waiting for a result. */
export function isWaitedFor(): boolean {
  return navigator.userActivation?.isActive ?? true
}
