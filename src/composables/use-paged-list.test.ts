import { expect, test } from 'vitest'
import { openApp, openFixture, type App } from '../../test/app'

const action = 'tarvex.myteacher.list.get'
const page = (...ids: number[]) => ({
  reply: { Data: { List: ids.map(id => ({ FollowMemberID: id, Nickname: `老师${id}` })) } },
  times: 1
})

test('paged list: failed pages can be loaded again, and removing entries skips none of the following', async () => {
  const app = await openFixture('/src/composables/paged-list.fixture.vue', {
    as: 'farmer',
    answers: { [action]: { reply: { ErrMsg: '服务繁忙' }, times: 1 } }
  })
  const names = () => app.screen.locator('main > button:not(.list-foot)').allTextContents()
  const swipe = async () => {
    await app.page.waitForTimeout(500)
    await app.page.mouse.move(200, 400)
    await app.page.mouse.wheel(0, 80)
  }

  // A toast shows the error. Only the list offers to load again, not the screen too.
  await app.see('加载失败，点击重试')
  await app.page.waitForTimeout(200)
  expect(await app.page.getByText('服务繁忙').count()).toBe(1)
  expect(await app.page.getByText('内容没有加载完').isVisible()).toBe(false)
  await app.screen.getByPlaceholder('备注').fill('村东')
  await app.answer(action, { fault: 'broken', times: 2 })
  await app.tap('加载失败，点击重试')
  await app.see('未连接到服务器')
  expect(await app.page.getByText('未连接到服务器').count()).toBe(1)
  await app.answer(action, page(1, 2))
  await app.tap('加载失败，点击重试')
  await app.see('老师2')
  expect(await app.page.getByText('内容没有加载完').count()).toBe(0)
  expect(await app.screen.getByPlaceholder('备注').inputValue()).toBe('村东')

  await app.answer(action, { fault: 'broken', times: 2 })
  await swipe()
  await app.see('加载失败，点击重试')
  await app.answer(action, { fault: 'broken', times: 2 })
  await swipe()
  await app.sent(action, 8)
  await app.see('加载失败，点击重试')
  // The service has a new entry at the top, so the page overlaps. One record is empty.
  await app.answer(action, {
    reply: { Data: { List: [{ FollowMemberID: 2, Nickname: '老师2' }, {}, { FollowMemberID: 3, Nickname: '老师3' }] } },
    times: 1
  })
  await app.tap('加载失败，点击重试')
  await app.see('老师3')
  expect(await names()).toEqual(['老师1', '老师2', '老师3'])

  await app.tap('老师1')
  await app.answer(action, page(3, 4))
  await swipe()
  await app.see('老师4')
  expect(await names()).toEqual(['老师2', '老师3', '老师4'])
  expect((await app.received(action)).map(({ params }) => params.PageID)).toEqual([1, 1, 1, 1, 2, 2, 2, 2, 2, 2])

  // The remaining entries do not fill the screen: the next page is loaded automatically.
  await app.answer(action, page(4, 5))
  for (const name of ['老师2', '老师3']) await app.tap(name)
  await app.see('老师5')
  await app.answer(action, page())
  for (const name of ['老师4', '老师5']) await app.tap(name)
  await app.see('没有人')
})

const people = Array.from({ length: 25 }, (_, index) => index + 1)
const pages = (ids: number[]) => [0, 10, 20].map(start => ids.slice(start, start + 10))
const reply = (ids: number[], Count: number) => ({
  reply: {
    Data: { List: ids.map(id => ({ FollowMemberID: id, Nickname: `老师${id}`, IsFollowed: 1 as const })), Count }
  },
  times: 1
})

/** Scrolls to the end of the list, which must contain all teachers. */
async function seeEverybody(app: App): Promise<void> {
  await expect
    .poll(async () => {
      await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
      return app.screen.getByText('没有更多数据了').isVisible()
    })
    .toBe(true)
  expect(await app.screen.getByText(/^老师\d+$/).allTextContents()).toEqual(people.map(id => `老师${id}`))
}

test('followed teachers: after unfollowing three, the next pages skip nobody', async () => {
  const app = await openApp('/page-person/follow/follow', {
    as: 'farmer',
    answers: { [action]: reply(pages(people)[0]!, 25), 'tarvex.member.follow.query': { reply: {} } }
  })
  for (const count of [1, 2, 3]) {
    await app.screen.getByText('已关注').first().click()
    await expect.poll(() => app.screen.getByRole('button', { name: '关注', exact: true }).count()).toBe(count)
  }
  // The service's list no longer contains the three.
  for (const ids of pages(people.slice(3))) await app.answer(action, reply(ids, 22))
  await seeEverybody(app)
  expect((await app.received(action)).map(({ params }) => params.PageID)).toEqual([1, 1, 2, 3])
})

test('followed teachers: after unfollowing one while a page is being loaded, the next page skips nobody', async () => {
  const app = await openApp('/page-person/follow/follow', {
    as: 'farmer',
    answers: { [action]: reply(pages(people)[0]!, 25), 'tarvex.member.follow.query': { reply: {} } }
  })
  await app.see('老师10')
  await app.answer(action, { ...reply(pages(people)[1]!, 25), delay: 'held' })
  await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
  await app.sent(action, 2)
  await app.screen.getByText('已关注').last().click()
  await app.screen.getByRole('button', { name: '关注', exact: true }).waitFor()
  // The service's second page now ends with the 21st teacher.
  for (const ids of pages(people.filter(id => id !== 10)).slice(1)) await app.answer(action, reply(ids, 24))
  await app.release(action)
  await seeEverybody(app)
  expect((await app.received(action)).map(({ params }) => params.PageID)).toEqual([1, 2, 2, 3])
})

test('followed teachers: if the service sends 0 as the count, the list ends with an empty page', async () => {
  const app = await openApp('/page-person/follow/follow', {
    as: 'farmer',
    answers: { [action]: reply(pages(people)[0]!, 0) }
  })
  for (const ids of [...pages(people).slice(1), []]) await app.answer(action, reply(ids, 0))
  await seeEverybody(app)
  expect((await app.received(action)).map(({ params }) => params.PageID)).toEqual([1, 2, 3, 4])
})

test('income details: a network error in a tab that has been left is not shown', async () => {
  const records = 'tarvex.profitrecord.list.get\t'
  const app = await openApp('/page-person/my-income/income-detail', {
    as: 'farmer',
    answers: { [records]: { delay: 'held', fault: 'broken', times: 1 } }
  })
  await app.sent(records)
  await app.tap('已确认')
  await app.see(/880052/)
  // The request is repeated automatically, and fails again.
  await app.answer(records, { fault: 'broken', times: 1 })
  await app.control({ release: records })
  await app.sent(records, 3)
  await app.page.waitForTimeout(500)
  expect(await app.page.getByText('内容没有加载完').count()).toBe(0)
})

test('post feed: if the service refuses the next page, it is not requested again and again', async () => {
  const posts = 'tarvex.post.list.get'
  const app = await openApp('/pages/share/share', { as: 'farmer' })
  await app.screen.locator('.post-card').first().waitFor()
  const before = (await app.received(posts)).length
  await app.answer(posts, { reply: { ErrMsg: '服务繁忙' }, delay: 100 })
  for (let swipe = 0; swipe < 6; swipe++) {
    await app.finger([150, 700], [150, 150])
    await app.page.waitForTimeout(300)
  }
  await app.see('加载失败，点击重试')
  await app.page.waitForTimeout(1500)
  expect((await app.received(posts)).length - before).toBeLessThanOrEqual(6)
})
