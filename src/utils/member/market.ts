import { openLink } from '../../platform/links'
import { settings } from '../../settings'
import { deviceInfo } from './device'

/** Opens the first of these that works: the app in the phone's own market, the market's web page, the download. */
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
  // The browser downloads the package and the phone installs it, so that the phone checks its signature.
  for (const address of [...(addresses[DeviceBrand.toLowerCase()] ?? []), downloadUrl]) {
    if (await openLink(address)) return
  }
}
