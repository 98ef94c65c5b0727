import { watch } from 'vue'
import { getJoinedChatGroups } from '../../api/chat/joined-groups'
import { bindClient, unbindClient } from '../../api/member/client'
import { getProfileDetail, type MemberBasicInfo } from '../../api/member/member'
import { showModal } from '../../platform/dialogs'
import { open, redirect, relaunch, renewPages, replaceAll, topOpenPage } from '../../platform/pages'
import { hasOperatorServices } from '../../platform/phone'
import type { Path, Route } from '../../routes'
import { routeText, type Query, type QueryInput } from '../../platform/route-text'
import { getStorage, removeStorage, setStorage, storageKeys } from '../../platform/storage'
import { restartApp } from '../../platform/system'
import { isOutdated, setState, setStates, state, type GlobalState } from '../../store'
import { deviceInfo } from './device'
import { withCollectorNumber } from '../farm/gather'

// The member who is signed in on this phone, the way to the sign-in screen, and signing out.

const loginRoutes: Route[] = [
  'page-person/login/login-code/login-code',
  'page-person/login/login-accredit/login-accredit'
]

/** Returns the sign-in screen for this phone and the service's setting. */
export function loginRoute(defaultLoginPage: number = state.DefaultLoginPage): Route {
  return loginRoutes[!hasOperatorServices || Number(defaultLoginPage) === 1 ? 0 : 1]!
}

/** True while the sign-in screen is on top. */
export const isSigningIn = () => loginRoutes.some(route => route === topOpenPage()?.route)

/** Stores the member who has shared the link of a screen: he counts as the inviter of a new member. */
export function keepInviter({ InviterMemberID }: Partial<Query>): void {
  if (InviterMemberID) setState('InviterMemberID', Number(InviterMemberID) || 0)
}

/** Stores the screen on top: signing in returns to it. */
function rememberPage(): void {
  const page = topOpenPage()
  if (page && !isSigningIn()) setState('JumpUrl', routeText(page.route, page.options))
}

/**
 * Sends a guest to the sign-in screen. Call it if `MemberID` is not set, and then return. After a tap, use "open". A screen
 * that a guest cannot see uses "redirect" or "relaunch": otherwise "back" would lead to it and to the sign-in again.
 */
export function toLoginFun(how: 'open' | 'redirect' | 'relaunch' = 'open', { keepJumpUrl = false } = {}): void {
  if (isSigningIn()) return
  if (!keepJumpUrl) rememberPage()
  ;({ open, redirect, relaunch })[how](loginRoute())
}

/** Opens a screen that needs a member. A guest is sent to sign-in instead, which returns to the current screen. */
export function openForMember(path: Path, query?: QueryInput): void {
  if (state.MemberID) open(path, query)
  else toLoginFun()
}

