import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const card = (app: App, title: string) => app.screen.locator('.post-card', { hasText: title })
const expectTab = (app: App, tab: string) =>
  expect.poll(() => app.screen.getByRole('tab', { selected: true }).innerText()).toBe(tab)
const posts = (from: number, count: number) =>
  Array.from({ length: count }, (_, index) => ({
    PostID: from + index,
    PostTitle: `分享${from + index}`,
    PostFormatID: 2,
    PublishNickname: '农友',
    LikeCount: 0,
    IsLike: 0,
    PostContentList: [],
    ThumbImagePath: 'photo/corn-1-720x480.jpg'
  }))

test('share tab: like a post, filter the feeds, and write a post about a crop', async () => {
  const app = await openApp('/pages/share/share', { as: 'farmer' })
  const like = card(app, '寒潮要来了').locator('.like')
  await expect.poll(() => like.innerText()).toBe('119')
  for (const count of ['120', '119', '120']) {
    await like.click()
    await expect.poll(() => like.innerText()).toBe(count)
  }
  await app.tap('精华')
  await app.gone('寒潮要来了')
  await app.see('跟着陈老师的方法')
  expect(await app.sent('tarvex.post.list.get', 2)).toMatchObject({
    ShareType: 'allshare',
    RecommendType: 'essence',
    PageID: 1,
    PageSize: 10
  })

  await app.tap('农技知识')
  await app.see('寒潮要来了')
  await app.screen.getByRole('button', { name: '果树', exact: true }).click()
  await app.gone('寒潮要来了')
  expect(await app.sent('tarvex.post.list.get', 4)).toMatchObject({
    ShareType: 'knowledge',
    RecommendType: 'all',
    CategoryID: 200
  })
  await app.see('葡萄清园')
  expect(await app.screen.getByLabel('发布分享').count()).toBe(0)

  await app.page.waitForTimeout(500)
  await app.tap('农友分享')
  await expect.poll(() => like.innerText()).toBe('120')
  expect(await app.sent('tarvex.post.list.get', 5)).not.toHaveProperty('CategoryID')
  await app.screen.getByLabel('发布分享').click()
  await app.screen.getByRole('dialog').getByText('黄瓜').click()
  await app.tap('确定')
  const { param } = await app.at('page-share/record-farming/record-farming')
  expect(JSON.parse(param!)).toMatchObject({
    title: '我要分享',
    type: 'share',
    showTime: false,
    CategoryID: 102,
    CategoryName: '黄瓜'
  })
})

test('share tab: the feed is loaded page by page, and a late reply does not get into another feed', async () => {
  const app = await openApp('/pages/share/share', {
    as: 'farmer',
    answers: { 'tarvex.post.list.get': { reply: { Data: { List: posts(1, 10) } }, times: 1 } }
  })
  await app.see('分享10')
  await app.answer('tarvex.post.list.get', { reply: { Data: { List: posts(11, 3) } }, delay: 300, times: 1 })
  for (const part of [1, 0, 1])
    await app.screen.evaluate((screen, to) => screen.scrollTo(0, screen.scrollHeight * to), part)
  await app.see('分享13')
  await app.see('没有更多数据了')
  expect((await app.received('tarvex.post.list.get')).map(({ params }) => params.PageID)).toEqual([1, 2])
  const columns = app.screen.locator('.column')
  expect((await columns.first().innerText()).match(/分享\d+/g)).toEqual(
    [1, 3, 5, 7, 9, 11, 13].map(number => `分享${number}`)
  )

  await app.answer('tarvex.post.list.get', { reply: { Data: { List: posts(50, 2) } }, delay: 1200, times: 1 })
  await app.tap('关注')
  await app.page.waitForTimeout(550)
  await app.tap('农技知识')
  await app.see('寒潮要来了')
  await app.page.waitForTimeout(1000)
  expect(await app.screen.getByText('分享50').count()).toBe(0)
  await expectTab(app, '农技知识')
})

test('share tab: a reload keeps a like that is still being sent, until the service refuses it', async () => {
  const [list, like] = ['tarvex.post.list.get', 'tarvex.post.like.query']
  const app = await openApp('/pages/share/share', {
    as: 'farmer',
    answers: { [list]: { reply: { Data: { List: posts(1, 2) } }, times: 1 } }
  })
  for (const [title, filter, reply, isLiked] of [
    ['分享1', '置顶', {}, 'true'],
    ['分享2', '精华', { ErrMsg: '分享已删除' }, 'false']
  ] as const) {
    const mark = card(app, title).locator('.like')
    await app.answer(like, { reply, delay: 'held', times: 1 })
    await mark.click()
    for (const load of [() => app.finger([200, 400], [200, 650]), () => app.tap(filter)]) {
      const length = (await app.received(list)).length + 2
      await app.answer(list, { reply: { Data: { List: posts(1, length) } }, times: 1 })
      await load()
      await app.see(`分享${length}`)
      expect(await mark.getAttribute('aria-pressed')).toBe('true')
    }
    await app.release(like)
    await expect.poll(() => mark.getAttribute('aria-pressed')).toBe(isLiked)
  }
})

test('share tab: on return it shows likes and the tab that other screens have set', async () => {
  const app = await openApp('/pages/share/share', { as: 'farmer' })
  await app.see('寒潮要来了')
  const leave = async (values: object) => {
    await app.page.evaluate('import("/src/platform/pages.ts").then(pages => pages.switchTab("/pages/my/my"))')
    await app.call('/src/store.ts', 'setStates', values)
    await app.page.evaluate('import("/src/platform/pages.ts").then(pages => pages.switchTab("/pages/share/share"))')
  }
  const first = app.screen.locator('.post-card').first()
  // `innerText` is empty until the card has been painted.
  const title = await first.textContent()

  // A video liked on the home tab has another index in this list, or is missing here.
  await app.call('/src/api/posts/post.ts', 'likePost', { PostID: 3035 })
  await leave({ refreshList: { id: 3035, index: 0 } })
  await expect.poll(() => card(app, '第一次直播').locator('.like').innerText()).toBe('20')
  expect(await first.textContent()).toBe(title)

  await leave({ shareTab: 'follow' })
  await expectTab(app, '关注')
  await app.gone('白菜丰收')
  expect(await app.state()).toMatchObject({ refreshList: null, shareTab: null })
})

test('share tab: opened for the followed posts, it selects their tab; a guest has to sign in to write', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  await app.call('/src/store.ts', 'setState', 'shareTab', 'follow')
  await app.screen.getByRole('button', { name: '分享', exact: true }).click()
  await app.see('寒潮要来了')
  await expectTab(app, '关注')

  const guest = await openApp('/pages/share/share')
  await guest.see('寒潮要来了')
  await guest.screen.getByLabel('发布分享').click()
  await guest.at('page-person/login/login-accredit/login-accredit')
})

test('share tab: a swipe on a popup does not refresh the feed behind it', async () => {
  const app = await openApp('/pages/share/share', { as: 'farmer' })
  await app.see('寒潮要来了')
  await app.page.evaluate('Object.defineProperty(navigator, "connection", { value: { type: "cellular" } })')
  await app.screen.locator('.post-card').first().click()
  const popup = await app.see('流量提醒')
  const place = await popup.boundingBox()
  await app.finger([200, 400], [200, 650])
  await app.page.waitForTimeout(400)
  expect(await popup.boundingBox()).toEqual(place)
  await app.tap('取消')
  await app.gone('流量提醒')
  expect(await app.received('tarvex.post.list.get')).toHaveLength(1)
  await app.finger([200, 400], [200, 650])
  await app.sent('tarvex.post.list.get', 2)
})
