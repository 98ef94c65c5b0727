import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('fans: a farmer follows a fan back', async () => {
  const app = await openApp('/page-person/my-group/my-group?pageType=fans', { as: 'farmer' })
  await app.screen.getByRole('listitem').filter({ hasText: '孙长河' }).getByRole('button', { name: '回关' }).click()
  await app.see('关注成功')
  expect(await app.sent('tarvex.member.follow.query')).toMatchObject({ FollowMemberID: 1201 })

  // The text below the name does not change with the button.
  const neighbour = app.screen.getByRole('listitem').filter({ hasText: '李春梅' })
  await neighbour.getByRole('button', { name: '已关注' }).click()
  await neighbour.getByRole('button', { name: '回关' }).waitFor()
  await neighbour.getByText('关注了你').click()
  expect(await app.at('page-share/personal-home/personal-home')).toEqual({ PublishMemberID: '1002' })
})

test('likes: a dialog says if a post cannot be shown; a deleted comment opens the post screen', async () => {
  const app = await openApp('/page-person/my-group/my-group?pageType=likes', { as: 'farmer' })
  await app.tap('何青山')
  await app.see('内容无法查看，请浏览其他精彩内容。')
  await app.tap('确定')
  await app.tap('我家也是这样，剪掉病叶以后好多了。')
  expect(await app.at('page-share/share-detail/share-detail')).toEqual({ StatusID: '3', type: 'comment' })
})

test('follows, fans, likes and favourites: each empty list has its own text', async () => {
  for (const [pageType, text] of Object.entries({
    follow: '暂无关注',
    fans: '暂无粉丝',
    likes: '暂无获赞',
    collect: '暂无收藏'
  })) {
    const app = await openApp(`/page-person/my-group/my-group?pageType=${pageType}`, { as: 'newcomer' })
    await app.see(text)
  }
})

test('follows: after unfollowing some members, scrolling still loads all the others', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  for (let member = 1201; member <= 1212; member++)
    await app.call('/src/api/member/follow.ts', 'toggleFollow', { FollowMemberID: member })
  await app.open('/page-person/my-group/my-group?pageType=follow')
  const rows = app.screen.getByRole('listitem')
  await expect.poll(() => rows.count()).toBe(10)
  for (let left = 0; left < 3; left++) await app.screen.getByRole('button', { name: '已关注' }).first().click()
  await app.sent('tarvex.member.follow.query', 15)
  for (const count of [13, 15]) {
    await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
    await expect.poll(() => rows.count()).toBe(count)
  }
})
