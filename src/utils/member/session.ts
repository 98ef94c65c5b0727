import { watch } from 'vue'
import { getJoinedChatGroups } from '../../api/talk/joined-groups'
import { bindClient, unbindClient } from '../../api/member/client'
import { getProfileDetail, type MemberBasicInfo } from '../../api/member/member'
import { showModal } from '../../platform/dialogs'
import { open, redirect, relaunch, renewPages, replaceAll, topOpenPage } from '../../platform/pages'
import type { Path, Route } from '../../routes'
import { routeText, type Query, type QueryInput } from '../../platform/route-text'
import { getStorage, removeStorage, setStorage, storageKeys } from '../../platform/storage'
import { restartApp } from '../../platform/system'
import { isOutdated, setState, setStates, state, type GlobalState } from '../../store'
import { deviceInfo } from './device'
import { withCollectorNumber } from '../farm/gather'

/** Who is signed in on this phone, and every way out. */

const loginRoutes: Route[] = [
  'page-person/login/login-code/login-code',
  'page-person/login/login-accredit/login-accredit'
]

/** The sign-in screen that this phone and the service's setting ask for. */
export function loginRoute(defaultLoginPage: number = state.DefaultLoginPage): Route {
  return loginRoutes[state.DeviceType === 'h5' || Number(defaultLoginPage) === 1 ? 0 : 1]!
}

const isSigningIn = () => loginRoutes.some(route => route === topOpenPage()?.route)

/** Who shared the link of a screen has invited him who opens it. */
export function keepInviter({ InviterMemberID }: Query): void {
  if (InviterMemberID) setState('InviterMemberID', Number(InviterMemberID) || 0)
}

/** Signing in leads back to the screen that is on top now. */
function rememberPage(): void {
  const page = topOpenPage()
  if (page && !isSigningIn()) setState('JumpUrl', routeText(page.route, page.options))
}

/**
 * The login gate: call it when `MemberID` is not set, and stop. A tap opens the sign-in screen on top; a screen that
 * cannot be shown without a member is replaced by it, or the whole stack is, so that "back" does not meet the gate again.
 */
export function toLoginFun(how: 'open' | 'redirect' | 'relaunch' = 'open', { keepJumpUrl = false } = {}): void {
  if (isSigningIn()) return
  if (!keepJumpUrl) rememberPage()
  ;({ open, redirect, relaunch })[how](loginRoute())
}

/** Opens a screen that needs a member; a guest signs in first. */
export function openForMember(path: Path, query?: QueryInput): void {
  if (state.MemberID) open(path, query)
  else toLoginFun()
}

/** What nobody has who is not signed in. A state key that holds something of the member's own belongs here. */
const nobody = (): Partial<GlobalState> => ({
  MemberID: 0,
  NotificationCount: 0,
  Membership: 0,
  IsTeacher: 0,
  IsNewMember: 0,
  LastLoginTime: '',
  TeacherInfo: {},
  ServiceRoleIDList: [],
  adressRecordInfo: {},
  ImDomain: null,
  ImUser: null,
  ImPass: null,
  ImService: null,
  curNickName: '',
  curImagePath: '',
  CollectorRolePrivilege: {},
  PopupCampaignTopicList: [],
  TeacherID: null,
  ControlsCoreOrderID: 0,
  IsCanSpecialInvoice: 0,
  shareTab: null,
  refreshList: null,
  followShare: null,
  isCreatedRecord: false
})
/** Storage entries that go with the member. One that a screen keeps for him belongs here. */
const signOutStorageKeys = [
  'endTimeStamp',
  'currentActivityList',
  'OriginElementList',
  'redeemSwitch',
  'SystemConfigData',
  'checkGather',
  'IsInvoicingOrder'
]

/**
 * Begins anew as who is signed in by now, when another tab has changed that. It may still be writing. What the service
 * says of this tab's member signs nobody out until then.
 */
let following: ReturnType<typeof setTimeout> | undefined
export function followOtherTab(): void {
  clearTimeout(following)
  following = setTimeout(() => {
    if (isOutdated()) restartApp()
  }, 1000)
}

