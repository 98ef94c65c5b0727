import { watch } from 'vue'
import type { DeviceInfo } from './api/member/client'
import {
  getBasicParams,
  getLogo,
  getMallFunctionList,
  getSystemTheme,
  type BasicParams,
  type SystemTheme
} from './api/member/config'
import { getIfImageCode, getLoginType } from './api/member/login'
import { getMemberBasicInfo } from './api/member/member'
import { request, TransportError } from './platform/network'
import { getPermission } from './platform/permissions'
import { relaunch, topOpenPage } from './platform/pages'
import type { Path } from './routes'
import { getPushClientId, onPushTap, type PushPayload } from './platform/push'
import { getStorage, setStorage } from './platform/storage'
import {
  describePhone,
  getSystemInfo,
  onForegroundReturn,
  onNetworkReturn,
  onOtherTab,
  restartApp,
  setBadge
} from './platform/system'
import { quietly, tellRefusal } from './request'
import { restoreCredential, setState, setStates, state } from './store'
import { getTopicActivityFun } from './utils/goods/campaigns'
import { $getCoordinate, getWeather, locateByNetwork } from './utils/farm/position'
import { retrying } from './platform/retry'
import {
  clearInfo,
  followOtherTab,
  getClientInfo,
  getMemberInfo,
  groupMessage,
  keepBasicInfo
} from './utils/member/session'
import { $getVersionInfo } from './utils/member/version'
import { loadShareConfig } from './utils/posts/share-config'
import { connectLine, keepLine } from './utils/chat/line'

/** The start of the app. The first screen loads at the same time and does not wait for these steps. */

/** Reset at each start, so that every prompt can be shown once per run. */
const promptFlags = {
  isHasShowTipsSign: 0,
  FestivalShowTipsSign: 0,
  showNetworkHint: true,
  NetworkHint: true,
  Audioprompt: true,
  cameraPermission: true,
  documentReadPermission: true,
  recordingPermission: true,
  documentWritePermission: true
}

/** What the home tab exposes: the data of its weather card. */
interface WeatherScreen {
  TodayWeather: unknown
}

export function onLaunch(): void {
  unwaited(() => onPushTap(openPushed))
  for (const [flag, value] of Object.entries(promptFlags)) setStorage(flag, value)
  recordDevice()
  void restoreCredential(() => clearInfo(1, '登录已失效，请重新登录')).then(connectLine)
  void runSteps()
  // Another browser tab may have signed in or out. A suspended tab gets no storage events, so check on return too.
  onOtherTab(followOtherTab)
  onForegroundReturn(followOtherTab)
  // Signing out clears the share settings: load them again.
  watch(
    () => state.MemberID,
    MemberID => {
      if (!MemberID) unwaited(loadShareConfig)
    }
  )
  for (const onReturn of [onNetworkReturn, onForegroundReturn]) {
    onReturn(() => {
      keepLine()
      void runSteps()
    })
  }
}

/** Opens the screen of a tapped push message, or signs out if the message demands it. */
function openPushed({ IsOutLogin, OutLoginHint, PagePath }: PushPayload): void {
  if (Number(IsOutLogin) === 1) clearInfo(1, OutLoginHint)
  else if (PagePath) relaunch(PagePath as Path)
}

type Step = () => Promise<unknown>

/**
 * The remaining steps of the start, in order. If the service refuses a step, the others still run, and its values stay
 * as they were stored by an earlier run. It runs again when the network or the app returns.
 */
let steps: Step[] = [registerPhone, beginPush, getlocation, configure, loadMallSwitches, askTopics, finish]
/** These steps run in parallel, so that the first pictures appear sooner: `configure` loads their addresses. */
const parallelSteps = new Set<Step>([registerPhone, getlocation, configure])
let isRunning = false
const retry = retrying(() => void runSteps())

/** Runs the remaining steps. After a network error they run again after a pause, and whenever the network or the app returns. */
async function runSteps(): Promise<void> {
  if (isRunning) return retry.later()
  isRunning = true
  retry.stop()
  const waiting = steps
  await Promise.all(waiting.filter(step => parallelSteps.has(step)).map(runStep))
  for (const step of waiting) if (!parallelSteps.has(step)) await runStep(step)
  isRunning = false
  // Whether the service offers messaging is only known after `configure`.
  connectLine()
  if (!steps.length) retry.reset()
}

async function runStep(step: Step): Promise<void> {
  try {
    await quietly(step)
    steps = steps.filter(other => other !== step)
  } catch (error) {
    tellFailure(error)
  }
}

