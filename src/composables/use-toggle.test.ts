import { expect, test } from 'vitest'
import { openApp } from '../../test/app'

test('a mark whose reply was lost is read anew, and the next tap takes off what is on', async () => {
  const favorite = 'tarvex.post.favorite.query'
  const app = await openApp('/page-share/share-detail/share-detail?PostID=3001', {
    as: 'farmer',
    answers: { [favorite]: { fault: 'lost', times: 1 } }
  })
  const star = app.screen.getByRole('button', { name: '收藏' }).first()
  const isOn = () => star.getAttribute('aria-pressed')
  const before = await isOn()
  await star.click()
  // It stays as it was tapped, and nothing is sent twice.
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
