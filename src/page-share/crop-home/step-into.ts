import type { CropHome } from '../../api/posts/post'

/** What a tap on the crop's group does, by the member's place in it and by whether its leaders let people in. */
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
