import { applyToJoin } from '../../api/chat/chatgroup'
import { useSubmission } from '../../composables/use-submission'
import { state } from '../../store'
import { toLoginFun } from '../../utils/member/session'
import { initWs, isConnected } from '../../utils/chat/xmpp'

/** Returns a function that applies to join a group, and returns the reply if successful. A guest is sent to sign-in. */
export function useJoin() {
  const { submit } = useSubmission({ repeats: true })
  return async (wish: { ChatGroupID: number | string; InviterMemberID?: number | string }) => {
    if (!state.MemberID) return void toLoginFun()
    const reply = await submit('申请中...', wish, applyToJoin)
    if (reply && !isConnected) initWs()
    return reply
  }
}
