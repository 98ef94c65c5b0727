import type { TaskInfo } from '../api/member/home'

/** Pages that the service has named in this run. The address of any other may stand in a link that a stranger has made. */
const named = new Set<string>()
export const isNamedByService = (address: string) => named.has(address)

/** The screen that shows the page of the service's public account, for `open`. */
export function accountPage({ WeChatAccount = '', OfficalAccountUrl = '' }: TaskInfo) {
  named.add(OfficalAccountUrl)
  return ['/page-person/webview/webview', { WeChatAccount, OfficalAccountUrl }] as const
}
