import { reactive } from 'vue'
import { readCredential, writeCredential } from './platform/credential'
import { getStorage, setStorage } from './platform/storage'
import type { CampaignTopic, CollectorRolePrivilege, TeacherInfo } from './api/member/member'
import type { DeliveryAddress } from './api/orders/address'
import type { PositionData } from './api/member/location'

/** All keys of the shared state with their defaults. Read `state`, and write with `setState`. */
const defaults = {
  // The signed-in member. Without a `MemberID`, or with 0, nobody is signed in.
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
  /** the member who shared the last opened link */
  InviterMemberID: 0,
  OpenID: '',
  UnionID: '',
  outsideAppInfo: {} as Record<string, unknown>,
  /** the route that signing in leads back to, with its query */
  JumpUrl: '',
  /** 1: sign in with an SMS code; otherwise with one key */
  DefaultLoginPage: 0,

  // Messaging
  ImUser: null as string | null,
  ImPass: null as string | null,
  ImDomain: null as string | null,
  /** sub-domain of the group rooms */
  ImService: null as string | null,
  /** 1: messaging is on, and the customer service answers in the app; 2: it answers in an external chat */
  IsOpenfireCustomerService: null as number | null,
  NotificationCount: 0,
  LatestNewsId: null as number | null,
  /** screens above a group chat or consultation show a button back to it; false after an order */
  isCreatedRecord: false,

  // The device and its screen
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
  /** 1: an SMS code needs an image captcha */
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

  // Position
  longitude: null as string | null,
  latitude: null as string | null,
  PositionData: null as PositionData | null,
  /** the position comes from the device, not from its IP address */
  IsPositioning: false,

  // Data that one screen leaves for another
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
  /** seconds counter for the add-to-desktop guide, which no screen shows; -1: never again */
  globalWaitTime: 0,
  validateTime: 120
}

export type GlobalState = typeof defaults

const storageKey = 'hoteKeyData'
/** These keys are not stored here. `ImPass` is stored in encrypted form, see `credential.ts`. */
const notStored = new Set<string>(['JumpUrl', 'ControlsCoreOrderID', 'ImPass'])
const fixed = new Set<string>(['NavigationHeight'])

type StateMap = Record<string, unknown>

function readStored(): StateMap {
  const stored = getStorage<StateMap>(storageKey)
  return stored && typeof stored === 'object' && !Array.isArray(stored) ? stored : {}
}

/** Returns the stored values. Empty ones (null, 0, false, empty text) are replaced by the defaults. */
function restore(): GlobalState {
  const stored = readStored()
  const restored = Object.entries(defaults).map(([name, initial]) => {
    const value = notStored.has(name) || fixed.has(name) ? undefined : stored[name]
    if (typeof initial === 'boolean') return [name, Boolean(value)]
    return [name, value || initial]
  })
  return Object.fromEntries(restored) as GlobalState
}

const store = reactive(restore())
export const state: Readonly<GlobalState> = store

/** True if another browser tab has signed a member in or out. */
export const isOutdated = () => (Number(readStored().MemberID) || 0) !== (store.MemberID || 0)

/** Reads the stored messaging password, and tries again until it succeeds. `isLost` is called if its key no longer exists. */
export async function restoreCredential(isLost: () => void = () => {}): Promise<void> {
  const { MemberID } = store
  const isMissing = () => store.MemberID === MemberID && !store.ImPass
  for (let wait = 500; isMissing(); wait = Math.min(wait * 2, 30000)) {
    try {
      const secret = await readCredential(isLost)
      if (isMissing()) store.ImPass = secret
      return
    } catch (error) {
      console.error('credential', error)
      await new Promise(resolve => setTimeout(resolve, wait))
    }
  }
}

/** Sets a key, or a field within it by a dotted path, and stores the value. */
export function setState<Name extends keyof GlobalState>(name: Name, value: GlobalState[Name]): void
export function setState(path: `${keyof GlobalState}.${string}`, value: unknown): void
export function setState(path: string, value: unknown): void {
  const [name = '', ...fields] = path.split('.')
  const last = fields.pop()
  const all = store as StateMap
  if (last === undefined) all[name] = value
  else fields.reduce((record, field) => record[field] as StateMap, all[name] as StateMap)[last] = value
  storeKeys([name])
}

/** Sets several keys and stores them. */
export function setStates(values: Partial<GlobalState>): void {
  Object.assign(store, values)
  storeKeys(Object.keys(values))
}

function storeKeys(names: string[]): void {
  if (names.includes('ImPass')) void writeCredential(store.ImPass)
  const stored = names.filter(name => !notStored.has(name)).map(name => [name, (store as StateMap)[name] ?? null])
  if (stored.length) setStorage(storageKey, { ...readStored(), ...Object.fromEntries(stored) })
}
