import { switchTab } from '../platform/pages'
import type { Path } from '../routes'
import { state } from '../store'
import { toLoginFun } from './member/session'

export const messagesTab = '/pages/message/userMessage/userMessage'

/** The tabs in their order. The icon of the current one ends in "_check". */
export const tabs = [
  { title: '首页', icon: 'tabbar_home', url: '/pages/index/index' },
  { title: '分享', icon: 'tabbar_share', url: '/pages/share/share' },
  { title: '消息', icon: 'tabbar_message', url: messagesTab },
  { title: '商城', icon: 'tabbar_mall', url: '/pages/mall/mall' },
  { title: '我的', icon: 'tabbar_mine', url: '/pages/my/my' }
] as const

/** Returns the messages tab: teachers have another one. */
export const ownMessagesTab = (): Path =>
  state.Membership === 1 ? '/pages/message/teacherMessage/teacherMessage' : messagesTab

/** Shows a tab. A guest who opens the messages is sent to sign-in. */
export function showTab(url: Path): void {
  if (url !== messagesTab) switchTab(url)
  else if (!state.MemberID) toLoginFun()
  else switchTab(ownMessagesTab())
}