/** The state of a guest. Add every state key that contains data of the member. */
const guestState = (): Partial<GlobalState> => ({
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
/** Storage entries that are removed when the member signs out. Add every entry that contains data of the member. */
const signOutStorageKeys = [
  'endTimeStamp',
  'currentActivityList',
  'OriginElementList',
  'redeemSwitch',
  'SystemConfigData',
  'checkGather',
  'IsInvoicingOrder'
]

let restartTimer: ReturnType<typeof setTimeout> | undefined
/**
 * Restarts the app if another browser tab has signed in or out. Waits a second, because that tab may still be writing its
 * changes.
 */
export function followOtherTab(): void {
  clearTimeout(restartTimer)
  restartTimer = setTimeout(() => {
    if (isOutdated()) restartApp()
  }, 1000)
}

/** Removes the member's data from storage. An expired session keeps it, because the same member signs in again. */
function removeMemberStorage(): void {
  // The "chat_" entries mark the groups whose notice the member has read.
  for (const key of [...signOutStorageKeys, ...storageKeys().filter(each => each.startsWith('chat_'))])
    removeStorage(key)
}

/** Time of the last signing in or out. */
let lastChange = 0
watch(
  () => state.MemberID,
  () => {
    lastChange = performance.now()
  },
  { flush: 'sync' }
)

/**
 * Leads to the sign-in screen after the service has refused a request for lack of a valid session. `since` is the time of
 * the request: nothing happens if somebody has signed in or out since then. So several refused requests lead there only once.
 */
export function gotoLogin(since: number): void {
  if (since < lastChange || isSigningIn()) return
  if (isOutdated()) return followOtherTab()
  requireSignIn()
}

/** Signs out and leads to the sign-in screen, which returns to the current screen. */
function requireSignIn(): void {
  setStates(guestState())
  if (isSigningIn()) return
  rememberPage()
  replaceAll(loginRoute())
}

const unbindPhone = () =>
  unbindClient({ ClientSign: getStorage('deviceId') ?? '', ClientID: getStorage('ClientID') ?? '' }).catch(() => {})

/** Signs out: removes the member's data, and stops his push messages to this phone. */
export function signOut(): void {
  void unbindPhone()
  setStates(guestState())
  removeMemberStorage()
  // `clearInfo` keeps the unsent texts, because the same member may sign in again.
  removeStorage('unsentTexts')
  renewPages()
}

/** Signs out because the service or a push message demands it, or because the messaging password cannot be read. */
export function clearInfo(IsOutLogin?: number, OutLoginHint?: string): void {
  if (isOutdated()) return followOtherTab()
  void unbindPhone()
  removeMemberStorage()
  requireSignIn()
  // Opened last, because a dialog is closed with its screen.
  if (IsOutLogin === 1) void showModal({ title: '提示', content: OutLoginHint || '请重新登录', showCancel: false })
}

/** Registers this phone at the service, and stores the ClientID that every later request contains. */
export async function getClientInfo(): Promise<void> {
  const { Data } = await bindClient({
    DeviceType: getStorage('DeviceType') ?? '',
    ClientSign: getStorage('deviceId') ?? '',
    PushClientID: getStorage('PushClientID') ?? '',
    DeviceInfo: deviceInfo()
  })
  if (Data?.ClientID) setStorage('ClientID', Data.ClientID)
}

/** Returns the ClientID, which signing in requires. Registers the phone if that has failed at the start. */
export async function requireClientID(): Promise<number | string> {
  if (!getStorage('ClientID')) await getClientInfo()
  return getStorage('ClientID') ?? ''
}

/**
 * Stores the campaigns, the roles of teachers who offer free consultations, and the member's rights in photo collection. To
 * a guest, the service may send the rights of the previous member.
 */
export function keepBasicInfo({
  ServiceRoleIDList,
  CollectorRolePrivilege,
  CampaignTopicList,
  PopupCampaignTopicList
}: Partial<MemberBasicInfo>): void {
  setStates({
    ServiceRoleIDList: ServiceRoleIDList ?? state.ServiceRoleIDList,
    CollectorRolePrivilege: state.MemberID && CollectorRolePrivilege ? withCollectorNumber(CollectorRolePrivilege) : {},
    CampaignTopicList: CampaignTopicList ?? [],
    PopupCampaignTopicList: PopupCampaignTopicList ?? []
  })
}

/** Loads the member's nickname and picture. */
export async function getMemberInfo(): Promise<void> {
  const { MemberID } = state
  if (!MemberID) return
  const { Nickname, ImagePath } = (await getProfileDetail()).Data.MemberDetail
  if (state.MemberID === MemberID) setStates({ curNickName: Nickname, curImagePath: ImagePath })
}

/** Marks the newest group message as seen. Called when a teacher opens the app or signs in. */
export async function groupMessage(): Promise<void> {
  const { MemberID } = state
  const { Status, Data } = await getJoinedChatGroups()
  if (Status === 'Success' && Data?.length && state.MemberID === MemberID)
    setState('LatestNewsId', Data[0]!.LastMessage?.ChatGroupMessageID ?? 0)
}
