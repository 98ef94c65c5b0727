import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const discussion = '/page-share/share-detail/share-detail?PostID=3024'
const write = async (app: App, text: string) => {
  await app.screen.getByLabel('评论', { exact: true }).and(app.screen.locator('input')).fill(text)
  await app.tap('发表')
}
const toEnd = (app: App) => app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
const row = (app: App, text: string) => app.screen.locator('.comment', { hasText: text })

test('a farmer comes from the crop page, likes a post, answers its discussion and finds both in the list', async () => {
  const app = await openApp('/page-share/crop-home/crop-home?SharePostCategoryID=101', { as: 'farmer' })
  const card = app.screen.locator('.feed-card', { hasText: '跟着陈老师的方法' })
  await expect.poll(() => card.locator('.actions .mark').last().innerText()).toBe('48')
  await card.getByText('前半个月果脐发黑').click()
  expect(await app.at('page-share/share-detail/share-detail')).toMatchObject({
    PostID: '3024',
    pageType: 'crop-list',
    parentParams: '{"ShareType":"categoryshare","RecommendType":"all"}'
  })
  await app.screen.locator('footer .mark').last().click()

  // The answer is written in the popup and shows there.
  await app.tap('全部8条回复')
  await app.see('全部回复(8)')
  await row(app, '避开中午').last().getByText('回复', { exact: true }).click()
  await write(app, '傍晚喷也行')
  await app.see('全部回复(9)')
  await app.see('傍晚喷也行')
  expect(await app.sent('tarvex.post.replycomment.query')).toMatchObject({
    CommentContent: '傍晚喷也行',
    PostCommentID: 3024005
  })
  await app.page.goBack()
  await app.gone('全部回复(9)')
  await app.page.goBack()
  await app.at('page-share/crop-home/crop-home')
  await expect.poll(() => card.locator('.actions .mark').last().innerText()).toBe('49')
  await expect.poll(() => card.locator('.actions').getByLabel('评论').innerText()).toBe('34')
})

test('own comments hide none of the older ones, and an answer given up is forgotten', async () => {
  const app = await openApp(discussion, { as: 'farmer' })
  await row(app, '学习了').getByText('回复', { exact: true }).click()
  await app.screen.getByPlaceholder('回复：郑秀英').waitFor()
  // He means somebody else.
  await app.screen.locator('.comment').first().getByText('回复', { exact: true }).click()
  await app.page.waitForTimeout(200)
  await app.screen.getByPlaceholder('回复：陈老师').waitFor({ timeout: 1000 })
  await app.page.goBack()
  await app.tap('发表评论...')
  await app.screen.getByPlaceholder('说点什么').waitFor()
  await app.screen.evaluate(screen => screen.scrollTo(0, 0))
  const place = async () => (await row(app, '我也说一句').boundingBox())?.y
  await write(app, '我也说一句')
  expect(await app.sent('tarvex.post.comment.query')).toMatchObject({ PostID: 3024, CommentContent: '我也说一句' })
  await app.see('评论(34)')
  await expect.poll(place).toBeLessThan(700)

  for (const last of ['铵态氮别用多了', '祝丰收']) {
    await toEnd(app)
    await app.see(last)
  }
  await app.see('已显示全部评论')
  expect(await app.screen.locator('.comments > .comment').count()).toBe(26)
  const asked = (await app.received('tarvex.postcomment.list.get')).length
  await toEnd(app)
  await app.page.waitForTimeout(300)
  expect((await app.received('tarvex.postcomment.list.get')).length).toBe(asked)

  await app.tap('发表评论...')
  await write(app, '加我微信')
  await app.see('评论含有广告')
  expect(await app.screen.getByText('加我微信').count()).toBe(0)

  // One that waits for its review may come without its record.
  const verdict = { MessageBody: { result: 3, reason: '' }, CommentDetail: [] }
  await app.answer('tarvex.post.comment.query', { reply: { Data: verdict } })
  await app.tap('发表评论...')
  await write(app, '再说一句')
  await app.see('发表评论...')
  await row(app, '我也说一句').waitFor()
  expect(await app.screen.locator('.comment b:empty').count()).toBe(0)
})

test('who hears nothing of his comment is told so, sees whether it is there, and may send it again', async () => {
  const add = 'tarvex.post.comment.query'
  const app = await openApp(discussion, { as: 'farmer', answers: { [add]: { fault: 'lost', times: 1 } } })
  await app.tap('发表评论...')
  await write(app, '学到了不少')
  await app.see(/可能已经发表，或正在审核/)
  await row(app, '学到了不少').waitFor()
  await app.tap('确定')
  await app.tap('发表评论...')
  await app.screen.getByPlaceholder('说点什么').fill('')
  await app.page.goBack()
  await app.answer(add, { fault: 'broken', times: 1 })
  await app.tap('发表评论...')
  await write(app, '我也来说一句')
  await app.see(/可能已经发表，或正在审核/)
  await app.tap('确定')
  // He decides himself, and has not to write it again.
  await app.tap('发表评论...')
  await app.tap('发表')
  await row(app, '我也来说一句').waitFor()
  expect(await app.received(add)).toHaveLength(3)

  // The same words may be written again.
  await app.tap('发表评论...')
  await write(app, '我也来说一句')
  await app.sent(add, 4)
})

