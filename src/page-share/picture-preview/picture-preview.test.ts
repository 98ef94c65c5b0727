import { expect, test } from 'vitest'
import { routeText } from '../../platform/route-text'
import { openApp } from '../../../test/app'
import { signIn } from '../../../test/sms'

const player = (param: object, parentParams?: object) =>
  routeText('page-share/picture-preview/picture-preview', { param, parentParams })

test('post player: swipes to the next post, which can be liked and commented on', async () => {
  const app = await openApp(player({ PostID: 3015 }, { ShareType: 'knowledge', RecommendType: 'all', GoodsID: 7 }), {
    as: 'farmer'
  })
  await app.screen.getByText('低温期浇水').first().waitFor({ timeout: 40000 })
  const query = await app.sent('tarvex.post.prelist.get')
  expect(query).toMatchObject({ PostID: 3015, ShareType: 'knowledge', Limit: 10 })
  expect(query).not.toHaveProperty('GoodsID')
  expect(await app.sent('tarvex.post.media.init')).toMatchObject({ PostID: 3015, IsNeedAddPostPlayCount: '1' })
  await app.page.waitForFunction(() => document.querySelector('video')!.currentTime > 1)

  const swipe = () =>
    app.page.locator('.page.top .slot-pager').evaluate(pager => pager.scrollBy({ top: pager.clientHeight }))
  await swipe()
  await app.screen.locator('.slot-pager > section').nth(2).waitFor({ state: 'attached' })
  expect(await app.sent('tarvex.postrecord.update.query')).toMatchObject({ PostID: 3015 })
  const shown = app.screen.locator('.slot-pager > section:not([inert])')
  const like = shown.getByLabel('点赞')
  const before = Number(await like.innerText())
  await like.click()
  await expect.poll(() => like.innerText()).toBe(String(before + 1))
  await app.answer('tarvex.post.favorite.query', { reply: { ErrMsg: '稍后再试' } })
  await shown.getByLabel('收藏').click()
  await app.see('稍后再试')
  expect(await shown.getByLabel('收藏').getAttribute('aria-pressed')).toBe('false')

  await shown.getByLabel('评论').click()
  await app.tap('发表评论')
  const input = app.screen.getByLabel('评论', { exact: true }).last()
  await input.fill('讲得好')
  await app.page.goBack()
  await app.see('发表评论')
  await app.page.goBack()
  await app.gone('发表评论')
  await shown.getByLabel('评论').click()
  await app.tap('发表评论')
  await expect.poll(() => input.inputValue()).toBe('讲得好')
  await app.tap('发表')
  await app.see('讲得好')
  expect(await app.sent('tarvex.post.comment.query')).toMatchObject({ CommentContent: '讲得好' })

  // An unsent reply is kept while the popup is closed. The text after it is an ordinary comment.
  await app.tap('回复')
  await input.fill('谢谢老师')
  await app.page.goBack()
  await app.see('发表评论')
  await app.page.goBack()
  await app.gone('发表评论')
  await shown.getByLabel('评论').click()
  await app.tap('发表评论')
  await app.tap('发表')
  expect(await app.sent('tarvex.post.replycomment.query')).toMatchObject({ CommentContent: '谢谢老师' })
  await app.tap('发表评论')
  await app.screen.getByPlaceholder('说点什么').waitFor()
})

test('post player: signing in and reloading return to the same post', async () => {
  const app = await openApp(player({ PostID: 3015 }), { phone: 'web' })
  await app.screen.locator('.slot-pager > section').nth(1).waitFor({ state: 'attached' })
  await app.screen.locator('.slot-pager').evaluate(pager => pager.scrollBy({ top: pager.clientHeight }))
  const shown = app.screen.locator('.slot-pager > section:not([inert])')
  await shown.getByText('低温期浇水').waitFor({ state: 'hidden' })
  const text = await shown.locator('.text span').innerText()
  await shown.getByLabel('点赞').click()
  await app.at('page-person/login/login-code/login-code')
  await signIn(app, '13800000001')
  await app.at('page-share/picture-preview/picture-preview')
  await shown.getByText(text).waitFor()
  await app.page.reload()
  await shown.getByText(text).waitFor()
})

