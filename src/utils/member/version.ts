import { getAppVersion, type AppVersionDetail } from '../../api/member/client'
import { showModal } from '../../platform/dialogs'
import { getStorage, setStorage } from '../../platform/storage'
import { settings } from '../../settings'
import { $openMarket } from './market'

/** Whether version `a` comes after `b`: major first, then minor, then patch. */
export function isNewerVersion(a: string, b: string): boolean {
  const [left, right] = [a, b].map(version => version.split('.').map(part => parseInt(part) || 0))
  for (let part = 0; part < 3; part++) {
    const difference = (left![part] ?? 0) - (right![part] ?? 0)
    if (difference) return difference > 0
  }
  return false
}

/** Offers an update when the service has a newer version. */
export async function $getVersionInfo(): Promise<void> {
  const { Data } = await getAppVersion({ PackageName: settings.packageName })
  // Where there is none, the record is empty.
  const latest: AppVersionDetail | undefined = Data?.AppVersion?.Version ? Data.AppVersion : undefined
  setStorage('AppVersionInfo', latest)
  if (!latest || !isNewerVersion(latest.Version, getStorage<string>('AppVersion') ?? '')) return
  const isForced = Number(latest.IsForceUpdate) === 1
  const confirmed = await showModal({
    title: '版本更新',
    content: isForced ? '检测到有新版本，请立即更新' : '检测到有新版本，是否更新？',
    showCancel: !isForced,
    stays: isForced,
    confirmText: '立即更新',
    cancelText: '稍后进行'
  })
  if (confirmed) $openMarket(latest.DownloadUrl)
}
