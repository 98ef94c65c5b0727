import { applyToJoin } from '../../api/talk/chatgroup'
import { useSubmission } from '../../composables/use-submission'
import { state } from '../../store'
import { toLoginFun } from '../../utils/member/session'
import { initWs, isConnected } from '../../utils/talk/xmpp'

/** Asks to be let into a group. Completes with the reply once the service has taken the request. */
export function useJoin() {
  const { submit } = useSubmission({ repeats: true })
  return async (wish: { ChatGroupID: number | string; InviterMemberID?: number | string }) => {
    if (!state.MemberID) return void toLoginFun()
    const reply = await submit('申请中...', wish, applyToJoin)
    if (reply && !isConnected) initWs()
    return reply
  }
}