test('post player: each video of a lesson has its own position and is reported separately', async () => {
  const video = { ContentTypeID: 4, MediaPath: 'video/field-1.webm', MediaWidth: 360, MediaHeight: 640 }
  const PostContentList = [
    { ...video, PostContentID: 1 },
    { ...video, PostContentID: 2, MediaPlayPosition: 2 }
  ]
  const Detail = { PostID: 3015, PostTypeID: 3, MediaPlayPosition: 4, PostContentList }
  const app = await openApp('/pages/my/my', {
    as: 'farmer',
    answers: { 'tarvex.post.detail.get': { reply: { Data: { Detail } } } }
  })
  await app.page.evaluate(
    "begunAt = []; addEventListener('seeked', ({ target }) => begunAt.push(Math.floor(target.currentTime)), true)"
  )
  await app.open(player({ PostID: 3015 }))
  await expect.poll(() => app.page.evaluate('begunAt')).toEqual([4])
  await app.screen
    .locator('.strip')
    .first()
    .evaluate(strip => strip.scrollBy({ left: strip.clientWidth }))
  await expect.poll(() => app.page.evaluate('begunAt')).toEqual([4, 2])
  expect(await app.sent('tarvex.post.media.init', 2)).toMatchObject({ PostContentID: 2 })
  expect(await app.sent('tarvex.postrecord.update.query')).toMatchObject({ PostContentID: 1 })
  await app.page.goBack()
  expect(await app.sent('tarvex.postrecord.update.query', 2)).toMatchObject({ PostContentID: 2 })
})

test('post player: a comment that arrives after its popup was closed is removed from the input', async () => {
  const app = await openApp(player({ PostID: 3015 }), { as: 'farmer' })
  const add = 'tarvex.post.comment.query'
  const button = app.screen.locator('.slot-pager > section:not([inert])').getByLabel('评论')
  await button.click()
  await app.tap('发表评论')
  const input = app.screen.getByLabel('评论', { exact: true }).last()
  await input.fill('讲得好')
  await app.answer(add, { delay: 'held', times: 1 })
  await app.tap('发表')
  await app.sent(add)
  await app.page.goBack()
  await app.see('发表评论')
  await app.page.goBack()
  await app.gone('发表评论')
  await app.release(add)
  await expect.poll(() => button.innerText()).toBe('4')
  await button.click()
  await app.see('讲得好')
  await app.tap('发表评论')
  expect(await input.inputValue()).toBe('')
})

test("post player: continues at the audio player's position, and with a lesson that was chosen there", async () => {
  const app = await openApp(player({ PostID: 3015 }), { as: 'farmer' })
  await app.page.evaluate('self.Audio = class extends Audio { constructor(url) { super(url); self.heard = this } }')
  await app.tap('听音频')
  await app.at('page-share/audio-frequency/audio-frequency')
  await app.tap('我知道了')
  // Skipping does nothing before the lesson has been loaded.
  await app.page.waitForFunction('heard.duration')
  const position = async (action: string, count = 1) => Number((await app.sent(action, count)).MediaPlayPosition)
  await app.screen.getByLabel('前进15秒').click()
  await app.screen.getByLabel('暂停').click()
  await expect.poll(() => position('tarvex.postrecord.update.query')).toBeGreaterThanOrEqual(15)
  // Seeking while paused is reported too.
  await app.screen.getByLabel('前进15秒').click()
  await expect.poll(() => position('tarvex.postrecord.update.query')).toBeGreaterThanOrEqual(30)
  await app.page.goBack()
  await app.at('page-share/picture-preview/picture-preview')
  await expect.poll(() => position('tarvex.post.media.init', 3)).toBeGreaterThanOrEqual(30)
  expect((await app.sent('tarvex.post.media.init')).IsNeedAddPostPlayCount).toBe('0')

  // A lesson chosen in the audio player is shown here, even if its first request fails.
  await app.tap('听音频')
  await app.at('page-share/audio-frequency/audio-frequency')
  await app.screen.getByLabel('播放列表').click()
  await app.screen.locator('.lesson-list').getByText('早熟品种留三到四穗').click()
  await app.screen.getByLabel('暂停').click()
  await app.answer('tarvex.post.detail.get', { fault: 'broken', times: 2 })
  await app.page.goBack()
  await app.tap('重新加载')
  await app.see(/早熟品种留三到四穗/)

  // An audio player that was not opened from here changes nothing.
  await app.open(routeText('page-share/audio-frequency/audio-frequency', { param: { PostID: 3009 } }))
  await app.at('page-share/audio-frequency/audio-frequency')
  await app.screen.getByLabel('暂停').click()
  await app.page.goBack()
  await app.at('page-share/picture-preview/picture-preview')
  await app.see(/早熟品种留三到四穗/)
})

