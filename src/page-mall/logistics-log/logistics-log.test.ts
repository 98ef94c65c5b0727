import { test } from 'vitest'
import { openApp } from '../../../test/app'

test('an order in three packages: the first is unfolded, the others unfold on their own', async () => {
  const app = await openApp('/page-mall/logistics-log/logistics-log?CoreOrderID=26120879', { as: 'farmer' })
  await app.see('当前订单已拆分成3个包裹，1个已发出')
  await app.see(/转运中心】已揽收/)
  await app.screen.getByRole('button', { name: '已签收' }).click()
  await app.screen.getByText(/转运中心】已揽收/).nth(1).waitFor()
})
