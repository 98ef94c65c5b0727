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
import { keepLine } from '../chat/line'

/** Returns the fields that every sign-in request contains. */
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
 * Signs the member in on this phone. `greet` runs when his profile has been loaded or has failed to load. Errors in the
 * other requests are ignored too: he is signed in anyway.
 */
export async function applyLoginResult(result: LoginResult, greet: () => void): Promise<void> {
  const { MemberID } = result
  const TeacherInfo = result.TeacherInfo ?? {}
  const Membership = Object.keys(TeacherInfo).length ? 1 : 0
  for (const name of memberStates) setState(name, result[name])
  setStates({ TeacherInfo, Membership })
  // The screens below show what a guest sees.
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
  void quietly(uploadGuestHistory)
}

/**
 * Leaves the sign-in screen for the one that required signing in. The last parameter is the query of the sign-in screen: an
 * invitation names the next screen in it.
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
  // If that screen is just below, `leave` must replace it and not the sign-in screen: otherwise it would be open twice.
  if (leave === redirect && isBelow) back()
  // `redirect` returns false for a tab.
  const isBack = isMall ? switchTab(JumpUrl) : leave(JumpUrl, { isLoginPageJump: 1 }) || switchTab(JumpUrl)
  if (!isBack) relaunch('/pages/index/index')
}