test('post player: takes the position from the audio player, even if the service does not know it yet', async () => {
  const app = await openApp(player({ PostID: 3015 }, { ShareType: 'knowledge', RecommendType: 'all' }), {
    as: 'farmer',
    answers: { 'tarvex.postrecord.update.query': { reply: {} } }
  })
  await app.screen.locator('.slot-pager > section').nth(1).waitFor({ state: 'attached' })
  await app.screen.locator('.slot-pager').evaluate(pager => pager.scrollBy({ top: pager.clientHeight }))
  const shown = app.screen.locator('.slot-pager > section:not([inert])')
  await shown.getByText('低温期浇水').waitFor({ state: 'hidden' })
  await shown.getByText('听音频').click()
  await app.tap('我知道了')
  await app.screen.getByLabel('播放列表').click()
  await app.screen.locator('.lesson-list').getByText('早熟品种留三到四穗').click()
  await app.see('00:03')
  await app.page.evaluate("addEventListener('seeked', ({ target }) => { begunAt = target.currentTime }, true)")
  await app.page.goBack()
  await app.see(/早熟品种留三到四穗/)
  await expect.poll(() => app.page.evaluate('self.begunAt')).toBeGreaterThanOrEqual(3)
})

test.each([
  [
    'is turned to landscape if the phone allows it',
    'ScreenOrientation.prototype.lock = async way => { shownAs = way }',
    'landscape'
  ],
  [
    "uses the iPhone's own player",
    'delete Element.prototype.requestFullscreen; HTMLVideoElement.prototype.webkitEnterFullscreen = () => { shownAs = "own" }',
    'own'
  ]
])('post player: a wide video in full screen %s', async (_what, phone, shownAs) => {
  const app = await openApp(player({ PostID: 3015 }), { as: 'farmer' })
  await app.page.evaluate(`shownAs = ''; ${phone}`)
  await app.page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0)
  await app.tap('全屏观看')
  await expect.poll(() => app.page.evaluate('shownAs')).toBe(shownAs)
})

test.each(['picture-preview', 'audio-frequency'] as const)(
  '%s: after a tap on the first post the next one starts by itself, even if the browser wants a tap for each player',
  async screen => {
    const app = await openApp('/pages/my/my', { as: 'farmer' })
    await app.page.evaluate(`{
      const tapped = new WeakSet(), { play } = HTMLMediaElement.prototype
      HTMLMediaElement.prototype.play = function () {
        if (event?.type === 'click') tapped.add(this)
        if (!tapped.has(this)) return Promise.reject(new DOMException('', 'NotAllowedError'))
        self.startedAt = document.querySelector('.page.top .slot-pager').scrollTop
        return play.call(this)
      }
    }`)
    await app.open(
      routeText(`page-share/${screen}/${screen}`, {
        param: { PostID: 3015 },
        parentParams: { ShareType: 'allshare', RecommendType: 'all' }
      })
    )
    if (screen === 'audio-frequency') await app.tap('我知道了')
    await app.screen.getByLabel('播放', { exact: true }).click()
    await app.screen.locator('.slot-pager > section').nth(1).waitFor({ state: 'attached' })
    await app.screen.locator('.slot-pager').evaluate(pager => pager.scrollBy({ top: pager.clientHeight }))
    await expect.poll(() => app.page.evaluate('startedAt')).toBeGreaterThan(0)
  }
)

