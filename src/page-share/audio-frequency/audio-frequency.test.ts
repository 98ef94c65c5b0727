import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { routeText } from '../../platform/route-text'

test('audio player: a consultation goes to the teacher of the tapped lesson, even if the next lesson has begun', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  // Makes the buttons of the lock screen available as global functions.
  await app.page.evaluate('navigator.mediaSession.setActionHandler = (name, act) => { window[name] = act }')
  await app.open(routeText('page-share/audio-frequency/audio-frequency', { param: { PostID: 3015 } }))
  await app.tap('我知道了')
  await app.screen.locator('.slot-pager > section').nth(1).waitFor({ state: 'attached' })
  await app.screen.locator('.slot-pager > section:not([inert])').getByText('免费咨询').click()
  await app.see('选择作物')
  await app.page.evaluate('nexttrack()')
  await app.see(/刮到露白/)
  await app.tap('黄瓜')
  await app.tap('确定')
  expect(await app.sent('tarvex.consult.getorcreate')).toMatchObject({ CategoryID: 102, TeacherID: 51 })
})

test('audio player: the lock screen controls it again after the favourites player was open', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  await app.page.evaluate('navigator.mediaSession.setActionHandler = (name, act) => { window[name] = act }')
  await app.open(routeText('page-share/audio-frequency/audio-frequency', { param: { PostID: 3015 } }))
  await app.tap('我知道了')
  await app.screen.locator('.slot-pager > section:not([inert])').getByText('我的收藏').click()
  await app.screen.locator('.lesson-list li').first().click()
  await app.at('page-share/audio-frequency/audio-frequency-collect')
  await app.screen.getByLabel('暂停').waitFor()
  await app.page.goBack()
  await app.at('page-share/audio-frequency/audio-frequency')
  await app.screen.getByLabel('播放', { exact: true }).click()
  await app.screen.getByLabel('暂停').waitFor()
  await app.page.evaluate('pause()')
  await app.screen.getByLabel('播放', { exact: true }).waitFor()

  // The closed player removes its buttons from the lock screen.
  await app.page.goBack()
  await app.at('pages/my/my')
  await expect.poll(() => app.page.evaluate('pause')).toBe(null)
})

test('audio player: a loading sign is shown until the lesson plays', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  let arrive = () => {}
  const arrival = new Promise<void>(resolve => {
    arrive = resolve
  })
  await app.page.route(/lesson-1/, file => arrival.then(() => file.continue()))
  await app.open(routeText('page-share/audio-frequency/audio-frequency', { param: { PostID: 3015 } }))
  await app.tap('我知道了')
  const waiting = app.screen.locator('.slot-pager').getByLabel('加载中')
  await waiting.waitFor()
  // Does nothing before the lesson has been loaded.
  await app.screen.getByLabel('前进15秒').click()
  arrive()
  await waiting.waitFor({ state: 'detached' })
  await app.see('00:01')
})

test('audio player: a guest can set the sleep timer, and the sound stops at sign-in, not at a tap on the author', async () => {
  const app = await openApp('/pages/my/my')
  await app.open(routeText('page-share/audio-frequency/audio-frequency', { param: { PostID: 3015 } }))
  await app.tap('我知道了')
  await app.tap('定时')
  await app.tap(/^30$/)
  await app.see(/^29:5\d后自动停止播放$/)
  await app.page.goBack()
  const lesson = app.screen.locator('.slot-pager > section:not([inert])')
  await lesson.getByText('陈老师').click()
  await app.screen.getByLabel('暂停').waitFor()
  await lesson.getByText('关注').click()
  await app.at('page-person/login/login-accredit/login-accredit')
  await app.page.goBack()
  await app.screen.getByLabel('播放', { exact: true }).waitFor()
})

test('favourites player: stops when the author of the only lessons is blocked', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  await app.page.evaluate('self.Audio = class extends Audio { constructor(url) { super(url); self.heard = this } }')
  await app.open(routeText('page-share/audio-frequency/audio-frequency-collect', { PostID: 3015 }))
  await app.screen.getByLabel('暂停').waitFor()
  await app.screen.locator('.slot-pager > section:not([inert])').getByText('陈老师').click()
  await app.tap('反馈')
  await app.tap('屏蔽此用户')
  await app.see('解除屏蔽')
  expect(await app.page.evaluate('heard.paused')).toBe(true)
})

test('favourites player: blocking the author of the previous lesson does not restart the current one', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  await app.page.evaluate(`{
    self.sounds = []
    const { play } = HTMLAudioElement.prototype
    HTMLAudioElement.prototype.play = function () { sounds.push(this.src); return play.call(this) }
    navigator.mediaSession.setActionHandler = (name, act) => { window[name] = act }
  }`)
  await app.call('/src/api/posts/post.ts', 'favoritePost', { PostID: 3028 })
  await app.open(routeText('page-share/audio-frequency/audio-frequency-collect', { PostID: 3028 }))
  await app.screen.getByLabel('暂停').waitFor()
  await app.screen.locator('.slot-pager > section').nth(1).waitFor({ state: 'attached' })
  await app.screen.locator('.slot-pager > section:not([inert]) .who').click()
  await app.at('page-share/personal-home/personal-home')
  await app.page.evaluate('nexttrack()')
  await app.tap('反馈')
  await app.tap('屏蔽此用户')
  await app.see('解除屏蔽')
  expect(await app.page.evaluate('sounds.length')).toBe(2)
})
