import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { pickPictures } from '../../../test/pictures'

test('own posts: each shows its review status and can be deleted or edited', async () => {
  const app = await openApp('/page-share/mode-share/mode-share?pageType=publish-share', { as: 'farmer' })
  const card = (text: string) => app.screen.locator('.feed-card', { hasText: text })
  await card('停氮补钾').getByText('待审核').waitFor()
  await app.screen.getByRole('tab', { name: '已驳回' }).click()
  await card('低价出售').getByText('删除').click()
  await app.see('确定删除此分享？')
  await app.answer('tarvex.my.post.delete', { fault: 'broken', times: 1 })
  await app.tap('确定')
  await app.see('暂无驳回的分享')

  await app.screen.getByRole('tab', { name: '全部' }).click()
  await card('停氮补钾').getByText('修改').click()
  const { param } = await app.at('page-share/record-farming/record-farming')
  expect(JSON.parse(param!)).toMatchObject({
    type: 'shareEdit',
    PostID: 3027,
    CategoryID: 101,
    CategoryName: '番茄',
    index: 0
  })
  await app.page.goBack()

  await app.screen.getByLabel('发布分享').click()
  await app.screen.getByRole('dialog').getByText('黄瓜').click()
  await app.tap('确定')
  const created = await app.at('page-share/record-farming/record-farming')
  expect(JSON.parse(created.param!)).toMatchObject({ type: 'share', typeUrl: 'mode-share', CategoryID: 102 })
})

test('own posts: a deleted post also disappears from the feed', async () => {
  const app = await openApp('/pages/share/share', { as: 'farmer' })
  await app.screen.getByRole('button', { name: '精华' }).click()
  await app.see('育了一棚番茄苗')
  await app.open('/page-share/mode-share/mode-share?pageType=publish-share')
  await app.screen.locator('.feed-card', { hasText: '育了一棚番茄苗' }).getByText('删除').click()
  await app.tap('确定')
  await app.gone('育了一棚番茄苗')
  await app.page.goBack()
  await app.at('pages/share/share')
  await app.see('柑橘冻害怎么防')
  expect(await app.screen.getByText('育了一棚番茄苗').count()).toBe(0)
})

test('own posts: after a lost reply to a new post, going back shows the post', async () => {
  const app = await openApp('/page-share/mode-share/mode-share?pageType=publish-share', { as: 'farmer' })
  await app.screen.getByLabel('发布分享').click()
  await app.screen.getByRole('dialog').getByText('黄瓜').click()
  await app.tap('确定')
  await app.screen.getByPlaceholder('标题（必填）').fill('看看我的瓜')
  await app.screen.getByRole('button', { name: '添加图片或视频' }).click()
  await pickPictures(app, [1], app.page.getByRole('button', { name: '图片', exact: true }))
  await app.screen.locator('.tile').waitFor()
  await app.answer('tarvex.member.share.query', { fault: 'lost', times: 1 })
  await app.tap('立即发布')
  await app.see(/请先查看/)
  await app.page.locator('.van-dialog__confirm').click()
  await app.screen.getByLabel('返回').click()
  await app.see(/内容还没有保存/)
  await app.page.locator('.van-dialog__confirm').click()
  await app.see('看看我的瓜')
})

test('own posts: after an edit only this post is loaded again', async () => {
  const app = await openApp('/pages/share/share', { as: 'farmer' })
  await app.see('寒潮要来了')
  await app.open('/page-share/mode-share/mode-share?pageType=publish-share')
  await app.screen.getByRole('tab', { name: '已通过' }).click()
  const card = app.screen.locator('.feed-card', { hasText: '棚番茄苗' })
  await card.getByText('修改').click()
  await app.screen.getByPlaceholder('标题（必填）').fill('育了两棚番茄苗')
  const before = (await app.received()).length
  await app.tap('保存')
  await app.see('保存成功')
  await card.getByText('待审核').waitFor()
  await app.see('育了两棚番茄苗')
  await app.page.goBack()
  await app.at('pages/share/share')
  await app.see('寒潮要来了')
  const actions = (await app.received()).slice(before).map(({ action }) => action)
  expect(actions.filter(action => /post(?!.menulist)/.test(action))).toEqual([
    'tarvex.my.post.update',
    'tarvex.mypost.detail.get'
  ])
})

test('favourite posts: the tab "精华" loads only featured posts', async () => {
  const app = await openApp('/page-share/mode-share/mode-share?pageType=collect-share', { as: 'farmer' })
  await app.see('先分清老叶还是新叶')
  await app.screen.getByRole('tab', { name: '精华' }).click()
  await app.gone('十分钟学会')
  expect(await app.sent('tarvex.my.favorite.get', 2)).toMatchObject({
    RecommendType: 'essence',
    PageID: 1,
    PageSize: 10
  })
})

test("favourite posts: blocking and unblocking an author keeps the author's posts", async () => {
  const app = await openApp('/page-share/mode-share/mode-share?pageType=collect-share', { as: 'farmer' })
  await app.screen.locator('.post-card .author', { hasText: '陈老师' }).first().click()
  await app.tap('反馈')
  await app.tap('屏蔽此用户')
  await app.tap('解除屏蔽')
  await app.see('解除屏蔽成功')
  await app.page.goBack()
  await app.at('page-share/mode-share/mode-share')
  await app.see('先分清老叶还是新叶')
})

test('favourite posts: after removing one, the next page skips no post', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  for (let PostID = 3010; PostID < 3022; PostID++)
    if (PostID !== 3015) await app.call('/src/api/posts/post.ts', 'favoritePost', { PostID })
  await app.open('/page-share/mode-share/mode-share?pageType=collect-share')
  const cards = app.screen.locator('.post-card')
  await expect.poll(() => cards.count()).toBe(10)
  await app.open('/page-share/share-detail/share-detail?PostID=3021')
  await app.screen.locator('footer').getByRole('button', { name: '收藏' }).click()
  await app.sent('tarvex.post.favorite.query', 12)
  await app.page.goBack()
  await app.at('page-share/mode-share/mode-share')
  for (const count of [11, 13]) {
    await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
    await expect.poll(() => cards.count()).toBe(count)
  }
})