/** Logs a failure and shows a refusal. Returns true if it was a network error and will be tried again. */
function tellFailure(error: unknown): boolean {
  console.info('start', String(error))
  tellRefusal(error)
  const isNetworkError = error instanceof TransportError && !error.statusCode
  if (isNetworkError) retry.later()
  return isNetworkError
}

/** Calls `run` without waiting for it. After a network error it is added to the steps, which are tried again. */
function unwaited(run: Step): void {
  quietly(run).catch(error => {
    if (tellFailure(error) && !steps.includes(run)) steps = [...steps, run]
  })
}

async function beginPush(): Promise<void> {
  unwaited(bindPushClient)
}

async function configure(): Promise<void> {
  unwaited(loadShareConfig)
  const theme = getSystemTheme()
  const basicParams = await loadBasicParams()
  unwaited(getCityInfo)
  keepTheme((await theme).Data, basicParams)
}

async function finish(): Promise<void> {
  unwaited(async () => setState('IsEnable', (await getIfImageCode()).Data?.IsEnable ?? 0))
  unwaited(async () => setState('DefaultLoginPage', (await getLoginType()).Data.DefaultLoginPage))
  unwaited(loadLogo)
  unwaited(getUserInfo)
  unwaited(getMemberInfo)
}

/** Kept because `keepTheme` may run later and must not overwrite it with the logo of the basic parameters. */
let logo: { MiniLogo?: string; WhiteMiniLogo?: string } = {}
async function loadLogo(): Promise<void> {
  const { MiniLogo, WhiteMiniLogo } = (await getLogo()).Data
  logo = { ...(MiniLogo && { MiniLogo }), ...(WhiteMiniLogo && { WhiteMiniLogo }) }
  setStates(logo)
}

/** Runs each time the app comes to the foreground, the start included. */
export function onForeground(query: Record<string, string> = {}): void {
  const sharer = Number(query.MemberID)
  if (sharer && sharer !== state.MemberID) setState('InviterMemberID', sharer)
  unwaited(getUserInfo)
  if (state.Membership === 1) unwaited(groupMessage)
  setBadge(0)
}

function recordDevice(): void {
  const system = getSystemInfo()
  if (system.osName === 'ios') {
    // iOS asks for network access after the first start, whose requests have failed by then: restart once. Not on a
    // phone that has been registered before, where the user may be typing.
    onNetworkReturn(() => {
      const hadStart = getStorage('NetworkConnected') || getStorage('ClientID')
      setStorage('NetworkConnected', true)
      if (!hadStart) restartApp()
    })
  }
  setStorage('AppVersion', system.appVersion)
  unwaited($getVersionInfo)
  const topSafeHeight = system.statusBarHeight + 44
  setStates({
    NavBarHeight: 44,
    topSafeHeight,
    windowHeight: system.windowHeight,
    windowWidth: system.windowWidth,
    statusBarHeight: system.statusBarHeight,
    DeviceType: system.osName,
    navPaddingTop: `${topSafeHeight}px`,
    isCreatedRecord: false,
    platform: system.platform
  })
  setStorage('DeviceType', system.osName)
  setStorage('deviceId', system.deviceId)
}

/** Registers the phone at the service, with what it says about itself. */
async function registerPhone(): Promise<void> {
  const { deviceType, platform, osName } = getSystemInfo()
  const device: DeviceInfo = {
    ...(await describePhone()),
    DeviceType: deviceType,
    Platform: platform,
    OsName: osName
  }
  setStorage('DeviceInfo', JSON.stringify(device))
  await quietly(getClientInfo)
}

/** Tells the service the push id, once the phone has one. */
async function bindPushClient(): Promise<void> {
  setStorage('PushClientID', await getPushClientId())
  await quietly(getClientInfo)
}

async function getlocation(): Promise<void> {
  const permission = state.IsPositioning && state.longitude ? await getPermission('geolocation') : 'denied'
  // The stored position was measured by the phone, which is more exact than the position of its IP address.
  if (permission === 'authorized') {
    // Wait for the new position: a slow reply for the old one could arrive last and stay.
    const locate = async () => (await import('./utils/farm/device-position')).$getLocation()
    return unwaited(() => locate().finally(describePlace))
  }
  if (permission === 'denied') setState('IsPositioning', false)
  // iPhones ask for the permission in each run. Until then the position of the last run stays.
  if (permission === 'not determined' || (await quietly(locateByNetwork))) describePlace()
}

