import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('followed crops: the whole selection is saved, including crops hidden by the search', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer' })
  await app.open('/page-person/follow-crop/follow-crop')
  await app.tap('黄瓜')
  await app.page.getByPlaceholder('请输入作物名称').fill('葡')
  await app.gone('番茄')
  await app.tap('葡萄')
  await app.tap('保存')
  await app.see('保存成功')
  expect(await app.sent('tarvex.category.follow.query')).toMatchObject({ CategoryIDList: [101, 302, 202] })
  await app.at('pages/index/index')

  await app.open('/page-person/follow-crop/follow-crop')
  const chosen = app.screen.locator('[aria-pressed=true]')
  await chosen.nth(2).waitFor()
  expect(await chosen.allInnerTexts()).toEqual(['番茄', '西瓜', '葡萄'])
})

test('followed crops: an empty list says so, and a refused save keeps the selection', async () => {
  const app = await openApp('/page-person/follow-crop/follow-crop', {
    as: 'newcomer',
    answers: { 'tarvex.category.follow.query': { reply: { ErrMsg: '保存失败，请重试' } } }
  })
  await app.see('暂无关注的作物')
  await app.tap('番茄')
  await app.tap('保存')
  await app.see('保存失败，请重试')
  expect(await app.screen.locator('[aria-pressed=true]').allInnerTexts()).toEqual(['番茄'])
})
