import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('member page: a blocked member disappears from all open lists and returns when unblocked', async () => {
  const app = await openApp(
    '/page-share/search/search?keyword=番茄&parameter={"ShareType":"allshare","currentIndex":0,"RecommendType":"all"}',
    { as: 'farmer' }
  )
  await app.see('自己搭的育苗棚')
  await app.open('/page-share/crop-home/crop-home?SharePostCategoryID=101')
  await app.screen.getByText('宋玉兰').first().click()
  expect(await app.at('page-share/personal-home/personal-home')).toEqual({ PublishMemberID: '1206' })
  await app.screen.locator('.head').getByText('反馈').click()
  await app.tap('屏蔽此用户')
  await app.see('暂无分享')
  await app.see('解除屏蔽')
  await app.page.goBack()
  await app.at('page-share/crop-home/crop-home')
  expect(await app.screen.getByText('自己搭的育苗棚').count()).toBe(0)

  await app.open('/page-share/personal-home/personal-home?PublishMemberID=1206')
  await app.tap('解除屏蔽')
  await app.see('自己搭的育苗棚')
  // Blocks the member again, this time with the button on a post.
  await app.screen.locator('.feed-card').getByText('反馈').first().click()
  await app.tap('屏蔽此用户')
  await app.tap('解除屏蔽')
  await app.see('自己搭的育苗棚')
  await app.page.goBack()
  await app.page.goBack()
  await app.at('page-share/search/search')
  await app.see('自己搭的育苗棚')
})

test("member page: a teacher's introduction unfolds, and a consultation asks for the crop", async () => {
  const app = await openApp('/page-share/personal-home/personal-home?PublishMemberID=2001', { as: 'farmer' })
  await app.see(/下午回答\.\.\.$/)
  await app.screen.getByLabel('展开').click()
  await app.see('看到就会回。')
  await app.screen.locator('.buttons').getByText('免费咨询').click()
  await app.screen.getByRole('dialog').getByText('黄瓜').click()
  await app.tap('确定')
  expect(await app.at('page-exchange/consult/consult')).toMatchObject({ CategoryID: '102', ConsultMemberID: '1001' })
})

test('member page: members cannot follow, consult or block themselves', async () => {
  const app = await openApp('/page-share/personal-home/personal-home?PublishMemberID=1001', { as: 'farmer' })
  await app.see('反馈')
  expect(await app.screen.locator('.buttons').count()).toBe(0)
  await app.screen.locator('.head').getByText('反馈').click()
  await app.see('投诉举报')
  expect(await app.page.getByText('屏蔽此用户').count()).toBe(0)
})

test('member page: late replies do not undo a newer tap on follow or like', async () => {
  const app = await openApp('/page-share/personal-home/personal-home?PublishMemberID=1206', { as: 'farmer' })
  await app.see('自己搭的育苗棚')
  const PublisherDetail = { MemberID: 1206, PublishNickname: '宋玉兰', TeacherInfo: {}, IsFollowed: 0 }
  await app.answer('tarvex.ownerpost.list.get', {
    reply: { Data: { List: [], Count: 0, PublisherDetail } },
    delay: 'held',
    times: 1
  })
  await app.screen.getByRole('tab', { name: '精华' }).click()
  await app.screen.locator('.buttons .follow-button').click()
  await app.sent('tarvex.member.follow.query')
  await app.release('tarvex.ownerpost.list.get')
  await app.see('暂无分享')
  expect(await app.screen.locator('.buttons .follow-button').innerText()).toContain('已关注')

  await app.screen.getByRole('tab', { name: '全部' }).click()
  await app.answer('tarvex.post.like.query', { delay: 500, times: 1 })
  await app.answer('tarvex.post.like.query', { delay: 'held' })
  const like = app.screen.locator('.feed-card .actions .mark').last()
  // `innerText` is empty until the button has been painted.
  const count = await like.textContent()
  for (const _ of [1, 2]) await like.click()
  await app.sent('tarvex.post.like.query', 2)
  expect(await like.textContent()).toBe(count)
})