function describePlace(): void {
  unwaited(async () => {
    const weather = await getWeather()
    const top = topOpenPage<WeatherScreen>()
    if (weather && top?.route === 'pages/index/index' && top.exposed) top.exposed.TodayWeather = weather
  })
  unwaited($getCoordinate)
}

async function loadBasicParams(): Promise<BasicParams> {
  const { Data } = await getBasicParams()
  const {
    WXCustomerServiceUrl,
    CustomerTag,
    WXCustomerServiceCorpID,
    PlatformRecord,
    IsInvoiceRequireExtendInfo,
    SourceDomainName,
    IsOpenfireCustomerService
  } = Data
  for (const [entry, value] of Object.entries({
    basicParams: Data,
    WXCustomerServiceUrl,
    CustomerTag,
    WXCustomerServiceCorpID,
    platformTitle: Data.Title
  })) {
    setStorage(entry, value)
  }
  setStates({
    platformTitle: Data.Title,
    platformSlogon: Data.Slogon,
    CustomerTag,
    PlatformRecord,
    IsInvoiceRequireExtendInfo,
    SourceDomainName,
    IsOpenfireCustomerService
  })
  return Data
}

/** Loads the region list for the area pickers. An empty reply keeps the stored list. */
async function getCityInfo(): Promise<void> {
  const { text } = await request(`${state.SourceDomainName}/system/logistics/citys.json`)
  let regions: unknown
  try {
    regions = JSON.parse(text)
  } catch {
    // Not JSON: a provider's login page, or a truncated file.
    throw new TransportError('request:fail not the regions')
  }
  if (Array.isArray(regions) && regions.length) setStorage('cityData', regions)
}

function keepTheme(Data: SystemTheme, basicParams: BasicParams): void {
  setStorage('systemTheme', Data)
  if (!Data.ThemeInfo) return
  const { ThemeConfigMap, ThemeImageVisitPath, ThemeImagePath } = Data.ThemeInfo
  const { SourceDomainName, AttachmentDomainName, OssDomainName, MiniLogo } = basicParams
  const { MasterColor, ButtonColor, ButtonAAColor, ButtonABColor, ButtonBAColor, ButtonBBColor, TagBackgroundColor } =
    ThemeConfigMap
  setStates({
    ThemeConfig: { ...ThemeConfigMap },
    staticImageUrl: `${SourceDomainName}/${Data.Config.BusinessName}/static/`,
    AttachmentDomainName,
    OssDomainName,
    MiniLogo,
    themeImageUrl: `${ThemeImageVisitPath === 'src' ? `${SourceDomainName}/` : AttachmentDomainName}${ThemeImagePath}/`,
    staticMessageCenterImgeUrl: SourceDomainName,
    MasterColor,
    ButtonColor,
    ButtonAAColor,
    ButtonABColor,
    ButtonBAColor,
    ButtonBBColor,
    TagBackgroundColor,
    ...logo
  })
}

/** A failure is ignored: every screen that shows campaigns loads them itself. */
async function askTopics(): Promise<void> {
  await getTopicActivityFun().catch(() => {})
}

async function loadMallSwitches(): Promise<void> {
  const { Data } = await getMallFunctionList()
  const {
    ShowCategoryTierTypeID,
    GoodsMainImageWidth,
    GoodsMainImageHeight,
    IsEnableIdentification,
    IsEnableInvoice,
    IsSupportScoreMall,
    IsEnableScoreMall,
    IsUseVirtualAssetsVerify
  } = Data
  setStorage('IsEnableIdentification', IsEnableIdentification)
  setStates({
    ShowCategoryTierTypeID,
    GoodsImageProportion: GoodsMainImageWidth / GoodsMainImageHeight,
    IsEnableInvoice,
    IsSupportScoreMall,
    IsEnableScoreMall,
    IsUseVirtualAssetsVerify
  })
}

async function getUserInfo(): Promise<void> {
  const { MemberID } = state
  const { Data } = await getMemberBasicInfo()
  // The member has changed since the request: drop the reply.
  if (!Data || state.MemberID !== MemberID) return
  keepBasicInfo(Data)
  if (!MemberID) setState('Membership', 0)
  else if ([2, 3].includes(Data.MemberStatusID) || Data.IsOutLogin === 1) clearInfo(Data.IsOutLogin, Data.OutLoginHint)
  else if (Data.TeacherInfo)
    setStates({ Membership: Object.keys(Data.TeacherInfo).length ? 1 : 0, TeacherInfo: Data.TeacherInfo })
}
