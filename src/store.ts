import { reactive } from 'vue'
import { readCredential, writeCredential } from './platform/credential'
import { getStorage, setStorage } from './platform/storage'
import type { CampaignTopic, CollectorRolePrivilege, TeacherInfo } from './api/member/member'
import type { DeliveryAddress } from './api/orders/address'
import type { PositionData } from './api/member/location'

/** Every key of the app's shared state with its default. Screens read `state` and write through `setState`. */
const defaults = {
  // Who is signed in. A MemberID that is absent or 0 means nobody.
  MemberID: undefined as number | undefined,
  MobileNumber: undefined as string | undefined,
  /** -1 not yet known, 0 farmer, 1 teacher */
  Membership: -1 as -1 | 0 | 1,
  TeacherInfo: null as Partial<TeacherInfo> | null,
  ServiceRoleIDList: [] as number[],
  IsTeacher: null as number | null,
  IsNewMember: null as number | null,
  LastLoginTime: null as string | null,
  curNickName: null as string | null,
  curImagePath: null as string | null,
  CollectorRolePrivilege: {} as Partial<CollectorRolePrivilege>,
  /** Who shared the link that opened the app. */
  InviterMemberID: 0,
  OpenID: '',
  UnionID: '',
  outsideAppInfo: {} as Record<string, unknown>,
  /** Where signing in leads back to: a route with its query. */
  JumpUrl: '',
  /** 1: sign in by SMS code; else by one key. */
  DefaultLoginPage: 0,

  // Messaging
  ImUser: null as string | null,
  ImPass: null as string | null,
  ImDomain: null as string | null,
  /** Sub-domain of the group rooms. */
  ImService: null as string | null,
  /** 1: the app's own customer service; 2: an outside chat. */
  IsOpenfireCustomerService: null as number | null,
  NotificationCount: 0,
  LatestNewsId: null as number | null,
  /** A group chat or consultation is open below. */
  isCreatedRecord: false,

  // The device and the layout that follows from it
  DeviceType: 'h5',
  platform: 'ios',
  statusBarHeight: 0,
  NavBarHeight: 0,
  topSafeHeight: 0,
  navPaddingTop: '80rpx',
  NavigationHeight: '80rpx',
  windowHeight: 0,
  windowWidth: 0,

  // Configuration and theme of the service
  platformTitle: '',
  platformSlogon: '',
  PlatformRecord: '',
  CustomerTag: 0,
  SourceDomainName: '',
  IsInvoiceRequireExtendInfo: 0,
  /** 1: an SMS code needs an image captcha. */
  IsEnable: 0,
  ThemeConfig: {} as Record<string, string>,
  MasterColor: '',
  ButtonColor: '',
  ButtonAAColor: '',
  ButtonABColor: '',
  ButtonBAColor: '',
  ButtonBBColor: '',
  TagBackgroundColor: '',
  staticImageUrl: '',
  themeImageUrl: '',
  staticMessageCenterImgeUrl: '',
  AttachmentDomainName: '',
  OssDomainName: '',
  MiniLogo: '',
  WhiteMiniLogo: '',

  // Switches of the mall
  ShowCategoryTierTypeID: 0,
  GoodsImageProportion: 0,
  IsEnableInvoice: 0,
  IsSupportScoreMall: 0,
  IsEnableScoreMall: 0,
  IsUseVirtualAssetsVerify: 0,
  IsCanSpecialInvoice: 0 as number | string,

  // Where the member is
  longitude: null as string | null,
  latitude: null as string | null,
  PositionData: null as PositionData | null,
  /** The position comes from the device, not from the network address. */
  IsPositioning: false,

  // What one screen leaves for another
  adressRecordInfo: {} as Partial<DeliveryAddress>,
  ControlsCoreOrderID: 0,
  TeacherID: null as number | null,
  shareTab: null as string | null,
  refreshList: null as { id: number; index: number | '' } | null,
  followShare: null as { id: number; type: number | string } | null,
  IsWeatherOperate: false,
  IsSharePrice: false,
  IsTabbarPage: false,
  globalNoticeID: 0,
  PopupCampaignTopicList: [] as CampaignTopic[],
  CampaignTopicList: [] as CampaignTopic[],
  /** Seconds until the add-to-desktop guide; -1: never again. */
  globalWaitTime: 0,
  validateTime: 120
}

export type GlobalState = typeof defaults

const storageKey = 'hoteKeyData'
/** These start anew each time; ImPass has the secure entry. */
const notKept = new Set<string>(['JumpUrl', 'ControlsCoreOrderID', 'ImPass'])
const fixed = new Set<string>(['NavigationHeight'])

type StateMap = Record<string, unknown>

function readKept(): StateMap {
  const kept = getStorage<StateMap>(storageKey)
  return kept && typeof kept === 'object' && !Array.isArray(kept) ? kept : {}
}

/** A stored value counts unless it is null, 0, false or the empty text. */
function restore(): GlobalState {
  const kept = readKept()
  const restored = Object.entries(defaults).map(([name, initial]) => {
    const value = notKept.has(name) || fixed.has(name) ? undefined : kept[name]
    if (typeof initial === 'boolean') return [name, Boolean(value)]
    return [name, value || structuredClone(initial)]
  })
  return Object.fromEntries(restored) as GlobalState
}

const store = reactive(restore())
export const state: Readonly<GlobalState> = store

/** Whether another tab, which writes to the same storage, has signed somebody in or out since. */
export const isOutdated = () => (Number(readKept().MemberID) || 0) !== (store.MemberID || 0)

/** The messaging password comes from its secure entry, as soon as the phone gives it. `isLost` runs when it is gone for good. */
export async function restoreCredential(isLost: () => void = () => {}): Promise<void> {
  const { MemberID } = store
  const isHis = () => store.MemberID === MemberID && !store.ImPass
  for (let wait = 500; isHis(); wait = Math.min(wait * 2, 30000)) {
    try {
      const secret = await readCredential(isLost)
      if (isHis()) store.ImPass = secret
      return
    } catch (error) {
      console.error('credential', error)
      await new Promise(resolve => setTimeout(resolve, wait))
    }
  }
}

/** Writes a key, or a field within one by its dotted path. The value survives a restart. */
export function setState<Name extends keyof GlobalState>(name: Name, value: GlobalState[Name]): void
export function setState(path: `${keyof GlobalState}.${string}`, value: unknown): void
export function setState(path: string, value: unknown): void {
  const [name = '', ...fields] = path.split('.')
  const last = fields.pop()
  const all = store as StateMap
  if (last === undefined) all[name] = value
  else fields.reduce((record, field) => record[field] as StateMap, all[name] as StateMap)[last] = value
  keep([name])
}

/** Writes several keys at once. */
export function setStates(values: Partial<GlobalState>): void {
  Object.assign(store, values)
  keep(Object.keys(values))
}

function keep(names: string[]): void {
  if (names.includes('ImPass')) void writeCredential(store.ImPass)
  const kept = names.filter(name => !notKept.has(name)).map(name => [name, (store as StateMap)[name] ?? null])
  if (kept.length) setStorage(storageKey, { ...readKept(), ...Object.fromEntries(kept) })
}
