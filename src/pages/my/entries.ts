import { openLink } from '../../platform/links'
import { open } from '../../platform/pages'
import type { Path } from '../../routes'
import { getStorage } from '../../platform/storage'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { openGather } from '../../utils/farm/gather'
import { toLoginFun } from '../../utils/member/session'

/** A link of the "我的" tab. `pageType` is passed in the query, except for the values that `openEntry` handles itself. */
export interface MenuEntry {
  title: string
  img: string
  url: Path
  pageType?: string
  /** shown only while this condition is true */
  only?: 'isCollector' | 'isTeacher' | 'hasProfit' | 'hasProfitAccount' | 'hasBalance' | 'hasAdviser'
}

export const numList = [
  { title: '关注', count: 'FollowCount', pageType: 'follow' },
  { title: '粉丝', count: 'FansCount', pageType: 'fans' },
  { title: '获赞', count: 'LikeCount', pageType: 'likes' },
  { title: '收藏', count: 'FavoriteCount', pageType: 'collect' }
] as const

export const orderList = [
  { title: '待付款', img: 'my_payment.png', count: 'WaitPay', pageType: 'waitpay' },
  { title: '待发货', img: 'my_send.png', count: 'WaitSend', pageType: 'received' },
  { title: '待收货', img: 'my_delivery.png', count: 'WaitReceipt', pageType: 'waitsign' },
  { title: '待评价', img: 'my_evaluate.png', count: 'WaitComment', pageType: 'evaluation' },
  { title: '已完成', img: 'my_complete.png', count: null, pageType: 'finished' }
] as const

export const grids: { title: string; entries: MenuEntry[] }[] = [
  {
    title: '我的内容',
    entries: [
      { title: '关注的作物', img: 'my_crop.png', url: '/page-person/follow-crop/follow-crop', pageType: 'follow-crop' },
      {
        title: '采集任务',
        img: 'my_gather.png',
        url: '/page-gather/gather-index/gather-index',
        pageType: 'gather-index',
        only: 'isCollector'
      },
      {
        title: '发布的分享',
        img: 'my_release.png',
        url: '/page-share/mode-share/mode-share',
        pageType: 'publish-share'
      },
      {
        title: '收藏的分享',
        img: 'my_collect.png',
        url: '/page-share/mode-share/mode-share',
        pageType: 'collect-share'
      },
      {
        title: '天气订阅',
        img: 'icon_weather_add.png',
        url: '/page-share/subscribe-weather/subscribe-weather',
        pageType: ''
      },
      {
        title: '天气预警',
        img: 'icon_weather_warning.png',
        url: '/page-share/early-warning/early-warning',
        pageType: ''
      },
      {
        title: '统计报表',
        img: 'my_statistics.png',
        url: '/page-person/statistics/statistics',
        pageType: 'statistics',
        only: 'isTeacher'
      }
    ]
  },
  {
    title: '我的服务',
    entries: [
      { title: '服务收益', img: 'my_performance.png', url: '/page-person/my-income/my-income', only: 'hasProfit' },
      {
        title: '分润账户',
        img: 'my_benefit.png',
        url: '/page-sales/my-account/my-account',
        pageType: 'MyAccount',
        only: 'hasProfitAccount'
      },
      {
        title: '充值账户',
        img: 'my_recharge_account.png',
        url: '/page-sales/my-account/my-account',
        pageType: 'RechargeAccount',
        only: 'hasBalance'
      },
      { title: '积分账户', img: 'my_integral.png', url: '/page-person/point-account/point-account', pageType: '' },
      { title: '购物车', img: 'my_shopcart.png', url: '/page-mall/shopcart/shopcart', pageType: '' },
      {
        title: '我的发票',
        img: 'my_invoice.png',
        url: '/page-invoice/invoice-management/invoice-management',
        pageType: ''
      },
      { title: '我的优惠券', img: 'my_coupon.png', url: '/page-mall/coupon/coupon', pageType: '' },
      { title: '收货地址', img: 'my_address.png', url: '/page-mall/address/address', pageType: '' },
      {
        title: '售后服务',
        img: 'my_after_sales.png',
        url: '/page-sales/aftersale-service/aftersale-service',
        pageType: ''
      },
      {
        title: '浏览商品',
        img: 'my_browsing_products.png',
        url: '/page-mall/browse-history/browse-history',
        pageType: ''
      },
      { title: '关注商品', img: 'my_follow_products.png', url: '/page-mall/favorite/favorite', pageType: '' },
      {
        title: '专属服务',
        img: 'my_service.png',
        url: '/page-person/my-service/my-service',
        pageType: 'service',
        only: 'hasAdviser'
      }
    ]
  },
  {
    title: '通用',
    entries: [
      { title: '邀请的好友', img: 'my_friend.png', url: '/page-module/invite-record/invite-record', pageType: '' },
      {
        title: '实名认证',
        img: 'my_identify.png',
        url: '/page-person/identify/identify',
        pageType: 'IsEnableIdentification'
      },
      { title: '账号设置', img: 'my_setup.png', url: '/page-person/setting/setting', pageType: '' },
      { title: '平台公告', img: 'my_notice.png', url: '/page-mall/bulletin-notice/bulletin-notice', pageType: 'skip' },
      {
        title: '关于平台',
        img: 'my_platform.png',
        url: '/page-person/about-platform/about-platform',
        pageType: 'skip'
      },
      { title: '投诉建议', img: 'my_suggestion.png', url: '/page-person/suggestion/suggestion', pageType: '' },
      { title: '注销账号', img: 'delete_account.png', url: '/page-person/delete-account/delete-account', pageType: '' },
      { title: '联系客服', img: 'my_customer.png', url: '/page-exchange/session/session', pageType: 'contact-service' }
    ]
  }
]

export function openEntry({ url, pageType }: Pick<MenuEntry, 'url' | 'pageType'>): void {
  if (pageType === 'skip') open(url)
  else if (!state.MemberID) toLoginFun()
  else if (pageType === 'contact-service') void contactService(url)
  else if (pageType === 'gather-index') openGather('gatherIndex')
  else open(url, { pageType })
}

/** Opens the app's own customer service, or the external one that the operator has chosen. */
async function contactService(url: Path): Promise<void> {
  const mode = state.IsOpenfireCustomerService
  if (mode === 1) open(url)
  else if (mode !== 2 || !(await openLink(getStorage('WXCustomerServiceUrl') ?? ''))) Toast('暂未开放')
}
