import { openLink } from '../../platform/links'
import { settings } from '../../settings'
import { deviceInfo } from './device'

/** The app's page in the phone's own market, then the market's web page, then the download itself. */
export async function $openMarket(downloadUrl: string): Promise<void> {
  const { DeviceBrand = '' } = deviceInfo()
  const { packageName, appStoreId, marketPages } = settings
  const market = `market://details?id=${packageName}`
  const addresses: Record<string, string[]> = {
    huawei: [`appmarket://details?id=${packageName}`, market, marketPages.appGallery],
    xiaomi: [market, marketPages.xiaomi],
    oppo: [market, marketPages.download],
    vivo: [market, marketPages.download],
    apple: [`itms-apps://itunes.apple.com/app/${appStoreId}`, marketPages.download]
  }
  // The browser downloads the package itself, and the phone checks it: the app installs nothing.
  for (const address of [...(addresses[DeviceBrand.toLowerCase()] ?? []), downloadUrl]) {
    if (await openLink(address)) return
  }
}
