import { expect, test } from 'vitest'
import { openApp } from '../../test/app'

test('push: the service receives the push id, and a tapped message opens its screen', async () => {
  const app = await openApp('/page-person/follow/follow', { as: 'farmer' })
  expect(await app.sent('tarvex.client.bind', 2)).toMatchObject({ PushClientID: expect.stringMatching(/^push-./) })
  await app.page.evaluate(() =>
    dispatchEvent(new CustomEvent('push', { detail: { PagePath: '/page-person/my-group/my-group?type=1' } }))
  )
  expect(await app.at('page-person/my-group/my-group')).toEqual({ type: '1' })
})
