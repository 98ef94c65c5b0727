import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('home tab: links open their screens', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer' })
  await app.see('村东番茄大棚')
  const links: [tap: string, route: string, query: Record<string, string>][] = [
    ['村东番茄大棚', 'page-share/weather/weather', {}],
    [
      '去关注',
      'page-person/webview/webview',
      { WeChatAccount: 'Verdaqo农技', OfficalAccountUrl: 'https://www.example.com/official-account' }
    ],
    ['种植日记', 'page-share/note/note', { pageType: 'note' }],
    ['病虫害照片采集', 'page-gather/gather-index/gather-index', {}],
    ['积分商城', 'page-person/redeem/redeem', {}],
    ['种子种苗', 'page-module/plan-topic/plan-topic', { ShowCategoryID: '1101', CategoryName: '种子种苗' }],
    ['平台公告', 'page-mall/bulletin-notice/bulletin-notice', { pageType: '' }],
    ['邀请好友', 'page-module/invite/invite', { pageType: 'friend' }]
  ]
  for (const [name, route, query] of links) {
    await app.screen.getByRole('button', { name }).or(app.screen.getByText(name)).first().click()
    expect(await app.at(route)).toEqual(query)
    await app.page.goBack()
    await app.at('pages/index/index')
  }

  await app.tap('农资批发')
  const { PromotionTypeName, PromotionList } = await app.at('page-module/topic-list/topic-list')
  expect([PromotionTypeName, JSON.parse(PromotionList!).length]).toEqual(['农资批发', 2])
  await app.page.goBack()
  await app.screen.getByRole('button', { name: '满额送礼' }).click()
  expect(JSON.parse((await app.at('page-module/gift-topic/gift-topic')).pageParams!)).toMatchObject({
    PromotionTypeID: 4
  })
  await app.page.goBack()
  await app.screen.getByRole('button', { name: '播放视频' }).nth(1).click()
  expect(JSON.parse((await app.at('page-share/picture-preview/picture-preview')).param!)).toMatchObject({
    PostID: expect.any(Number),
    shareLen: 1,
    type: 3
  })
  await app.page.goBack()
  await app.screen.getByRole('button', { name: '交流群' }).click()
  await app.at('pages/message/userMessage/userMessage')
})

test('home tab: a guest can see it, and is sent to sign-in by links for members', async () => {
  const app = await openApp()
  await app.see('潍坊市寿光市')
  for (const name of ['种植日记', '专家咨询', '交流群', '邀请好友', '积分商城']) {
    await app.screen.getByRole('button', { name }).click()
    await app.page.waitForURL(/login/)
    await app.page.goBack()
    await app.at('pages/index/index')
  }
  expect(await app.page.getByText('待办任务').count()).toBe(0)
})

test('home tab: a late reply with the weather at the phone does not replace that of the field', async () => {
  const app = await openApp('/pages/index/index', {
    as: 'farmer',
    answers: {
      // The field's county has 11°, this place 14°.
      'tarvex.location.ip.get': { reply: { Data: { Longitude: 108.2, Latitude: 34.2 } } },
      'tarvex.index.basicinfo.get': { delay: 400 },
      'tarvex.timely.weather.get': { delay: 'held', times: 1 }
    }
  })
  await app.sent('tarvex.timely.weather.get', 2)
  await app.see('村东番茄大棚')
  await app.release('tarvex.timely.weather.get')
  await app.page.waitForTimeout(100)
  await app.see('村东番茄大棚')
  await app.see('11°')
})

test('home tab: a new position loads the weather and the name of that place', async () => {
  const naming = 'tarvex.location.regeo.get'
  const app = await openApp('/pages/index/index', {
    storage: { hoteKeyData: { IsPositioning: true, longitude: '108.200000', latitude: '34.200000' } },
    permissions: ['geolocation'],
    position: { longitude: 118.8, latitude: 36.8 },
    answers: { [naming]: { times: 1 } }
  })
  // The requests for the name of the new place fail at first.
  await app.answer(naming, { fault: 'broken', times: 2 })
  await app.see('潍坊市寿光市')
  await app.see('11°')
})

