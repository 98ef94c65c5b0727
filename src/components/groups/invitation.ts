import { routeText } from '../../platform/route-text'
import { state } from '../../store'
import { staticImage } from '../../utils/pictures'
import { $appShare } from '../../utils/share'

/** Returns the share card that invites others to a group. */
export const invitationCard = (ChatGroupID: number | string, GroupName = '') => ({
  title: `${state.curNickName}邀您加入${GroupName}`,
  imageUrl: staticImage('app_share_group.jpg'),
  path: routeText('/page-exchange/invite-group/invite-group', { ChatGroupID, InviterMemberID: state.MemberID })
})

export function invite(ChatGroupID: number | string, GroupName?: string): void {
  const { path, ...card } = invitationCard(ChatGroupID, GroupName)
  void $appShare({ ...card, miniProgram: { path } })
}
