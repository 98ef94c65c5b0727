import { expect, test } from 'vitest'
import { openApp } from '../../test/app'

test('newestOnly: after each network error, the data are loaded again automatically', async () => {
  const account = 'tarvex.account.detail.get'
  const app = await openApp('/page-person/point-account/point-account', { as: 'farmer' })
  await app.see('326')
  for (const balance of [401, 402]) {
    const asked = (await app.received(account)).length
    await app.answer(account, { fault: 'broken', times: 2 })
    await app.call('/src/platform/pages.ts', 'refreshTop')
    await app.sent(account, asked + 2)
    await app.answer(account, { reply: { Data: { AccountDetail: { BalanceAmount: balance } } } })
    await app.page.getByText(String(balance)).waitFor({ timeout: 6000 })
    expect(await app.received(account)).toHaveLength(asked + 3)
  }
})
