import { version as appVersion } from '../../package.json'
import { getStorage, setStorage } from './storage'

/**
 * Which phone this is. A browser is the web build. Under `npm start` and in tests the app runs on a simulated phone,
 * which a production build does not contain.
 */
export type PhoneKind = 'android' | 'ios' | 'web'
const phoneKind: PhoneKind = import.meta.env.VITE_PHONE
  ? (getStorage<PhoneKind>('simulatedPhone') ?? import.meta.env.VITE_PHONE)
  : 'web'

/** Loads what the phone has and a browser has not. A plain browser, and every production build, goes without. */
export const simulatedPhone =
  import.meta.env.VITE_PHONE && phoneKind !== 'web' ? () => import('./simulated') : undefined
/** How a call to another app of the phone ends. */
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
  const known = getStorage<string>('browserId')
  if (known) return known
  const made = Array.from(crypto.getRandomValues(new Uint8Array(16)), byte => byte.toString(16).padStart(2, '0')).join(
    ''
  )
  setStorage('browserId', made)
  return made
}

/** The number on the app's icon; 0 takes it away. */
export function setBadge(count: number): void {
  const phone = navigator as Navigator & { setAppBadge?: (count: number) => Promise<void> }
  phone.setAppBadge?.(count).catch(() => {})
}

/** A short buzz, where the phone can. */
export function vibrate(milliseconds: number): void {
  navigator.vibrate?.(milliseconds)
}

export function restartApp(): void {
  location.reload()
}

/** Runs each time the network is there again. */
export function onNetworkReturn(run: () => void): void {
  addEventListener('online', run)
}

/** Runs each time the app comes to the foreground again. */
export function onForegroundReturn(run: () => void): void {
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'visible') run()
  })
}

/** Runs each time another tab has written to the storage that all tabs of the app share. */
export function onOtherTab(run: () => void): void {
  addEventListener('storage', run)
}

/** Whether the person has touched the screen in the last few seconds: what fails now, he is waiting for. */
export function isWaitedFor(): boolean {
  return navigator.userActivation?.isActive ?? true
}
