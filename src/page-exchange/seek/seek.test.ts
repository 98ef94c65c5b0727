import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('a list that cannot be had leaves the way to the others; a recalled text is not repeated', async () => {
  const app = await openApp('/page-exchange/seek/seek', { as: 'teacher' })
  const choose = (name: string) => app.screen.getByRole('tab', { name }).click()
  await app.see('黄瓜化瓜怎么办？')
  await app.answer('tarvex.consult.teacher.list', { fault: 'broken', times: 2 })
  await choose('排队中')
  await app.see('点击重试')
  await choose('咨询中')
  await app.see('先停几天水，看看根。')

  const place = { CategoryID: 101, ConsultMemberID: 1002 }
  const { Data } = await app.call<{ Data: { List: { ConsultMessageID: number }[] } }>(
    '/src/api/talk/consult.ts',
    'getConsultMessages',
    place
  )
  await app.call('/src/api/talk/consult.ts', 'revokeConsultMessages', {
    ...place,
    ConsultMessageIDList: [Data.List.at(-1)!.ConsultMessageID]
  })
  await choose('全部')
  await app.see('陈老师撤回了一条消息')
  expect(await app.page.getByText('先停几天水').count()).toBe(0)
})