test('post player: after a network error a tap loads the video again, with a loading sign', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  let arrive = () => {}
  const arrival = new Promise<void>(resolve => {
    arrive = resolve
  })
  await app.page.route(/field-2/, file => arrival.then(() => file.continue()))
  await app.page.route(/field-2/, file => file.abort(), { times: 1 })
  await app.open(player({ PostID: 3015 }))
  const video = app.screen.locator('video')
  await app.see('播放失败，请重试')
  await app.screen.getByLabel('播放', { exact: true }).click()
  const waiting = app.screen.locator('.video-player').getByLabel('加载中')
  await waiting.waitFor()
  arrive()
  await waiting.waitFor({ state: 'detached' })
  await expect.poll(() => video.evaluate((element: HTMLVideoElement) => element.currentTime)).toBeGreaterThan(0)
})

test('post player: the author is below the menu on a short screen too', async () => {
  const app = await openApp(player({ PostID: 3015 }), { as: 'farmer', size: { width: 320, height: 568 } })
  const portrait = (await app.screen.getByLabel('陈老师').first().boundingBox())!
  const menu = (await app.screen.getByLabel('菜单').boundingBox())!
  expect(portrait.y).toBeGreaterThanOrEqual(menu.y + menu.height)
})

test('audio player: the first post decides where the sounds of the whole list are loaded from', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  const favorites = { ShareType: 'favorite', RecommendType: 'all' }
  const sound = async (open: () => Promise<void>) => {
    const request = app.page.waitForRequest(/voice-2\.mp3$/)
    await open()
    return new URL((await request).url()).pathname.split('/').slice(3).join('/')
  }
  const listen = (PostID: number) =>
    app.open(routeText('page-share/audio-frequency/audio-frequency', { param: { PostID }, parentParams: favorites }))
  await listen(3015)
  await app.tap('我知道了')
  await app.screen.getByLabel('播放列表').click()
  const voice = app.screen.locator('.lesson-list').getByText('老叶先黄')
  expect(await sound(() => voice.click())).toBe('lessons/voice/voice-2.mp3')
  expect(await sound(() => listen(3009))).toBe('voice/voice-2.mp3')
})

test('post player: counts that the service sends empty or as null start at 0', async () => {
  const picture = { PostContentID: 1, ContentTypeID: 2, ThumbImagePath: 'photo/tomato-1.jpg' }
  const Detail = { PostID: 3015, LikeCount: '', IsLike: 0, CommentCount: null, PostContentList: [picture] }
  const app = await openApp(player({ PostID: 3015 }), {
    as: 'farmer',
    answers: { 'tarvex.post.detail.get': { reply: { Data: { Detail } } } }
  })
  const shown = app.screen.locator('.slot-pager > section:not([inert])')
  for (const count of ['1', '点赞']) {
    await shown.getByLabel('点赞').click()
    await expect.poll(() => shown.getByLabel('点赞').innerText()).toBe(count)
  }
  await shown.getByLabel('评论').click()
  await app.see('共 0 条评论')
})

test('post player: after a network error a touch loads the next posts again', async () => {
  const app = await openApp(player({ PostID: 3015 }), {
    as: 'farmer',
    answers: { 'tarvex.post.prelist.get': { fault: 'broken', times: 2 } }
  })
  await app.see('低温期浇水')
  await app.sent('tarvex.post.prelist.get')
  await app.see('未连接到服务器')
  const posts = app.screen.locator('.slot-pager > section')
  expect(await posts.count()).toBe(1)
  await app.finger([200, 500], [200, 200])
  await expect.poll(() => posts.count()).toBe(2)
})

