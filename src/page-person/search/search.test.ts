import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const parameter = JSON.stringify({ ShareType: 'allshare', currentIndex: 0, RecommendType: 'all' })
const address = `/page-person/search/search?parameter=${encodeURIComponent(parameter)}`

test('search history of a guest: stored on the phone with the newest first, and can be deleted', async () => {
  const historyList = ['番茄', '黄瓜', '辣椒', '茄子', '玉米', '小麦', '大豆', '花生', '西瓜'].map(Tag => ({
    Tag,
    SearchTime: '2026-12-20 19:12:40'
  }))
  const app = await openApp(address, { storage: { historyList } })
  await app.gone('西瓜')
  await app.screen.getByRole('button', { name: '展开' }).click()
  await app.see('西瓜')

  const field = app.screen.getByPlaceholder('请输入关键词')
  await field.fill('  ')
  await field.press('Enter')
  await app.see('请输入关键词')
  await field.fill('辣 椒')
  await field.press('Enter')
  expect(await app.at('page-share/search/search')).toEqual({ keyword: '辣椒', parameter })
  expect((await app.storage<{ Tag: string }[]>('historyList')).map(({ Tag }) => Tag).slice(0, 3)).toEqual([
    '辣椒',
    '番茄',
    '黄瓜'
  ])

  await app.page.goBack()
  expect(await field.inputValue()).toBe('辣椒')
  await app.screen.getByRole('button', { name: '删除全部历史记录' }).click()
  await app.tap('确认')
  await app.gone('历史搜索')
  expect(await app.storage('historyList')).toBeNull()
  expect((await app.received()).filter(({ action }) => action.includes('history'))).toEqual([])
})

test('search history of a member: stored by the service', async () => {
  const app = await openApp(address, { as: 'farmer' })
  await app.see('番茄晚疫病')
  const field = app.screen.getByPlaceholder('请输入关键词')
  await field.fill('水稻')
  await field.press('Enter')
  await app.at('page-share/search/search')
  await app.sent('quelmora.clienthistory.sync.query')

  await app.open(address)
  await app.tap('滴灌带')
  expect(await app.at('page-share/search/search')).toMatchObject({ keyword: '滴灌带' })
  await app.open(address)
  await app.see('滴灌带')
  expect(await app.screen.locator('.chips').allInnerTexts()).toEqual(['水稻\n番茄晚疫病\n滴灌带\n霜霉病'])
})

test('search history: a search made before the history is loaded stays in front', async () => {
  const history = 'quelmora.searchhistory.list.get'
  const app = await openApp(address, { as: 'farmer', answers: { [history]: { delay: 'held', times: 1 } } })
  const field = app.screen.getByPlaceholder('请输入关键词')
  await field.fill('水稻')
  await field.press('Enter')
  await app.at('page-share/search/search')
  await app.release(history)
  await app.page.goBack()
  await app.see('番茄晚疫病')
  expect((await app.screen.locator('.chips').innerText()).split('\n').slice(0, 2)).toEqual(['水稻', '番茄晚疫病'])
})
