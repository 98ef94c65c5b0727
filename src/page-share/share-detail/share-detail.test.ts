import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const discussion = '/page-share/share-detail/share-detail?PostID=3024'
const write = async (app: App, text: string) => {
  await app.screen.getByLabel('评论', { exact: true }).and(app.screen.locator('input')).fill(text)
  await app.tap('发表')
}
const toEnd = (app: App) => app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
const row = (app: App, text: string) => app.screen.locator('.comment', { hasText: text })

test('post: a like and a reply also show in the list that the post was opened from', async () => {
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

  // Writes a reply in the popup with all replies, which then shows it.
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
  // With more than one page of replies, a new one hides no older one.
  const replies = app.screen.locator('.replies .list .comment')
  const scrollThrough = async () => {
    for (const end of [replies.first(), replies.last()]) await end.scrollIntoViewIfNeeded()
    return replies.count()
  }
  for (const count of [10, 11, 12]) {
    await replies.last().getByText('回复', { exact: true }).click()
    await write(app, '谢谢')
    await app.see(`全部回复(${count})`)
    await expect.poll(scrollThrough).toBe(count)
  }
  await app.page.goBack()
  await app.gone('全部回复(12)')
  await app.page.goBack()
  await app.at('page-share/crop-home/crop-home')
  await expect.poll(() => card.locator('.actions .mark').last().innerText()).toBe('49')
  await expect.poll(() => card.locator('.actions').getByLabel('评论').innerText()).toBe('37')
})

test('post: own comments do not hide older ones, and closing the input cancels an empty reply', async () => {
  const app = await openApp(discussion, { as: 'farmer' })
  await row(app, '学习了').getByText('回复', { exact: true }).click()
  await app.screen.getByPlaceholder('回复：郑秀英').waitFor()
  // Replies to another comment instead.
  await app.screen.locator('.comment').first().getByText('回复', { exact: true }).click()
  await app.page.waitForTimeout(200)
  await app.screen.getByPlaceholder('回复：陈老师').waitFor({ timeout: 1000 })
  await app.page.goBack()
  await app.tap('发表评论...')
  const input = app.screen.getByPlaceholder('说点什么')
  await input.waitFor()
  // The input stays open if the user switches to another app.
  await input.dispatchEvent('blur')
  await app.page.waitForTimeout(200)
  expect(await input.isVisible()).toBe(true)
  await app.screen.evaluate(screen => screen.scrollTo(0, 0))
  const top = async () => (await row(app, '我也说一句').boundingBox())?.y
  await write(app, '我也说一句')
  expect(await app.sent('tarvex.post.comment.query')).toMatchObject({ PostID: 3024, CommentContent: '我也说一句' })
  await app.see('评论(34)')
  await expect.poll(top).toBeLessThan(700)

  for (const last of ['铵态氮别用多了', '祝丰收']) {
    await toEnd(app)
    await app.see(last)
  }
  await app.see('已显示全部评论')
  expect(await app.screen.locator('.comments > .comment').count()).toBe(26)
  const requestCount = (await app.received('tarvex.postcomment.list.get')).length
  await toEnd(app)
  await app.page.waitForTimeout(300)
  expect((await app.received('tarvex.postcomment.list.get')).length).toBe(requestCount)

  await app.tap('发表评论...')
  await write(app, '加我微信')
  await app.see('评论含有广告')
  expect(await app.screen.getByText('加我微信').count()).toBe(0)

  // `CommentDetail` may be empty while the comment is under review.
  const verdict = { MessageBody: { result: 3, reason: '' }, CommentDetail: [] }
  await app.answer('tarvex.post.comment.query', { reply: { Data: verdict } })
  await app.tap('发表评论...')
  await write(app, '再说一句')
  await app.see('发表评论...')
  await row(app, '我也说一句').waitFor()
  expect(await app.screen.locator('.comment b:empty').count()).toBe(0)
})

test('post: after a lost reply a message and the new comments are shown, and the text can be sent again', async () => {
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
  // The text is still in the input, and can be sent again.
  await app.tap('发表评论...')
  await app.tap('发表')
  await row(app, '我也来说一句').waitFor()
  expect(await app.received(add)).toHaveLength(3)

  // The same text can be sent twice on purpose.
  await app.tap('发表评论...')
  await write(app, '我也来说一句')
  await app.sent(add, 4)
})

test('post: a comment being typed is kept when the comments have loaded', async () => {
  const list = 'tarvex.postcomment.list.get'
  const app = await openApp(discussion, { as: 'farmer', answers: { [list]: { fault: 'broken', times: 2 } } })
  await app.tap('发表评论...')
  const input = app.screen.getByPlaceholder('说点什么')
  await input.fill('我先说一句')
  await row(app, '学习了').waitFor()
  await app.page.waitForTimeout(300)
  expect(await input.inputValue()).toBe('我先说一句')
})

test('post: a refused like is undone, and a guest is sent to sign-in', async () => {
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
  await guest.open('/page-share/share-detail/share-detail?PostID=3015')
  await guest.tap('免费咨询')
  await guest.at('page-person/login/login-accredit/login-accredit')
})

test('voice post: plays by itself while its screen is shown, and continues in the audio player', async () => {
  const app = await openApp('/page-share/share-detail/share-detail?PostID=3009', { as: 'farmer' })
  // An ordinary click waits until the cover has stopped moving. By then the short recording may have ended.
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

test('audio player: a voice post is followed by voice posts, also in the favourites', async () => {
  const param = encodeURIComponent(JSON.stringify({ PostID: 3009 }))
  const app = await openApp(`/page-share/audio-frequency/audio-frequency?param=${param}`, { as: 'farmer' })
  await app.tap('我知道了')
  await app.tap('我的收藏')
  const received = () => app.received('tarvex.postaudio.prelist.get')
  await expect.poll(async () => (await received()).map(({ params }) => params.ShareType)).toContain('favorite')
  expect(new Set((await received()).map(({ endpoint }) => endpoint))).toEqual(new Set(['share/v5/share']))
})

test('post: the last picture unfolds the recommended items, and a double tap enlarges the text', async () => {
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

test('post: its author can play a video that is under review', async () => {
  const video = {
    PostContentID: 9,
    ContentTypeID: 4,
    MediaPath: 'video/field-1.webm',
    MediaWidth: 360,
    MediaHeight: 640
  }
  const Detail = { PostID: 3027, PostFormatID: 2, PostStatusID: 1, PostContentList: [video] }
  const app = await openApp('/page-share/share-detail/share-detail?PostID=3027&pageType=publish-share', {
    as: 'farmer',
    answers: { 'tarvex.mypost.detail.get': { reply: { Data: { Detail } } } }
  })
  await app.screen.getByLabel('视频').click()
  await app.at('page-share/picture-preview/picture-preview')
  await app.screen.locator('video').waitFor()
})
