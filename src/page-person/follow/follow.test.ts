import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('followed teachers: a farmer unfollows a teacher and follows him again', async () => {
  const app = await openApp('/page-person/follow/follow', { as: 'farmer' })
  await app.see('陈老师')
  await app.screen.getByRole('button', { name: '已关注' }).first().click()
  await app.see('已取消关注')
  await app.screen.getByRole('button', { name: '关注', exact: true }).click()
  await app.see('关注成功')
  expect(await app.sent('tarvex.member.follow.query', 2)).toMatchObject({ FollowMemberID: 2001 })

  await app.tap('周教授')
  expect(await app.at('page-share/personal-home/personal-home')).toEqual({ PublishMemberID: '2002' })
})

test('followed teachers: each page is requested once, and the list ends at `Count`', async () => {
  const teachers = (from: number) =>
    Array.from({ length: 10 }, (_, index) => ({
      FollowMemberID: from + index,
      Nickname: `老师${from + index}`,
      IsFollowed: 1
    }))
  const app = await openApp('/page-person/follow/follow', {
    as: 'farmer',
    answers: { 'tarvex.myteacher.list.get': { reply: { Data: { List: teachers(1), Count: 20 } }, times: 1 } }
  })
  await app.see('老师10')
  await app.answer('tarvex.myteacher.list.get', { reply: { Data: { List: teachers(11), Count: 20 } }, delay: 'held' })
  for (const top of [300, 0, 300])
    await app.screen.evaluate((screen, to) => screen.scrollTo(0, screen.scrollHeight * to), top)
  await app.see('正在加载中...')
  await app.release('tarvex.myteacher.list.get')
  await app.see('老师20')
  await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
  await app.see('没有更多数据了')
  expect((await app.received('tarvex.myteacher.list.get')).map(({ params }) => params.PageID)).toEqual([1, 2])
})

test('followed teachers: an empty list says so', async () => {
  const app = await openApp('/page-person/follow/follow', { as: 'newcomer' })
  await app.see('暂无关注')
})
