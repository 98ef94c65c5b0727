import type { JoinedChatGroup } from '../../api/talk/joined-groups'
import { open } from '../../platform/pages'

/** Returns why the member cannot open this group yet, if so. */
export const groupMark = ({ ChatGroupMemberStatusID }: JoinedChatGroup) =>
  ({ 1: '待审核', 3: '已驳回' })[Number(ChatGroupMemberStatusID)]

export function openGroup(group: JoinedChatGroup): void {
  if (!groupMark(group)) open('/page-exchange/chat/chat', { ChatGroupID: group.ChatGroupID })
}