test('home tab: after a network error it shows the stored weather and campaigns, and "重新加载" loads the rest', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer' })
  await app.see('一百亩地，两个小时。')
  await app.see('村东番茄大棚')
  const lost = [
    'tarvex.timely.weather.get',
    'tarvex.index.taskinfo.get',
    'tarvex.indexpost.list.get',
    'tarvex.promotion.topic.ongoing.list.get'
  ]
  for (const action of lost) await app.answer(action, { fault: 'broken', times: 2 })
  await app.page.reload()
  await app.see('内容没有加载完')
  for (const text of [/日出0\d:\d\d/, '农资批发']) await app.see(text)
  await app.tap('重新加载')
  for (const text of ['关注Verdaqo农技公众号', '一百亩地，两个小时。']) await app.see(text)
  await app.gone('内容没有加载完')
  await app.sent('tarvex.indexpost.list.get', 3)
})

test('home tab: opened offline, it loads the current weather as soon as the network returns', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer' })
  await app.see('村东番茄大棚')
  await app.see('一百亩地，两个小时。')
  await app.tap('商城')
  await app.at('pages/mall/mall')
  await app.answer('tarvex.timely.weather.get', { reply: { Data: { WeatherDetail: { TemperatureText: '-4°' } } } })
  await app.page.context().setOffline(true)
  await app.tap('首页')
  await app.at('pages/index/index')
  await app.page.waitForTimeout(500)
  await app.page.context().setOffline(false)
  await app.see('-4°')
})

test('home tab: a refused campaign list is not reported as "内容没有加载完"', async () => {
  const refused = { reply: { ErrMsg: '没有这个功能' } }
  const app = await openApp('/pages/index/index', {
    as: 'farmer',
    answers: { 'tarvex.promotion.topic.ongoing.list.get': refused }
  })
  await app.see('村东番茄大棚')
  await app.page.waitForLoadState('networkidle')
  expect(await app.page.getByText('内容没有加载完').count()).toBe(0)
})

test('home tab of a teacher: consultation switch, hours, and figures that update every minute', async () => {
  const app = await openApp('/page-person/plan/plan', { as: 'teacher' })
  await app.page.clock.install()
  await app.page.evaluate(`import('/src/platform/pages.ts').then(pages => { pages.switchTab('/pages/index/index') })`)
  await app.see('已等待3分钟')
  await app.see('[有人@我]')
  await app.sent('tarvex.consult.teacher.stat')
  expect(await app.received('tarvex.consult.teacher.stat')).toHaveLength(1)
  await app.answer('tarvex.consult.teacher.stat', { reply: { Data: { WaitCount: 41 } } })
  await app.page.clock.fastForward(60000)
  await app.see('41')

  const service = app.screen.getByRole('switch')
  await service.click()
  await app.see('确定关闭咨询服务?')
  await app.tap('取消')
  await service.click()
  await app.tap('确定')
  await app.sent('tarvex.teacher.work.close')
  await app.screen.getByAltText('未服务').waitFor()
  await app.answer('tarvex.teacher.work.open', { reply: { ErrMsg: '今天的服务已满' } })
  await service.click()
  await app.see('今天的服务已满')
  await app.screen.getByAltText('未服务').waitFor()

  await app.tap('设置')
  await app.page.locator('.van-picker-column').first().getByText('09时').click()
  await app.tap('确定')
  await app.see('开启咨询服务（09:00 - 20:00）')
  expect(await app.sent('tarvex.teacher.worktime.set')).toMatchObject({
    TeacherID: 51,
    StartMinute: '09:00',
    EndMinute: '20:00'
  })

  await app.tap('王大山')
  expect(await app.at('page-exchange/consult/consult')).toEqual({
    ConsultID: '7005',
    CategoryID: '101',
    ConsultMemberID: '1001'
  })
  await app.page.goBack()
  await app.tap('服务群数')
  await app.at('pages/message/teacherMessage/teacherMessage')
  await app.see(/寿光番茄交流群/)
  // The return from the consultation has sent another request, which may still be running.
  await app.sent('tarvex.consult.teacher.stat', 3)
  const before = (await app.received('tarvex.consult.teacher.stat')).length
  await app.page.clock.fastForward(180000)
  expect(await app.received('tarvex.consult.teacher.stat')).toHaveLength(before)
})

