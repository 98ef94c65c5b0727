import type { ConsultListItem } from '../../api/chat/consult'
import type { IndexPost } from '../../api/member/home'
import { open } from '../../platform/pages'
import { setStorage } from '../../platform/storage'
import { state } from '../../store'
import { openPlayer } from '../../utils/posts/open-post'
import { openForMember } from '../../utils/member/session'
import { messagesTab, showTab } from '../../utils/tabs'

/** Opens the messages tab. For a teacher it shows the consultations or the groups. */
export function openMessages(at: 'consultations' | 'groups'): void {
  if (state.Membership === 1) setStorage('ExitGroup', at === 'groups')
  showTab(messagesTab)
}
export const openConsult = ({ ConsultID, CategoryID, MemberID }: ConsultListItem) =>
  openForMember('/page-exchange/consult/consult', { ConsultID, CategoryID, ConsultMemberID: MemberID })
export const openGroup = (ChatGroupID: number) => openForMember('/page-exchange/chat/chat', { ChatGroupID })
export const openDiary = () => openForMember('/page-share/note/note', { pageType: 'note' })

/** Weather warnings. 1: extreme weather; 2: the member's own thresholds; 0 or nothing: all. */
export const openWarnings = (TypeID: 0 | 1 | 2 | '') => {
  open('/page-share/early-warning/early-warning', { TypeID })
}

export const tools = [
  {
    name: '平台公告',
    icon: 'index_bulletin.png',
    run: () => open('/page-mall/bulletin-notice/bulletin-notice', { pageType: '' })
  },
  {
    name: '农药计算器',
    icon: 'index_pesticide.png',
    run: () => open('/page-module/computed/computed', { pageType: '' })
  },
  {
    name: '邀请好友',
    icon: 'index_invitation_icon.png',
    run: () => openForMember('/page-module/invite/invite', { pageType: 'friend' })
  },
  {
    name: '关于平台',
    icon: 'index_about.png',
    run: () => open('/page-person/about-platform/about-platform', { pageType: '' })
  }
]

/** Plays a post of the video list. */
export const openVideo = ({ PostContentList }: IndexPost, index: number) =>
  openPlayer({ PostID: PostContentList[0]!.PostID, PostContentList }, index, {
    type: 3,
    parentParams: { ShareType: 'playback', RecommendType: 'all', Keywords: '' }
  })
