import { applyToJoin, getGroupBasicInfo } from '../../api/talk/chatgroup'
import { useSubmission } from '../../composables/use-submission'
import { state } from '../../store'
import { toLoginFun } from '../../utils/member/session'
import { initWs, isConnected } from '../../utils/talk/xmpp'

/** What has become of a request whose reply was lost. */
export async function joinReply(ChatGroupID: number | string): Promise<false | { IsNeedVerify: 0 | 1 }> {
  const { Data } = await getGroupBasicInfo({ ChatGroupID })
  const status = Number(Data?.ChatGroupMemberDetail?.ChatGroupMemberStatusID)
  return [1, 2].includes(status) && { IsNeedVerify: status === 1 ? 1 : 0 }
}

/** Asks to be let into a group. Completes with the reply once the service has taken the request. */
export function useJoin() {
  const { submit } = useSubmission({ repeats: true })
  return async (wish: { ChatGroupID: number | string; InviterMemberID?: number | string }) => {
    if (!state.MemberID) return void toLoginFun()
    const reply = await submit('申请中...', wish, applyToJoin, { find: () => joinReply(wish.ChatGroupID) })
    if (reply && !isConnected) initWs()
    return reply
  }
}