test('home tab of a teacher: a restart does not show the old waiting list', async () => {
  const app = await openApp('/pages/index/index', { as: 'teacher' })
  await app.see('已等待3分钟')
  await app.answer('tarvex.consult.teacher.list', { delay: 'held' })
  await app.page.reload()
  await app.see('排队中')
  expect(await app.page.getByText('已等待3分钟').count()).toBe(0)
})

test('home tab popups: invitation, notice and warnings appear one after the other, the notice only once', async () => {
  const Content = '<p>明天降温<img src="x" onerror="document.title = \'broken in\'"></p>'
  const app = await openApp('/pages/index/index', {
    as: 'neighbour',
    answers: { 'tarvex.newest.notice.get': { reply: { Data: { NoticeID: '90', IsPopup: 1, Content } } } }
  })
  const close = app.screen.getByRole('button', { name: '关闭' })
  await app.screen.getByRole('button', { name: '参加病虫害照片采集' }).waitFor()
  expect(await app.page.getByText('天气预警').count()).toBe(0)
  await close.click()
  await app.see('明天降温')
  await close.click()
  expect(await app.sent('tarvex.sitenotice.detail.get')).toMatchObject({ NoticeID: 90 })
  await app.tap('定制天气预警')
  expect(await app.at('page-share/early-warning/early-warning')).toEqual({ TypeID: '2' })
  expect(await app.page.title()).not.toBe('broken in')

  await app.page.goBack()
  await app.page.reload()
  await app.see('极端天气预警')
  expect(await app.page.getByText('明天降温').count()).toBe(0)
})

test('home tab: a campaign popup appears only once and is followed by the invitation', async () => {
  const app = await openApp('/pages/index/index', {
    as: 'newcomer',
    // the popup of an earlier campaign
    storage: { showPopupIDs: [9] },
    answers: { 'tarvex.index.taskinfo.get': { reply: { Data: {} } } }
  })
  const gift = app.screen.getByRole('button', { name: '免费领礼品' })
  await gift.waitFor()
  await app.sent('tarvex.newest.notice.get')
  await app.page.waitForTimeout(300)
  expect(await app.screen.getByRole('button', { name: '参加病虫害照片采集' }).count()).toBe(0)
  await gift.click()
  expect(await app.at('page-gather/shirt-index/shirt-index')).toEqual({ CampaignTopicID: '1' })
  await app.page.goBack()
  await app.screen.getByRole('button', { name: '参加病虫害照片采集' }).waitFor()
  expect(await app.storage('showPopupIDs')).toEqual([9, 1])
})

test('home tab popups: after a network error they appear on the next return to the tab', async () => {
  const app = await openApp('/pages/index/index', {
    as: 'neighbour',
    answers: { 'tarvex.newest.notice.get': { fault: 'broken', times: 2 } }
  })
  await app.see('内容没有加载完')
  const invitation = app.screen.getByRole('button', { name: '参加病虫害照片采集' })
  expect(await invitation.count()).toBe(0)
  await app.tap('商城')
  await app.at('pages/mall/mall')
  await app.page.evaluate(`import('/src/platform/pages.ts').then(pages => { pages.switchTab('/pages/index/index') })`)
  await invitation.waitFor()
})