test('who writes while the comments are still on their way writes on when they come', async () => {
  const list = 'tarvex.postcomment.list.get'
  const app = await openApp(discussion, { as: 'farmer', answers: { [list]: { fault: 'broken', times: 2 } } })
  await app.tap('发表评论...')
  const input = app.screen.getByPlaceholder('说点什么')
  await input.fill('我先说一句')
  await row(app, '学习了').waitFor()
  await app.page.waitForTimeout(300)
  expect(await input.inputValue()).toBe('我先说一句')
})

test('a refused like is taken back, and a guest signs in first', async () => {
  const app = await openApp(discussion, {
    as: 'farmer',
    answers: { 'tarvex.post.like.query': { reply: { Status: 'Failed', ErrMsg: '操作太频繁' }, delay: 300 } }
  })
  const like = app.screen.locator('footer .mark').last()
  await like.click()
  await expect.poll(() => like.innerText()).toBe('49')
  await app.see('操作太频繁')
  await expect.poll(() => like.innerText()).toBe('48')

  const guest = await openApp(discussion)
  await guest.tap('发表评论...')
  await guest.at('page-person/login/login-accredit/login-accredit')
})

test('a voice post reads itself while it is shown, and hands over to the audio player', async () => {
  const app = await openApp('/page-share/share-detail/share-detail?PostID=3009', { as: 'farmer' })
  // The voice is short: it may be over before a click finds the cover at rest.
  await app.screen.getByLabel('打开播放器').dispatchEvent('click')
  const { param } = await app.at('page-share/audio-frequency/audio-frequency')
  expect(JSON.parse(param!)).toMatchObject({ PostID: 3009, startTime: expect.any(Number) as number })
  await app.page.goBack()
  await app.see('老叶先黄')
  await app.screen.getByLabel('打开播放器').waitFor({ state: 'detached' })
  await app.tap('听全文')
  await app.screen.getByLabel('关闭').dispatchEvent('click')
  await app.screen.getByLabel('打开播放器').waitFor({ state: 'detached' })
})

test('beside a voice post stand voice posts, also among the favourites', async () => {
  const param = encodeURIComponent(JSON.stringify({ PostID: 3009 }))
  const app = await openApp(`/page-share/audio-frequency/audio-frequency?param=${param}`, { as: 'farmer' })
  await app.tap('我知道了')
  await app.tap('我的收藏')
  const received = () => app.received('tarvex.postaudio.prelist.get')
  await expect.poll(async () => (await received()).map(({ params }) => params.ShareType)).toContain('favorite')
  expect(new Set((await received()).map(({ endpoint }) => endpoint))).toEqual(new Set(['share/v5/share']))
})

test('the last picture opens the goods; two taps open the text in large', async () => {
  const app = await openApp('/page-share/share-detail/share-detail?PostID=3032', { as: 'farmer' })
  await app.see('解决方案')
  expect(await app.screen.getByText('点击查看').count()).toBe(0)
  await app.screen.locator('.strip').evaluate(strip => strip.scrollTo(strip.scrollWidth, 0))
  await app.screen.locator('.solution .price-view').first().waitFor()
  await app.screen.getByText('点击查看').first().click()
  expect(await app.at('page-module/product-detail/product-detail')).toMatchObject({ InnerBuyID: '0' })
  expect((await app.state()).TeacherID).toBe(51)
  await app.page.goBack()
  await app.screen
    .locator('.text')
    .first()
    .dblclick({ position: { x: 5, y: 5 } })
  await app.screen.getByRole('dialog', { name: '全文' }).waitFor()
})

test('an own film is seen while it is under review', async () => {
  const film = {
    PostContentID: 9,
    ContentTypeID: 4,
    MediaPath: 'video/field-1.webm',
    MediaWidth: 360,
    MediaHeight: 640
  }
  const Detail = { PostID: 3027, PostFormatID: 2, PostStatusID: 1, PostContentList: [film] }
  const app = await openApp('/page-share/share-detail/share-detail?PostID=3027&pageType=publish-share', {
    as: 'farmer',
    answers: { 'tarvex.mypost.detail.get': { reply: { Data: { Detail } } } }
  })
  await app.screen.getByLabel('视频').click()
  await app.at('page-share/picture-preview/picture-preview')
  await app.screen.locator('video').waitFor()
})
