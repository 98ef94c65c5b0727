import { test } from 'vitest'
import { openApp, type App, type AppOptions } from './app'
import { pickPictures } from './pictures'

const long = '山东寿光大棚番茄种植能手王大山合作社'
const entry = (extra: object) => ({ Nickname: long, ImagePath: '', RankIconPath: 'static/teacher_icon.png', TeacherInfo: { IconPath: 'static/teacher_icon.png' }, ProvinceName: '新疆维吾尔自治区', ShowTime: '2026-11-12 12:00:00', MemberID: 1, FollowMemberID: 2, IsFollowed: 1, ...extra })
type Shot = (name: string) => Promise<void>
const screens: [string, string, AppOptions, (app: App, shot: Shot) => Promise<void>][] = [
  ['ui', '/page-person/user-info/user-info', { as: 'neighbour' }, async (app, shot) => {
    await app.tap('设置生日'); await shot('birth'); await app.tap('取消'); await app.page.waitForTimeout(400)
    await app.tap('请选择城市'); await shot('region')
  }],
  ['menu', '/page-person/follow/follow', { as: 'newcomer' }, async (app, shot) => {
    await shot('empty'); await app.screen.getByRole('button', { name: '菜单' }).click(); await shot('open')
  }],
  ['longfans', '/page-person/my-group/my-group?pageType=fans', { as: 'farmer', answers: { 'tarvex.my.fans.get': { reply: { Data: { Count: 2, List: [entry({}), entry({ IsFollowed: 0 })] } } } } }, async (_app, shot) => shot('x')],
  ['longlikes', '/page-person/my-group/my-group?pageType=likes', { as: 'farmer', answers: { 'tarvex.my.like.get': { reply: { Data: { Count: 2, List: [entry({ SourceName: 'PostComment', CommentContent: long.repeat(4) })] } } } } }, async (_app, shot) => shot('x')],
  ['income', '/page-person/my-income/my-income', { as: 'farmer' }, async (app, shot) => { await app.tap('收益规则'); await shot('rules') }],
  ['incomed', '/page-person/my-income/income-detail', { as: 'farmer' }, async (app, shot) => {
    await app.screen.getByRole('button', { name: '筛选' }).click(); await shot('filter')
    await app.screen.getByRole('button', { name: '开始日期' }).first().click(); await shot('date')
    await app.tap('确认'); await app.tap('已确定'); await app.page.waitForTimeout(400); await shot('chosen')
  }],
  ['service', '/page-person/my-service/my-service', { as: 'farmer' }, async (app, shot) => {
    await app.screen.getByPlaceholder('请输入产品顾问手机号').fill('13911112222'); await app.tap('搜索'); await app.see('韩志远'); await shot('found')
    await pickPictures(app, [7]); await app.screen.getByPlaceholder('请输入您的真实姓名').fill('王大山')
    await app.screen.getByRole('button', { name: '绑定' }).click(); await app.see('您的专属产品顾问'); await shot('bound')
    await app.screen.getByRole('button', { name: '投诉与建议' }).click(); await shot('rating')
  }],
  ['search', '/page-person/search/search', { storage: { historyList: Array.from({ length: 12 }, (_, n) => ({ Tag: n === 1 ? long + long : '番茄' + n, SearchTime: '' })) } }, async (_app, shot) => shot('many')],
  ['sugg', '/page-person/suggestion/suggestion', { as: 'farmer' }, async (app, shot) => { await pickPictures(app, [1, 2, 3, 4]); await app.screen.getByRole('textbox').fill(long.repeat(8)); await shot('pics') }],
  ['my', '/pages/my/my', { as: 'neighbour', answers: { 'tarvex.profile.basicinfo.get': { reply: { Data: { IsForceNeedAuthorization: 1, MemberDetail: { Nickname: long, ImagePath: '', MobileNumber: '138****0001' }, MemberStatics: { ScoreCount: 1234567, FansCount: 123456 } } } } } }, async (app, shot) => { await app.see('获取你的头像'); await shot('popup'); await app.tap('拒绝'); await shot('long') }],
  ['stats', '/page-person/statistics/statistics', { as: 'professor' }, async (_app, shot) => shot('none')],
  ['web', '/page-person/webview/webview?OfficalAccountUrl=' + encodeURIComponent('http://127.0.0.1:1/x'), { as: 'professor' }, async (_app, shot) => shot('x')],
  ['crop0', '/page-person/follow-crop/follow-crop', { as: 'newcomer' }, async (_app, shot) => shot('x')],
  ['ab', '/page-person/about-platform/about-platform', { as: 'newcomer', answers: { 'quelmora.introduction.get': { reply: { Data: { Introduction: '<p>短</p>', CustomerPhoneNumber: '' } } } } }, async (_app, shot) => shot('x')]
]
for (const [width, height] of [[390, 844], [320, 568]] as const) {
  for (const [name, path, options, act] of screens) {
    test(`${name} ${width}`, async () => {
      const app = await openApp(path, { ...options, size: { width, height } })
      await app.screen.locator('main').first().waitFor()
      await app.page.waitForTimeout(700)
      await act(app, async part => { await app.page.waitForTimeout(600); await app.page.screenshot({ path: `/tmp/acct/${name}-${part}-${width}.png` }) })
    })
  }
}