/** Removes what is stored for the member. An expired session keeps it, because the same member signs in again. */
function removeMemberStorage(): void {
  // The "chat_" entries mark the group announcements that he has read.
  for (const key of [...signOutStorageKeys, ...storageKeys().filter(each => each.startsWith('chat_'))])
    removeStorage(key)
}

/** When somebody was last signed in or out. */
let lastChange = 0
watch(
  () => state.MemberID,
  () => {
    lastChange = performance.now()
  },
  { flush: 'sync' }
)

/**
 * The service no longer knows him who asked `since` then. That says nothing of who has signed in later, be it himself,
 * and several refused requests lead to one redirect.
 */
export function gotoLogin(since: number): void {
  if (since < lastChange || isSigningIn()) return
  if (isOutdated()) return followOtherTab()
  interrupt()
}

/** Signing in leads back to where he is now. */
function interrupt(): void {
  setStates(nobody())
  if (isSigningIn()) return
  rememberPage()
  replaceAll(loginRoute())
}

const unbindPhone = () =>
  unbindClient({ ClientSign: getStorage('deviceId') ?? '', ClientID: getStorage('ClientID') ?? '' }).catch(() => {})

/** The full local sign-out: this phone gets no more of the member's push messages either. */
export function signOut(): void {
  void unbindPhone()
  setStates(nobody())
  removeMemberStorage()
  // Whom the service has signed out finds them again.
  removeStorage('unsentTexts')
  renewPages()
}

/** Signs out because the service, or a push message, says so. */
export function clearInfo(IsOutLogin?: number, OutLoginHint?: string): void {
  if (isOutdated()) return followOtherTab()
  void unbindPhone()
  removeMemberStorage()
  interrupt()
  // A dialog goes with its screen: this one belongs to the sign-in.
  if (IsOutLogin === 1) void showModal({ title: '提示', content: OutLoginHint || '请重新登录', showCancel: false })
}

/** Makes this phone known to the service, which gives it the ClientID of every later request. */
export async function getClientInfo(): Promise<void> {
  const { Data } = await bindClient({
    DeviceType: getStorage('DeviceType') ?? '',
    ClientSign: getStorage('deviceId') ?? '',
    PushClientID: getStorage('PushClientID') ?? '',
    DeviceInfo: deviceInfo()
  })
  if (Data?.ClientID) setStorage('ClientID', Data.ClientID)
}

/** The ClientID, without which nobody can sign in: a start on a bad line may not have got it. */
export async function requireClientID(): Promise<number | string> {
  if (!getStorage('ClientID')) await getClientInfo()
  return getStorage('ClientID') ?? ''
}

/** Keeps what the service tells of the person for every screen. To a guest it may repeat what it knew of the last member. */
export function keepBasicInfo({
  CollectorRolePrivilege,
  CampaignTopicList,
  PopupCampaignTopicList
}: Partial<MemberBasicInfo>): void {
  setStates({
    CollectorRolePrivilege: state.MemberID && CollectorRolePrivilege ? withCollectorNumber(CollectorRolePrivilege) : {},
    CampaignTopicList: CampaignTopicList ?? [],
    PopupCampaignTopicList: PopupCampaignTopicList ?? []
  })
}

/** The name and picture under which the member writes. */
export async function getMemberInfo(): Promise<void> {
  const { MemberID } = state
  if (!MemberID) return
  const { Nickname, ImagePath } = (await getProfileDetail()).Data.MemberDetail
  if (state.MemberID === MemberID) setStates({ curNickName: Nickname, curImagePath: ImagePath })
}

/** The newest group message counts as seen when a teacher opens the app or signs in. */
export async function groupMessage(): Promise<void> {
  const { MemberID } = state
  const { Status, Data } = await getJoinedChatGroups()
  if (Status === 'Success' && Data?.length && state.MemberID === MemberID)
    setState('LatestNewsId', Data[0]!.LastMessage?.ChatGroupMessageID ?? 0)
}
