import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
import { pickPictures } from '../../../test/pictures'

/** Taps an entry, checks which screen it opens, and goes back. */
async function expectLink(app: App, entry: string, route: string, query: Record<string, string> = {}): Promise<void> {
  await app.screen.getByRole('button', { name: entry }).first().click()
  expect([entry, await app.at(route)]).toEqual([entry, query])
  await app.page.goBack()
  await app.at('pages/my/my')
}

test('my tab: shows rank, points and counts, and its entries open their screens', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  await app.see('经验值 1860 / 3000')
  await app.see('积分：326')
  await app.screen.getByRole('button', { name: '3 待评价' }).waitFor()
  await app.screen.getByRole('button', { name: '13 粉丝' }).waitFor()
  for (const [entry, route, query] of [
    ['王大山', 'page-person/user-info/user-info'],
    ['已实名', 'page-person/identify/identify'],
    ['去查看', 'page-person/member-rank/member-rank'],
    ['粉丝', 'page-person/my-group/my-group', { pageType: 'fans' }],
    ['照片采集', 'page-gather/gather-index/gather-index'],
    ['查看全部', 'page-mall/order-list/order-list', { type: 'all' }],
    ['待发货', 'page-mall/order-list/order-list', { type: 'received' }],
    ['待评价', 'page-mall/comment-center/comment-center'],
    ['体验订单', 'page-module/experience/experience-order', { type: 'all' }],
    ['采集任务', 'page-gather/gather-index/gather-index'],
    ['天气订阅', 'page-share/subscribe-weather/subscribe-weather', { pageType: '' }],
    ['服务收益', 'page-person/my-income/my-income'],
    ['充值账户', 'page-sales/my-account/my-account', { pageType: 'RechargeAccount' }],
    ['实名认证', 'page-person/identify/identify', { pageType: 'IsEnableIdentification' }],
    ['联系客服', 'page-exchange/session/session']
  ] as const)
    await expectLink(app, entry, route, query)

  await app.call('/src/store.ts', 'setState', 'IsOpenfireCustomerService', 0)
  await app.tap('联系客服')
  await app.see('暂未开放')
  expect(await app.screen.getByRole('button', { name: '统计报表' }).count()).toBe(0)
})

test('my tab: a guest sees no account data, and is sent to sign-in by links for members', async () => {
  const app = await openApp('/pages/my/my')
  await app.see('未登录')
  await app.see('购物车')
  for (const hidden of ['经验值', '粉丝', '积分订单', '充值账户', '服务收益'])
    expect([hidden, await app.screen.getByText(hidden).count()]).toEqual([hidden, 0])
  await expectLink(app, '关于平台', 'page-person/about-platform/about-platform')
  await expectLink(app, '名师计划', 'page-person/plan/plan')
  await app.tap('购物车')
  await app.at('page-person/login/login-accredit/login-accredit')
  expect(await app.received('tarvex.profile.basicinfo.get')).toEqual([])
})

test('my tab: a teacher has a link to the statistics', async () => {
  const app = await openApp('/pages/my/my', { as: 'teacher' })
  await app.see('陈老师')
  await expectLink(app, '统计报表', 'page-person/statistics/statistics', { pageType: 'statistics' })
})

test('my tab: a new member is asked for a nickname and an avatar until both are saved', async () => {
  const Data = { IsForceNeedAuthorization: 1, MemberDetail: { Nickname: 'M1002', ImagePath: '' } }
  const app = await openApp('/pages/my/my', {
    as: 'neighbour',
    answers: { 'tarvex.profile.basicinfo.get': { reply: { Data }, times: 2 } }
  })
  await app.tap('拒绝')
  await app.gone('获取你的头像、昵称')
  await expectLink(app, '关于平台', 'page-person/about-platform/about-platform')
  const name = app.screen.getByLabel('昵称')
  for (const [typed, answer] of [
    ['', '请授权获取昵称'],
    ['M123', '为了更好与农户交流，请设置有含义的昵称'],
    ['春梅在寿光种大棚番茄', '请上传头像']
  ] as const) {
    await name.fill(typed)
    await app.tap('允许')
    await app.see(answer)
  }
  await pickPictures(app, [9], '我的头像')
  await app.screen.locator('img[src$="upload/1.gif"]').waitFor()
  await app.tap('允许')
  await app.gone('获取你的头像、昵称')
  await app.see('春梅在寿光种大棚番茄')
  expect(await app.sent('tarvex.profile.detail.edit')).toMatchObject({
    Nickname: '春梅在寿光种大棚番茄',
    ImagePath: 'upload/1.gif'
  })
})
