import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('statistics: a teacher sees the consultations by month and by week', async () => {
  const app = await openApp('/page-person/statistics/statistics', { as: 'teacher' })
  await app.see('173次')
  await app.screen.getByRole('img', { name: '咨询作物分布' }).locator('canvas').waitFor()
  await app.tap('按月')
  await app.tap('按周')
  await app.see('近8周咨询量')
  expect(
    (await app.received('tarvex.report.consultationvolume.get\t')).map(({ params }) => params.Granularity)
  ).toEqual(['month', 'week'])
})

test('statistics: a teacher without consultations sees a text instead of the crop chart', async () => {
  const app = await openApp('/page-person/statistics/statistics', { as: 'professor' })
  await app.see('暂无咨询作物')
})

test('statistics: totals that are loaded late do not reset the chosen period', async () => {
  const totals = 'tarvex.report.total.get'
  const app = await openApp('/page-person/statistics/statistics', {
    as: 'teacher',
    answers: { [totals]: { fault: 'broken', times: 2 } }
  })
  await app.tap('按周')
  await app.see('近8周咨询量')
  await app.see('173次')
  expect(await app.received('tarvex.report.consultationvolume.get\t')).toHaveLength(2)
})
