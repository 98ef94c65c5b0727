import { expect, test } from 'vitest'
import { openFixture } from '../../../test/app'

const post = (PostID: number, fields: object) => ({
  PostID,
  PostTitle: `分享${PostID}`,
  PostFormatID: 2,
  MemberID: 2001,
  PublishNickname: '陈老师',
  IsLike: 0,
  LikeCount: 0,
  ThumbImagePath: '',
  PostContentList: [],
  ...fields
})
const play = 'page-share/picture-preview/picture-preview'

test('post list: on mobile data, pictures need the consent of the user; voice posts and articles do not', async () => {
  const List = [post(1, {}), post(2, { PostFormatID: 3 }), post(3, { PostFormatID: 1 })]
  const app = await openFixture('/src/components/posts/waterfall.fixture.vue', {
    as: 'farmer',
    answers: { 'tarvex.post.list.get': { reply: { Data: { List } } } }
  })
  const [picture, voice] = [
    app.screen.locator('.post-card').first(),
    app.screen.locator('.column').last().locator('.post-card').first()
  ]
  await picture.click()
  expect(JSON.parse((await app.at(play)).param!)).toMatchObject({ PostID: 1, shareLen: 0, type: 'allshare' })
  await app.page.goBack()

  await app.page.evaluate('Object.defineProperty(navigator, "connection", { value: { type: "cellular" } })')
  await picture.click()
  await app.see('流量提醒')
  expect(await app.storage('showNetworkHint')).toBe(false)
  await app.tap('取消')
  await app.gone('流量提醒')
  await voice.click()
  expect(await app.at('page-share/share-detail/share-detail')).toMatchObject({
    PostID: '2',
    shareLen: '1',
    pageType: 'allshare'
  })
  await app.page.goBack()
  await app.tap('分享3')
  expect(await app.at('page-share/share-detail/share-detail')).toMatchObject({ PostID: '3' })
  await app.page.goBack()

  await picture.click()
  await app.tap('不再提醒')
  await app.screen.getByRole('button', { name: '确定' }).click()
  await app.at(play)
  await app.page.goBack()
  await picture.click()
  await app.at(play)
})

test('post list: a refused like is undone; a long press offers to report one post at a time', async () => {
  const app = await openFixture('/src/components/posts/waterfall.fixture.vue', { as: 'farmer' })
  const [one, other] = [app.screen.locator('.post-card').nth(0), app.screen.locator('.post-card').nth(1)]
  await app.answer('tarvex.post.like.query', { reply: { Status: 'Waiting' }, times: 1 })
  const count = await one.locator('.like').innerText()
  await one.locator('.like').click()
  await app.sent('tarvex.post.like.query')
  await expect.poll(() => one.locator('.like').innerText()).toBe(count)

  for (const card of [one, other]) {
    await card.locator('.cover').hover()
    await app.page.mouse.down()
    await card.getByText('举报').waitFor()
    await app.page.mouse.up()
  }
  expect(await app.screen.getByText('举报').count()).toBe(1)
  await app.tap('举报')
  expect(await app.at('page-person/suggestion/suggestion')).toEqual({ tabType: '1' })
})
