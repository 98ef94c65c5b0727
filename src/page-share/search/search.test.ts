import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('post search: begins in the menu it was opened from; keyword and menu can be changed', async () => {
  const app = await openApp(
    '/page-share/search/search?keyword=番茄&parameter={"ShareType":"knowledge","currentIndex":2,"RecommendType":"essence"}',
    { as: 'farmer' }
  )
  await app.see('先分清老叶还是新叶')
  expect(await app.sent('tarvex.post.list.get')).toMatchObject({
    ShareType: 'knowledge',
    RecommendType: 'all',
    Keywords: '番茄',
    PageID: 1
  })
  await expect.poll(() => app.screen.getByRole('tab', { selected: true }).innerText()).toBe('农技知识')
  await app.tap('先分清老叶还是新叶')
  const { parentParams } = await app.at('page-share/share-detail/share-detail')
  expect(JSON.parse(parentParams!)).toEqual({ ShareType: 'knowledge', RecommendType: 'essence', Keywords: '番茄' })
  await app.page.goBack()
  await app.at('page-share/search/search')

  await app.screen.getByPlaceholder('请输入关键词').fill('育苗棚')
  await app.tap('全部')
  await app.see('自己搭的育苗棚')
  expect(await app.sent('tarvex.post.list.get', 2)).toMatchObject({ ShareType: 'allpost', Keywords: '育苗棚' })
  await app.screen.getByPlaceholder('请输入关键词').fill('没有这个词')
  await app.page.keyboard.press('Enter')
  await app.see('暂无分享')
  await app.screen.locator('.van-field__clear').tap()
  await app.see('草莓早上好')
  expect(await app.sent('tarvex.post.list.get', 4)).toMatchObject({ ShareType: 'allpost', Keywords: '' })
})

test('post search: menus that failed to load can be loaded again after the posts', async () => {
  const busy = { reply: { ErrMsg: '系统繁忙' }, times: 1 }
  const app = await openApp('/page-share/search/search?parameter={"ShareType":"allshare"}', {
    as: 'farmer',
    answers: { 'tarvex.post.menulist.get': { ...busy, delay: 500 }, 'tarvex.post.list.get': busy }
  })
  await app.tap('点击重试')
  await app.tap('重新加载')
  await app.screen.getByRole('tab', { name: '农技知识' }).waitFor()
})