test('post player: the first post follows the last one once all posts are loaded', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  for (const PostID of [3010, 3011, 3012]) await app.call('/src/api/posts/post.ts', 'favoritePost', { PostID })
  await app.open(player({ PostID: 3015 }, { ShareType: 'favorite', RecommendType: 'all' }))
  await app.screen.locator('.slot-pager > section').nth(1).waitFor({ state: 'attached' })
  await app.answer('tarvex.post.prelist.get', { delay: 'held', times: 1 })
  const pager = app.screen.locator('.slot-pager')
  const shownPage = () => pager.evaluate(({ scrollTop, clientHeight }) => scrollTop / clientHeight)
  const swipe = () => app.finger([200, 590], [200, 80])
  for (const next of [1, 2, 3]) {
    await swipe()
    await expect.poll(shownPage).toBe(next)
  }
  await swipe()
  expect(await shownPage()).toBe(3)
  await app.release('tarvex.post.prelist.get')
  await swipe()
  await expect.poll(shownPage).toBe(0)
})

test('lesson: a tapped video opens in the post player; the favourites player resets its position and counts no play', async () => {
  const app = await openApp('/page-share/personal-home/personal-home?PublishMemberID=2001', { as: 'farmer' })
  const lesson = app.screen.locator('.feed-card', { hasText: '大棚黄瓜冬季水肥管理' })
  await lesson.getByLabel('视频').click()
  expect(JSON.parse((await app.at('page-share/picture-preview/picture-preview')).param!)).toMatchObject({
    PostID: 3015,
    slide: 0
  })
  await app.sent('tarvex.post.media.init')

  await app.open(routeText('page-share/audio-frequency/audio-frequency-collect', { PostID: 3015 }))
  await expect
    .poll(async () =>
      (await app.received('tarvex.postrecord.update.query')).map(({ params }) => params.MediaPlayPosition)
    )
    .toContain('')
  expect(await app.received('tarvex.post.media.init')).toHaveLength(1)
})

test.each([
  ['post', 'picture-preview/picture-preview?param={"PostID":9}', 'tarvex.post.detail.get', '内容不存在'],
  ['product', 'video-Introduction/video-Introduction?GoodsID=52801', 'tarvex.goods.info.query', '商品不存在或已下架']
])('player: a message is shown if the %s no longer exists', async (_kind, route, action, message) => {
  const app = await openApp(`/page-share/${route}`, { as: 'farmer', answers: { [action]: { reply: { Data: {} } } } })
  await app.see(message)
})

test('post player: after blocking the author, the next video waits until the user returns', async () => {
  const app = await openApp(player({ PostID: 3015 }, { ShareType: 'knowledge', RecommendType: 'all' }), {
    as: 'farmer'
  })
  const video = app.page.locator('.picture-preview video')
  const isPaused = () => video.evaluate((element: HTMLVideoElement) => element.paused)
  await app.screen.locator('.slot-pager > section').nth(1).waitFor({ state: 'attached' })
  const first = await video.getAttribute('src')
  await app.screen.locator('.slot-pager > section:not([inert])').getByLabel('陈老师').click()
  await app.tap('反馈')
  await app.tap('屏蔽此用户')
  await app.see('解除屏蔽')
  await expect.poll(() => video.getAttribute('src')).not.toBe(first)
  await expect.poll(() => video.evaluate((element: HTMLVideoElement) => element.readyState)).toBe(4)
  expect(await isPaused()).toBe(true)
  await app.page.goBack()
  await expect.poll(isPaused).toBe(false)
})

test('post player: the back button folds the text and does not close the player', async () => {
  const app = await openApp(player({ PostID: 3015 }), { as: 'farmer' })
  await app.screen.locator('.slot-pager > section:not([inert])').getByText('展开').click()
  await app.see('收起')
  await app.page.goBack()
  await app.gone('收起')
  await app.at('page-share/picture-preview/picture-preview')
})
