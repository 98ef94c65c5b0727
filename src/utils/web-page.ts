import type { TaskInfo } from '../api/member/home'

/** Pages that the service has named since the start of the app. Other addresses may come from a forged link. */
const named = new Set<string>()
export const isNamedByService = (address: string) => named.has(address)

/** Returns the parameters with which `open` shows the page of the service's public account. */
export function accountPage({ WeChatAccount = '', OfficalAccountUrl = '' }: TaskInfo) {
  named.add(OfficalAccountUrl)
  return ['/page-person/webview/webview', { WeChatAccount, OfficalAccountUrl }] as const
}
