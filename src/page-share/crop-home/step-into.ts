import type { CropHome } from '../../api/posts/post'

/**
 * Returns whether a tap on the crop's group applies for membership, and what it opens: the group's chat or the list of groups.
 * Returns `undefined` if the member has been rejected.
 */
export function stepInto({
  ChatGroupDetail,
  ChatGroupMemberDetail
}: CropHome): { apply: boolean; opens?: 'chat' | 'list' } | undefined {
  const status = ChatGroupMemberDetail?.ChatGroupMemberStatusID
  const afterApplying = ChatGroupDetail?.IsNeedVerify === 1 ? 'list' : 'chat'
  if (status === 3) return undefined
  if (!ChatGroupMemberDetail?.ChatGroupMemberID || status === 4) return { apply: true, opens: afterApplying }
  if (status === 1) return { apply: false, opens: 'list' }
  if (status === 2) return { apply: false, opens: 'chat' }
  return status === 5 || status === 6 ? { apply: true } : { apply: false }
}
