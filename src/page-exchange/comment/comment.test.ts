import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('comments: a comment opens its post, and a name its member', async () => {
  const app = await openApp('/page-exchange/comment/comment', { as: 'farmer' })
  const notice = (text: string) => app.screen.getByRole('listitem').filter({ hasText: text })
  const links: [text: string, tap: string, route: string, query: Record<string, string>][] = [
    [
      '能留500棵给我吗？',
      '能留500棵给我吗？',
      'page-share/share-detail/share-detail',
      { PostID: '3001', type: 'comment' }
    ],
    [
      '我也记下了。',
      '好的，谢谢老师提醒！',
      'page-share/share-detail/share-detail',
      { PostID: '3001', type: 'comment' }
    ],
    ['我也记下了。', '王大山', 'page-share/personal-home/personal-home', { PublishMemberID: '1001' }]
  ]
  for (const [text, tap, route, query] of links) {
    await notice(text).getByText(tap).click()
    expect(await app.at(route)).toEqual(query)
    await app.page.goBack()
    await app.at('page-exchange/comment/comment')
  }

  const onDeletedPost = notice('去年这个品种的苗还有吗？')
  await onDeletedPost.getByText('评论了你的农技分享').click()
  await app.see('内容无法查看，请浏览其他精彩内容。')
  await app.tap('确定')
  await onDeletedPost.getByRole('button').first().click()
  expect(await app.at('page-share/personal-home/personal-home')).toEqual({ PublishMemberID: '1206' })
})

test('comments: an empty list shows a text', async () => {
  const app = await openApp('/page-exchange/comment/comment', { as: 'newcomer' })
  await app.see('暂无评论')
})
