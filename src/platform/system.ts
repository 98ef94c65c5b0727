import { version as appVersion } from '../../package.json'
import { isInstalled, loadPhone, phoneKind, type DeviceFacts } from './phone'
import { getStorage, setStorage } from './storage'

interface SystemInfo {
  deviceId: string
  deviceType: string
  platform: string
  osName: string
  appVersion: string
  statusBarHeight: number
  windowWidth: number
  windowHeight: number
  screenHeight: number
}

export function getSystemInfo(): SystemInfo {
  const { clientWidth, clientHeight } = document.getElementById('app')!
  const browserKind = /iPhone|iPad|Mac OS/.test(navigator.userAgent) ? 'ios' : 'android'
  return {
    deviceId: getDeviceId(),
    deviceType: 'phone',
    platform: phoneKind === 'web' ? browserKind : phoneKind,
    osName: phoneKind === 'web' ? 'h5' : phoneKind,
    appVersion,
    // A real phone tells the page's styles how much space its status bar needs.
    statusBarHeight: isInstalled ? 0 : { android: 24, ios: 44, web: 0 }[phoneKind],
    windowWidth: clientWidth,
    windowHeight: clientHeight,
    screenHeight: screen.height
  }
}

/** Returns what the phone says about itself. A browser says nothing. */
export async function describePhone(): Promise<DeviceFacts> {
  return (await loadPhone?.())?.describe() ?? { DeviceBrand: '', DeviceModel: '', OsVersion: '' }
}

function getDeviceId(): string {
  const stored = getStorage<string>('browserId')
  if (stored) return stored
  const id = Array.from(crypto.getRandomValues(new Uint8Array(16)), byte => byte.toString(16).padStart(2, '0')).join('')
  setStorage('browserId', id)
  return id
}

/** Sets the number on the app's icon; 0 removes it. In the phone app it disappears without a call. */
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
