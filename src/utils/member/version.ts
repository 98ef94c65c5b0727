import { getAppVersion, type AppVersionDetail } from '../../api/member/client'
import { hasNewerPage, offerVersion } from '../../platform/new-version'
import { getStorage, setStorage } from '../../platform/storage'
import { restartApp } from '../../platform/system'
import { settings } from '../../settings'
import { state } from '../../store'

/** Returns true if version `a` is newer than `b`. */
export function isNewerVersion(a: string, b: string): boolean {
  const [left, right] = [a, b].map(version => version.split('.').map(part => parseInt(part) || 0))
  for (let part = 0; part < 3; part++) {
    const difference = (left![part] ?? 0) - (right![part] ?? 0)
    if (difference) return difference > 0
  }
  return false
}

export const installedVersion = () => getStorage<string>('AppVersion') || '1.0.1'

/** Returns the published version if it is newer and available. For the web build, the server must have its files. */
export async function findUpdate(): Promise<AppVersionDetail | undefined> {
  const latest = getStorage<AppVersionDetail>('AppVersionInfo')
  if (!latest?.Version || !isNewerVersion(latest.Version, installedVersion())) return undefined
  return state.DeviceType !== 'h5' || (await hasNewerPage()) ? latest : undefined
}

/** Updates the app: a web page is reloaded, an installed app opens the app market. */
export async function install({ DownloadUrl }: AppVersionDetail): Promise<void> {
  if (state.DeviceType === 'h5') return restartApp()
  // Only the phone app needs this code.
  const { $openMarket } = await import('./market')
  await $openMarket(DownloadUrl)
}

/** Offers an update when the service has a newer version. */
export async function $getVersionInfo(): Promise<void> {
  const { Data } = await getAppVersion({ PackageName: settings.packageName })
  // If no version is published, the record is empty.
  setStorage('AppVersionInfo', Data?.AppVersion?.Version ? Data.AppVersion : undefined)
  const latest = await findUpdate()
  if (latest && (await offerVersion(latest.IsForceUpdate === 1))) await install(latest)
}
