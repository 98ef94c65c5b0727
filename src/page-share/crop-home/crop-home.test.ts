import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { stepInto } from './step-into'

test.each([
  [undefined, 1, { apply: true, opens: 'list' }],
  [undefined, 0, { apply: true, opens: 'chat' }],
  [1, 0, { apply: false, opens: 'list' }],
  [2, 1, { apply: false, opens: 'chat' }],
  [3, 0, undefined],
  [4, 1, { apply: true, opens: 'list' }],
  [4, 0, { apply: true, opens: 'chat' }],
  [5, 0, { apply: true }],
  [6, 1, { apply: true }],
  [7, 0, { apply: false }]
])('stepInto: member status %s, IsNeedVerify %s', (status, IsNeedVerify, step) => {
  expect(
    stepInto({
      ChatGroupDetail: { ChatGroupID: 1, IsNeedVerify: IsNeedVerify as 0 | 1 },
      ChatGroupMemberDetail: { ChatGroupMemberID: status && 9, ChatGroupMemberStatusID: status }
    })
  ).toEqual(step)
})

test('crop page: a new member follows the crop, opens its tabs and applies to its group once', async () => {
  const app = await openApp('/page-share/crop-home/crop-home?SharePostCategoryID=101', { as: 'newcomer' })
  await app.screen.locator('.crop .follow-button').click()
  await app.see('已关注')
  expect(await app.sent('tarvex.category.memberfollow.query')).toMatchObject({ CategoryID: 101 })
  await app.answer('tarvex.category.memberfollow.query', { reply: { Status: 'Failed', ErrMsg: '系统繁忙' }, times: 1 })
  await app.screen.locator('.crop .follow-button').click()
  await app.see('系统繁忙')
  await expect.poll(() => app.screen.locator('.crop .follow-button').innerText()).toBe('已关注')

  await app.tap('用药方案')
  await app.see('硬粉番茄种子')
  await app.page.waitForTimeout(500)
  await app.tap('直播回放')
  await app.see('番茄整枝打杈，留几个穗最划算')

  await app.tap('加入群聊')
  await app.see('申请成功，等待审核')
  expect(await app.at('page-exchange/group-list/group-list')).toMatchObject({
    pageType: 'exchange',
    ParentID: '100',
    CategoryId: '101'
  })
  await app.page.goBack()
  await app.tap('加入群聊')
  await app.at('page-exchange/group-list/group-list')
  expect(await app.received('tarvex.chatgroup.join.apply')).toHaveLength(1)
})

test('crop page: if its head cannot be loaded, there is a button to try again', async () => {
  const app = await openApp('/page-share/crop-home/crop-home?SharePostCategoryID=101', {
    as: 'farmer',
    answers: { 'tarvex.categorypost.menu.get': { reply: { ErrMsg: '系统繁忙' }, times: 1 } }
  })
  await app.tap('重新加载')
  await app.see('免费咨询')
})

test("crop page: a comment's menu opens at the bottom of the screen, not of the card", async () => {
  const app = await openApp('/page-share/crop-home/crop-home?SharePostCategoryID=101', { as: 'farmer' })
  await app.tap('草帘已经加好了')
  await app.see('投诉举报')
  const sheet = (await app.screen.locator('.van-action-sheet').boundingBox())!
  expect(sheet.y + sheet.height).toBe(844)
  await app.tap('复制')
  await app.gone('投诉举报')
})
