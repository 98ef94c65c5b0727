import { h, type Component } from 'vue'
import Tabbar from './components/page/Tabbar.vue'
import type { RouteSettings } from './platform/page'
import type { PageTable } from './platform/pages'
import IndexPage from './pages/index/index.vue'
import { state } from './store'
import { tabs } from './utils/tabs'

/** The app's screens by folder; "note" is short for "note/note". Other paths open nothing. */
const folders = {
  pages: `
    index share mall message/teacherMessage/teacherMessage message/userMessage/userMessage my`,
  'page-module': `
    promotion-second-page topic-list mass-topic mass-cart mass-order gift-topic plan-topic product-promotion-type
    product-detail evaluate-detail agreement-detail computed-list computed element-computed invite invite-record
    invite-poster experience/experience-order experience/experience-list`,
  'page-share': `
    note share-detail personal-home crop-home record-farming picture-preview mode-share note-detail audio-frequency
    audio-frequency/audio-frequency-collect video-Introduction weather weather-detail add-grid weather-list
    early-warning subscribe-weather search`,
  'page-exchange': `
    chat preview-image-video consult session chat-record chat-member group-member exchange seek approval comment
    group-announcement group-code group-list group-search group-set info-set invite-group notice-list message`,
  'page-person': `
    redeem redeem/creat-order-redeem redeem/redeem-order login/login-accredit/login-accredit login/login-code/login-code search about-platform
    change-phone follow follow-crop member-rank member-rules my-group point-account point-detail point-rules setting
    statistics user-info webview plan my-income my-income/income-detail my-service delete-account suggestion
    success-tips identify`,
  'page-mall': `
    address address-detail search web-Introduce comment-center comment-detail size-detail product-evaluate
    agreement-detail browse-history bulletin-notice coupon coupon-center coupon-exchange favorite logistics-log
    notice-detail order-detail order-list order-snapshot snapshot-detail payment-success pay-order pay-underline
    product-list product-type creat-order shopcart`,
  'page-sales': `
    aftersale-detail work-order-detail aftersale-service aftersale-speed apply-goods select-service-type
    write-return-info order-payment order-result recharge-payment recharge-result my-account my-account/withdrawal
    my-account/withdrawal-detail my-account/transaction my-account/authentication my-account/bank-account
    my-account/add-bankCard my-account/withdrawal-application my-account/to-examine my-account/recharge
    my-account/recharge-manage my-account/recharge-detail my-account/offline-payment my-account/payment-method
    my-account/recharge-authentication my-account/payment-success search-diary`,
  'page-invoice': `
    invoice-apply invoice-corpuscle invoice-create invoice-detail invoice-detail-replace invoice-detail-return
    invoice-history invoice-multiple invoice-management invoice-order invoice-original invoice-return
    invoice-special-audit invoice-special-wait invoice-title invoice-title-detail invoive-commodity more-goods`,
  'page-gather': `
    gather-index gather-list takephoto-ask gather-record record-detail picture-manage picture-detail to-apply
    apply-progress task-detail other-ill receive-gifts upload-picture shirt-index shirt-upload shirt-progress
    shirt-progress/receive-book shirt-select`
} as const

type Words<Text extends string> = Text extends `${infer Word}${' ' | '\n'}${infer Rest}` ? Word | Words<Rest> : Text
type File<Name extends string> = Name extends `${string}/${string}` ? Name : `${Name}/${Name}`
/** The route of a screen, such as "page-person/follow/follow". */
export type Route = {
  [Root in keyof typeof folders]: `${Root}/${File<Exclude<Words<(typeof folders)[Root]>, '' | '\n'>>}`
}[keyof typeof folders]
/** A screen's address. A path with a query is only checked when it is opened. */
export type Path = Route | `/${Route}` | `/${string}?${string}`
/** The names of the screens in one folder. */
export type ScreenIn<Folder extends string, Any = Route> = Any extends `${Folder}/${infer Name}` ? Name : never

export const routes = Object.entries(folders).flatMap(([root, names]) =>
  names
    .trim()
    .split(/\s+/)
    .map(name => `${root}/${name.includes('/') ? name : `${name}/${name}`}` as Route)
)

const settings: Record<string, RouteSettings> = {
  'page-module/mass-topic/mass-topic': { pullsDown: true },
  'page-module/gift-topic/gift-topic': { pullsDown: true },
  'page-module/plan-topic/plan-topic': { pullsDown: true },
  'page-module/experience/experience-list': { pullsDown: true },
  'page-exchange/preview-image-video/preview-image-video': { isDark: true },
  'page-share/audio-frequency/audio-frequency': { isDark: true },
  'page-share/audio-frequency/audio-frequency-collect': { isDark: true },
  'page-share/picture-preview/picture-preview': { isDark: true },
  'page-share/video-Introduction/video-Introduction': { isDark: true },
  'page-gather/gather-list/gather-list': { pullsDown: true },
  'page-person/redeem/redeem': { pullsDown: true }
}
const routeSet = new Set<string>(routes)

/** Shows the tab bar while a tab is loading, so that the user can switch to another one. */
function tabSettings(route: string): RouteSettings {
  const [root, subject] = route.split('/')
  return {
    isTab: true,
    foot: () => h(Tabbar, { selectIndex: tabs.findIndex(({ url }) => url.startsWith(`/${root}/${subject}/`)) })
  }
}

/**
 * The `screens.ts` of each folder lists its screens. These lists are loaded when needed, because they contain the names of all
 * their chunks, which would make the first download larger.
 */
const lists = import.meta.glob<{ default: Record<string, (() => Promise<{ default: Component }>) | undefined> }>(
  './page*/screens.ts'
)
async function loadScreen(route: string): Promise<Component> {
  const [root] = route.split('/')
  const { default: screens } = await lists[`./${root}/screens.ts`]!()
  return (await screens[`./${route.slice(root!.length + 1)}.vue`]!()).default
}

const entry = 'pages/index/index'

export const pageTable: PageTable = {
  entry,
  settings: route =>
    routeSet.has(route) ? (settings[route] ?? (route.startsWith('pages/') ? tabSettings(route) : {})) : undefined,
  /** Only the home tab is part of the main bundle. */
  atHand: route => (route === entry && state.Membership !== 1 ? IndexPage : undefined),
  async fetch(route) {
    if (route !== entry) return loadScreen(route)
    // Load the teacher's part first, so that the home tab does not jump when it appears.
    await import('./pages/index/TeacherDesk.vue').catch(() => {})
    return IndexPage
  }
}
