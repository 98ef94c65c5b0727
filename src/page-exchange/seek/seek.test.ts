import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('consultation list: after a failed load the other tabs still work; a recalled text is not shown', async () => {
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
    '/src/api/chat/consult.ts',
    'getConsultMessages',
    place
  )
  await app.call('/src/api/chat/consult.ts', 'revokeConsultMessages', {
    ...place,
    ConsultMessageIDList: [Data.List.at(-1)!.ConsultMessageID]
  })
  await choose('全部')
  await app.see('陈老师撤回了一条消息')
  expect(await app.page.getByText('先停几天水').count()).toBe(0)
})

test('consultation list: length and scroll position stay on return, and entries are updated', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer', size: { width: 390, height: 700 } })
  const consults = Array.from({ length: 25 }, (_consult, index) => ({
    ConsultID: index + 1,
    CategoryID: 101,
    MemberID: 1001,
    CategoryName: `番茄${index + 1}`,
    LastMessage: { MessageTypeID: 2, MessageFormatID: 1, MessageContent: '叶子发黄', AddTime: '昨天' }
  }))
  await app.page.route('**/share/v1/consult', route => {
    const { Action, PageID } = route.request().postDataJSON() as { Action: string; PageID: number }
    if (Action !== 'tarvex.consult.list.get') return route.continue()
    const Data = consults.slice((PageID - 1) * 10, PageID * 10)
    return route.fulfill({ json: { Status: 'Success', ErrCode: 0, ErrMsg: '', Reason: '', Data } })
  })
  await app.open('/page-exchange/seek/seek')
  const rows = app.screen.locator('.seek li')
  await expect
    .poll(async () => {
      await app.screen.evaluate(page => page.scrollTo(0, page.scrollHeight))
      return rows.count()
    })
    .toBe(25)
  await app.tap('番茄24')
  await app.at('page-exchange/consult/consult')
  consults[23]!.CategoryName = '黄瓜'
  await app.page.goBack()
  await app.see('黄瓜')
  expect(await rows.count()).toBe(25)
  expect(await app.screen.evaluate(page => page.scrollTop)).toBeGreaterThan(500)
})

test('consultation list: the back button closes the filter, not the screen', async () => {
  const app = await openApp('/page-exchange/seek/seek', { as: 'teacher' })
  await app.screen.getByLabel('筛选').click()
  await app.see('农户')
  await app.page.goBack()
  await app.gone('农户')
  await app.at('page-exchange/seek/seek')
})
