import { expect, test } from 'vitest'
import { openApp } from '../../test/app'
import { handOver } from '../../test/sms'

test('favourite: after a lost reply its value is loaded, and the next tap turns it off', async () => {
  const favorite = 'tarvex.post.favorite.query'
  const app = await openApp('/page-share/share-detail/share-detail?PostID=3001', {
    as: 'farmer',
    answers: { [favorite]: { fault: 'lost', times: 1 } }
  })
  const star = app.screen.getByRole('button', { name: '收藏' }).first()
  const isOn = () => star.getAttribute('aria-pressed')
  const before = await isOn()
  await star.click()
  // The star stays on, and the request is not repeated.
  await expect.poll(async () => (await app.received('tarvex.post.detail.get')).length).toBe(2)
  expect([before, await isOn()]).toEqual(['false', 'true'])
  expect(await app.received(favorite)).toHaveLength(1)

  await app.answer(favorite, { fault: 'broken', times: 1 })
  await star.click()
  await app.sent(favorite, 3)
  expect(await isOn()).toBe('false')
  await app.page.reload()
  await expect.poll(isOn).toBe('false')
})

test('likes and follows: a change on one screen appears on all others', async () => {
  const [like, follow] = ['tarvex.post.like.query', 'tarvex.member.follow.query']
  const app = await openApp('/pages/share/share', { as: 'farmer' })
  const card = app.screen.locator('.post-card', { hasText: '第一次直播' }).locator('.like')
  await expect.poll(() => card.innerText()).toBe('19')
  const detail = '/page-share/share-detail/share-detail?PostID=3035'

  // On a slow network, the user returns before the reply.
  await app.answer(like, { delay: 'held', times: 1 })
  await app.open(detail)
  await app.screen.locator('footer .mark').last().click()
  await app.sent(like)
  await app.page.goBack()
  await app.at('pages/share/share')
  await expect.poll(() => card.innerText()).toBe('20')
  await card.click()
  expect(await card.innerText()).toBe('19')
  await app.release(like)
  await app.sent(like, 2)

  // The member has liked the post on another phone: all screens show the newest data from the service.
  await app.call('/src/api/posts/post.ts', 'likePost', { PostID: 3035 })
  await app.open(detail)
  await expect.poll(() => app.screen.locator('footer .mark').last().innerText()).toBe('20')
  await app.page.goBack()
  await app.at('pages/share/share')
  await expect.poll(() => card.innerText()).toBe('20')
  await card.click()
  await app.sent(like, 4)
  expect(await card.innerText()).toBe('19')

  await app.open('/page-person/my-group/my-group?pageType=follow')
  const row = app.screen.getByRole('listitem').filter({ hasText: '周教授' })
  await row.click()
  await app.screen.locator('.buttons .follow-button').click()
  await app.sent(follow)
  await app.screen.locator('.buttons').getByText('关注', { exact: true }).waitFor()
  await app.page.goBack()
  await row.getByRole('button', { name: '关注', exact: true }).click()
  await app.see('关注成功')
  expect(await app.received(follow)).toHaveLength(2)
})

test('switch: it keeps its new position when the screen is reloaded before the reply', async () => {
  const top = 'tarvex.chatgroup.settop'
  const app = await openApp('/page-exchange/group-set/group-set?ChatGroupID=1', { as: 'farmer' })
  const isOn = () => app.screen.getByRole('switch').getAttribute('aria-checked')
  await expect.poll(isOn).toBe('false')
  await app.answer(top, { delay: 'held', times: 1 })
  await app.screen.getByRole('switch').click()
  await app.sent(top)
  await app.open('/page-exchange/group-code/group-code?ChatGroupID=1')
  await app.at('page-exchange/group-code/group-code')
  const read = (await app.received('tarvex.chatgroup.info.get')).length
  await app.page.goBack()
  await app.sent('tarvex.chatgroup.info.get', read + 1)
  await app.release(top)
  await expect.poll(isOn).toBe('true')
})

test('favourite: a lost change is not sent again in the name of the next member', async () => {
  const favorite = 'tarvex.post.favorite.query'
  const app = await openApp('/page-share/share-detail/share-detail?PostID=3001', {
    as: 'farmer',
    phone: 'web',
    answers: { [favorite]: { delay: 'held', fault: 'lost', times: 1 } }
  })
  await app.screen.getByRole('button', { name: '收藏' }).first().click()
  await app.sent(favorite)
  await handOver(app, '13800000002')
  const asked = await app.received('tarvex.post.detail.get')
  await app.control({ release: favorite })
  await app.sent('tarvex.post.detail.get', asked.length + 1)
  await app.page.waitForTimeout(500)
  expect(await app.received(favorite)).toHaveLength(1)
})
