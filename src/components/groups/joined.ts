import type { JoinedChatGroup } from '../../api/talk/joined-groups'
import { open } from '../../platform/pages'

/** Why a group in the member's list is not open to him yet. */
export const groupMark = ({ ChatGroupMemberStatusID }: JoinedChatGroup) =>
  ({ 1: '待审核', 3: '已驳回' })[Number(ChatGroupMemberStatusID)]

export function openGroup(group: JoinedChatGroup): void {
  if (!groupMark(group)) open('/page-exchange/chat/chat', { ChatGroupID: group.ChatGroupID })
}
