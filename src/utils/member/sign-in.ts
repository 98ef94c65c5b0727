import type { LoginResult, SignInFields } from '../../api/member/login'
import { getMemberBasicInfo } from '../../api/member/member'
import { back, pageBelow, redirect, relaunch, renewPages, switchTab } from '../../platform/pages'
import type { Path } from '../../routes'
import { parseRoute, routeText, type Query } from '../../platform/route-text'
import { quietly } from '../../request'
import { setState, setStates, state } from '../../store'
import { ownMessagesTab } from '../tabs'
import { uploadGuestHistory } from '../posts/search-history'
import { getClientInfo, getMemberInfo, groupMessage, keepBasicInfo, requireClientID } from './session'
import { keepLine } from '../talk/line'

/** From the service's yes to the screen that the member came from. */

/** What the service is told of a person who signs in, beside his number. */
export async function signInFields(): Promise<SignInFields> {
  const { ProvinceID = '', CityID = '', CountyID = '' } = state.PositionData ?? {}
  return {
    ClientID: await requireClientID(),
    OpenID: state.OpenID,
    UnionID: state.UnionID,
    InviterMemberID: state.InviterMemberID || '',
    ProvinceID,
    CityID,
    CountyID,
    ...state.outsideAppInfo
  }
}

const memberStates = [
  'MemberID',
  'MobileNumber',
  'ImDomain',
  'ImUser',
  'ImPass',
  'ImService',
  'IsTeacher',
  'IsNewMember',
  'LastLoginTime',
  'ServiceRoleIDList'
] as const

/**
 * Makes the person the app's member. `greet` runs as soon as his profile is there, or could not be had: he is signed
 * in either way. The rest follows behind it, each part whether or not the others succeed.
 */
export async function applyLoginResult(result: LoginResult, greet: () => void): Promise<void> {
  const { MemberID } = result
  const TeacherInfo = result.TeacherInfo ?? {}
  const Membership = Object.keys(TeacherInfo).length ? 1 : 0
  for (const name of memberStates) setState(name, result[name])
  setStates({ TeacherInfo, Membership })
  // What lies below was drawn for a guest.
  renewPages()
  void quietly(getMemberInfo)
    .catch(() => {})
    .then(greet)

  await quietly(getMemberBasicInfo).then(
    ({ Data }) => {
      if (state.MemberID === MemberID) keepBasicInfo(Data ?? {})
    },
    () => {}
  )
  void quietly(getClientInfo)
  if (Membership === 1) await quietly(groupMessage).catch(() => {})
  keepLine()
  await quietly(uploadGuestHistory)
}

/**
 * Leaves the sign-in screen for the one that the person was stopped at. `query` is the sign-in screen's: an invitation
 * names its own way back in it.
 */
export function goPageTo(
  leave: typeof redirect | typeof relaunch,
  { isGoback, backRoute, ChatGroupID = '' }: Query
): void {
  const { InviterMemberID } = state
  const JumpUrl = state.JumpUrl.startsWith('/pages/message/') ? ownMessagesTab() : (state.JumpUrl as Path)
  const below = pageBelow()
  if (Number(isGoback) === 1 && backRoute && leave(backRoute as Path, { InviterMemberID, ChatGroupID })) return
  const { route, query } = parseRoute(JumpUrl)
  const isBelow = below && routeText(below.route, below.options) === routeText(route, query)
  const isMall = route === 'pages/mall/mall'
  // The screen that he was stopped at does not need to stand there twice.
  if (leave === redirect && isBelow) back()
  // A tab cannot take another screen's place.
  const isBack = isMall ? switchTab(JumpUrl) : leave(JumpUrl, { isLoginPageJump: 1 }) || switchTab(JumpUrl)
  if (!isBack) relaunch('/pages/index/index')
}
