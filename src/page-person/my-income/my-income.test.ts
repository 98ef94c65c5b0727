import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const list = 'tarvex.profitrecord.list.get\t'
const records = (from: number) => ({
  reply: {
    Data: {
      ProfitRecordList: Array.from({ length: 10 }, (_, index) => ({
        CoreOrderID: from + index,
        ProfitRecordStatusID: 2,
        PendingAmount: '1.50',
        ConfirmedAmount: '1.50',
        AddTime: '',
        ConfirmTime: ''
      }))
    }
  }
})

test('income: a member sees the amounts; a guest sees zeros and is sent to sign-in', async () => {
  const app = await openApp('/page-person/my-income/my-income', { as: 'farmer' })
  await app.see('309.10')
  await app.see('订单售后')
  await app.tap('查看全部')
  await app.at('page-person/my-income/income-detail')

  const guest = await openApp('/page-person/my-income/my-income')
  await guest.see('暂无收益')
  expect(await guest.screen.locator('.today dd').allTextContents()).toEqual(['0', '0', '0'])
  await guest.tap('查看全部')
  await guest.at('page-person/login/login-accredit/login-accredit')
})

test('income details: a filter applies to all pages until another one is confirmed', async () => {
  const app = await openApp('/page-person/my-income/income-detail', { as: 'farmer' })
  await app.see('880126')
  const openFilter = () => app.screen.getByRole('button', { name: '筛选' }).click()
  await openFilter()
  await app.tap('已确定')
  await app.screen.getByRole('button', { name: '开始日期' }).first().click()
  await app.tap('确定')
  await app.screen.locator('.van-picker').waitFor({ state: 'hidden' })
  await app.answer(list, { ...records(1), times: 1 })
  await app.tap('确定')
  await app.see('订单编号：10')
  expect(await app.screen.locator('.current').textContent()).toBe('已确认')

  // An unconfirmed choice changes nothing, and reaching the end repeatedly requests the next page once.
  await openFilter()
  await app.tap('重置')
  await app.page.mouse.click(10, 830)
  await app.gone('提现状态')
  await app.answer(list, { ...records(11), delay: 1000, times: 1 })
  const scrollTo = (part: number) =>
    app.screen.evaluate((screen, to) => screen.scrollTo(0, screen.scrollHeight * to), part)
  for (const part of [1, 0, 1]) await scrollTo(part)
  await app.see('订单编号：20')
  const sent = (await app.received(list)).map(({ params: { StatusID, PageID, AddStartDate } }) => ({
    StatusID,
    PageID,
    AddStartDate
  }))
  const AddStartDate = expect.stringMatching(/^\d{4}-\d\d-\d\d $/)
  expect(sent).toEqual([
    { StatusID: 0, PageID: 1, AddStartDate: '' },
    { StatusID: 2, PageID: 1, AddStartDate },
    { StatusID: 2, PageID: 2, AddStartDate }
  ])

  await app.answer(list, { reply: { Data: { ProfitRecordList: [] } } })
  await scrollTo(1)
  await app.sent(list, 4)
  await app.gone('加载中')
  await scrollTo(0)
  await scrollTo(1)
  await app.see('没有更多了')

  await app.tap('全部')
  await app.see('暂无收益')
  expect(await app.sent(list, 5)).toMatchObject({ StatusID: 0, PageID: 1, AddStartDate: '' })
})
