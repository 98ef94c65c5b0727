import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { routeText } from '../../platform/route-text'

test('who asks the teacher of a lesson gets him, although the next lesson has begun meanwhile', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  // The buttons of the locked phone.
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

test('the buttons of the locked phone are those of the lesson that plays, also after a favourite was heard', async () => {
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

  // What is played after it, such as its film, has the phone's own.
  await app.page.goBack()
  await app.at('pages/my/my')
  await expect.poll(() => app.page.evaluate('pause')).toBe(null)
})

test('a lesson says that it is on its way, until it is heard', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  let arrive = () => {}
  const arrival = new Promise<void>(resolve => {
    arrive = resolve
  })
  await app.page.route(/lesson-1/, file => arrival.then(() => file.continue()))
  await app.open(routeText('page-share/audio-frequency/audio-frequency', { param: { PostID: 3015 } }))
  const waiting = app.screen.locator('.slot-pager').getByLabel('加载中')
  await waiting.waitFor()
  arrive()
  await waiting.waitFor({ state: 'detached' })
  await app.see('00:01')
})

test('who blocks the author of his last favourites hears him no longer', async () => {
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

test('who blocks the author of the favourite before this one goes on hearing this one', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  await app.page.evaluate(`{
    self.sounds = []
    self.Audio = class extends Audio { constructor(url) { super(url); sounds.push(url) } }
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
