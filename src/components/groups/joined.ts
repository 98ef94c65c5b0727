import type { JoinedChatGroup } from '../../api/chat/joined-groups'
import { open } from '../../platform/pages'

/** Returns the state of an application to join that has not been accepted; undefined for a member of the group. */
export const groupMark = ({ ChatGroupMemberStatusID }: JoinedChatGroup) =>
  ({ 1: '待审核', 3: '已驳回' })[Number(ChatGroupMemberStatusID)]

export function openGroup(group: JoinedChatGroup): void {
  if (!groupMark(group)) open('/page-exchange/chat/chat', { ChatGroupID: group.ChatGroupID })
}
