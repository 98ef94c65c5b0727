import { h, type Component } from 'vue'
import Tabbar from './components/page/Tabbar.vue'
import type { RouteSettings } from './platform/page-life'
import type { PageTable } from './platform/pages'
import IndexPage from './pages/index/index.vue'
import { tabs } from './utils/tabs'

/** The app's screens, by package. A path that is not here opens nothing. */
const packages = {
  pages: `
    index/index share/share mall/mall message/teacherMessage/teacherMessage message/userMessage/userMessage my/my`,
  'page-module': `
    promotion-second-page/promotion-second-page topic-list/topic-list mass-topic/mass-topic mass-cart/mass-cart
    mass-order/mass-order gift-topic/gift-topic plan-topic/plan-topic product-promotion-type/product-promotion-type
    product-detail/product-detail evaluate-detail/evaluate-detail agreement-detail/agreement-detail
    computed-list/computed-list computed/computed element-computed/element-computed invite/invite
    invite-record/invite-record invite-poster/invite-poster experience/experience-order experience/experience-list`,
  'page-share': `
    note/note share-detail/share-detail personal-home/personal-home crop-home/crop-home
    record-farming/record-farming picture-preview/picture-preview mode-share/mode-share note-detail/note-detail
    audio-frequency/audio-frequency audio-frequency/audio-frequency-collect video-Introduction/video-Introduction
    weather/weather weather-detail/weather-detail add-grid/add-grid weather-list/weather-list
    early-warning/early-warning subscribe-weather/subscribe-weather search/search`,
  'page-exchange': `
    chat/chat preview-image-video/preview-image-video consult/consult session/session chat-record/chat-record
    chat-member/chat-member group-member/group-member exchange/exchange seek/seek approval/approval comment/comment
    group-announcement/group-announcement group-code/group-code group-list/group-list group-search/group-search
    group-set/group-set info-set/info-set invite-group/invite-group notice-list/notice-list message/message`,
  'page-person': `
    redeem/redeem redeem/creat-order-redeem redeem/redeem-order login/login-accredit/login-accredit
    login/login-code/login-code search/search about-platform/about-platform change-phone/change-phone follow/follow
    follow-crop/follow-crop member-rank/member-rank member-rules/member-rules my-group/my-group
    point-account/point-account point-detail/point-detail point-rules/point-rules setting/setting
    statistics/statistics user-info/user-info webview/webview plan/plan my-income/my-income my-income/income-detail
    my-service/my-service delete-account/delete-account suggestion/suggestion success-tips/success-tips
    identify/identify`,
  'page-mall': `
    address/address address-detail/address-detail search/search web-Introduce/web-Introduce
    comment-center/comment-center comment-detail/comment-detail size-detail/size-detail
    product-evaluate/product-evaluate agreement-detail/agreement-detail browse-history/browse-history
    bulletin-notice/bulletin-notice coupon/coupon coupon-center/coupon-center coupon-exchange/coupon-exchange
    favorite/favorite logistics-log/logistics-log notice-detail/notice-detail order-detail/order-detail
    order-list/order-list order-snapshot/order-snapshot snapshot-detail/snapshot-detail
    payment-success/payment-success pay-order/pay-order pay-underline/pay-underline product-list/product-list
    product-type/product-type creat-order/creat-order shopcart/shopcart`,
  'page-sales': `
    aftersale-detail/aftersale-detail work-order-detail/work-order-detail aftersale-service/aftersale-service
    aftersale-speed/aftersale-speed apply-goods/apply-goods select-service-type/select-service-type
    write-return-info/write-return-info order-payment/order-payment order-result/order-result
    recharge-payment/recharge-payment recharge-result/recharge-result my-account/my-account my-account/withdrawal
    my-account/withdrawal-detail my-account/transaction my-account/authentication my-account/bank-account
    my-account/add-bankCard my-account/withdrawal-application my-account/to-examine my-account/recharge
    my-account/recharge-manage my-account/recharge-detail my-account/offline-payment my-account/payment-method
    my-account/recharge-authentication my-account/payment-success search-diary/search-diary`,
  'page-invoice': `
    invoice-apply/invoice-apply invoice-corpuscle/invoice-corpuscle invoice-create/invoice-create
    invoice-detail/invoice-detail invoice-detail-replace/invoice-detail-replace
    invoice-detail-return/invoice-detail-return invoice-history/invoice-history invoice-multiple/invoice-multiple
    invoice-management/invoice-management invoice-order/invoice-order invoice-original/invoice-original
    invoice-return/invoice-return invoice-special-audit/invoice-special-audit
    invoice-special-wait/invoice-special-wait invoice-title/invoice-title invoice-title-detail/invoice-title-detail
    invoive-commodity/invoive-commodity more-goods/more-goods`,
  'page-gather': `
    gather-index/gather-index gather-list/gather-list takephoto-ask/takephoto-ask gather-record/gather-record
    record-detail/record-detail picture-manage/picture-manage picture-detail/picture-detail to-apply/to-apply
    apply-progress/apply-progress task-detail/task-detail other-ill/other-ill receive-gifts/receive-gifts
    upload-picture/upload-picture shirt-index/shirt-index shirt-upload/shirt-upload shirt-progress/shirt-progress
    shirt-progress/receive-book shirt-select/shirt-select`
} as const

type Words<Text extends string> = Text extends `${infer Word}${' ' | '\n'}${infer Rest}` ? Word | Words<Rest> : Text
/** The route of a screen, such as "page-person/follow/follow". */
export type Route = {
  [Root in keyof typeof packages]: `${Root}/${Exclude<Words<(typeof packages)[Root]>, '' | '\n'>}`
}[keyof typeof packages]
/** What opens a screen: a wrong one does not compile. One that arrives as data is checked when it is opened. */
export type Path = Route | `/${Route}` | `/${string}?${string}`
/** The screens of one folder. */
export type ScreenIn<Folder extends string, Any = Route> = Any extends `${Folder}/${infer Name}` ? Name : never

export const routes = Object.entries(packages).flatMap(([root, names]) =>
  names
    .trim()
    .split(/\s+/)
    .map(name => `${root}/${name}` as Route)
)

const settings: Record<string, RouteSettings> = {
  'page-module/mass-topic/mass-topic': { pullsDown: true },
  'page-module/experience/experience-list': { pullsDown: true },
  'page-gather/gather-list/gather-list': { pullsDown: true },
  'page-person/redeem/redeem': { pullsDown: true }
}
const known = new Set<string>(routes)

/** On a slow line the way to the other tabs does not go away while one is fetched. */
function tabSettings(route: string): RouteSettings {
  const [root, subject] = route.split('/')
  return {
    isTab: true,
    foot: () => h(Tabbar, { selectIndex: tabs.findIndex(({ url }) => url.startsWith(`/${root}/${subject}/`)) })
  }
}

/**
 * A screen's file is its route; files that begin with a capital are parts of a screen. Each package lists its screens
 * in a file of its own: the names of all files that they need are many, and the first view does without them.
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
    known.has(route) ? (settings[route] ?? (route.startsWith('pages/') ? tabSettings(route) : {})) : undefined,
  /** The home tab comes with the app, every other screen when it is first opened. */
  load: async route => (route === entry ? IndexPage : loadScreen(route))
}
