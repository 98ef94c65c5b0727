import { test } from 'vitest'
import { openApp, type App, type AppOptions } from './app'
import { pickPictures } from './pictures'

const long = '山东寿光大棚番茄种植能手王大山合作社'
const entry = (extra: object) => ({ Nickname: long, ImagePath: '', RankIconPath: 'static/teacher_icon.png', TeacherInfo: { IconPath: 'static/teacher_icon.png' }, ProvinceName: '新疆维吾尔自治区', ShowTime: '2026-11-12 12:00:00', MemberID: 1, FollowMemberID: 2, IsFollowed: 1, ...extra })
type Shot = (name: string) => Promise<void>
const slow = (...names: string[]) => Object.fromEntries(names.map(name => [name, { delay: 3000 }]))
const screens: [string, string, AppOptions, (app: App, shot: Shot) => Promise<void>][] = [
  ['ui', '/page-person/user-info/user-info', { as: 'neighbour' }, async (app, shot) => {
    await app.screen.evaluate(screen => screen.scrollTo(0, 999)); await shot('end')
    await app.tap('设置生日'); await shot('birth') }],
  ['crop', '/page-person/follow-crop/follow-crop', { as: 'farmer' }, async (app, shot) => { await app.screen.evaluate(screen => screen.scrollTo(0, 9999)); await shot('end') }],
  ['plan', '/page-person/plan/plan', {}, async (app, shot) => { await app.screen.evaluate(screen => screen.scrollTo(0, 9999)); await shot('end') }],
  ['del', '/page-person/delete-account/delete-account', { as: 'farmer' }, async (app, shot) => { await app.screen.evaluate(screen => screen.scrollTo(0, 9999)); await shot('end') }],
  ['login', '/page-person/login/login-accredit/login-accredit', {}, async (_app, shot) => shot('x')],
  ['incomed', '/page-person/my-income/income-detail', { as: 'farmer' }, async (app, shot) => { await app.screen.getByRole('button', { name: '筛选' }).click(); await shot('filter') }],
  ['my', '/pages/my/my', { as: 'neighbour', answers: { 'tarvex.profile.basicinfo.get': { reply: { Data: { IsForceNeedAuthorization: 1 } } } } }, async (app, shot) => { await app.see('获取你的头像'); await shot('popup') }]
]
for (const [width, height] of [[390, 844], [320, 568]] as const) {
  for (const [name, path, options, act] of screens) {
    test(`${name} ${width}`, async () => {
      const app = await openApp(path, { ...options, size: { width, height } })
      await app.screen.locator('.navbar').first().waitFor()
      await app.page.waitForTimeout(700)
      await act(app, async part => { await app.page.waitForTimeout(600); await app.page.screenshot({ path: `/tmp/acct/${name}-${part}-${width}.png` }) })
    })
  }
}
