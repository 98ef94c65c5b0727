import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

/** Returns the date some days ago, in Shanghai's time zone. */
const dayAgo = (days: number) =>
  new Intl.DateTimeFormat('sv', { timeZone: 'Asia/Shanghai' }).format(Date.now() - days * 86400000)

/** Returns a diary entry of May 1st as the service sends it. */
const entryOf = (DiaryID: number, DiaryContent: string) => ({
  DiaryID,
  DiaryTime: '2026-05-01 08:00:00',
  CategoryDetail: { CategoryID: 101 },
  ContentList: [{ DiaryContentID: DiaryID, ContentTypeID: 1, DiaryContent }]
})

test('diary: a day opens from the calendar; an entry gets an addition, and both are deleted', async () => {
  const day = dayAgo(0)
  const app = await openApp('/page-share/note/note', { as: 'farmer' })
  await app.screen.locator(`[data-date="${day}"].marked`).click()
  expect(await app.at('page-share/note-detail/note-detail')).toEqual({ fulldate: day })
  await app.see('早上给番茄浇水')

  await app.tap('追加')
  await app.at('page-share/record-farming/record-farming')
  await app.screen.getByPlaceholder('说点什么...').fill('下午又补了一次水')
  await app.tap('保存')
  await app.at('page-share/note-detail/note-detail')
  await app.see('下午又补了一次水')
  const { ParentID } = await app.sent('tarvex.diary.append')
  expect((await app.sent('tarvex.diary.detail.get')).DiaryID).toBe(ParentID)
  expect(await app.received('tarvex.diary.list.get')).toHaveLength(1)
  await app.screen.getByRole('button', { name: '删除追加内容' }).click()
  await app.tap('确定')
  await app.gone('下午又补了一次水')

  await app.screen.getByRole('button', { name: '删除', exact: true }).click()
  await app.tap('确定')
  await app.see('暂无种植日记')
  expect((await app.sent('tarvex.diary.del', 2)).DiaryID).toBe(ParentID)

  // Simulates that this was the only entry of the year.
  await app.answer('tarvex.diary.cropstat.get', { reply: { Data: { DailyCropStat: null } } })
  await app.page.goBack()
  await app.at('page-share/note/note')
  await expect.poll(() => app.screen.locator('.marked').count()).toBe(0)
})

test('diary day: after saving a new entry the list is at the top, where the entry is', async () => {
  const list = 'tarvex.diary.list.get'
  const long = [1, 2, 3, 4, 5].map(id => entryOf(id, `第${id}篇\n\n\n\n\n`))
  const app = await openApp('/page-share/note-detail/note-detail?fulldate=2026-05-01', {
    as: 'farmer',
    answers: { [list]: { reply: { Data: { DiaryList: long } } } }
  })
  await app.see(/第5篇/)
  await app.screen.evaluate(screen => screen.scrollTo(0, 600))
  await app.screen.getByRole('button', { name: '记日记' }).click()
  await app.page.locator('.crop-popup .crop').first().click()
  await app.tap('确定')
  await app.screen.getByPlaceholder('说点什么...').fill('傍晚浇水')
  await app.answer(list, { reply: { Data: { DiaryList: [entryOf(6, '傍晚浇水'), ...long] } } })
  await app.tap('保存')
  await app.see('保存成功')
  await app.at('page-share/note-detail/note-detail')
  await app.see('傍晚浇水')
  expect(await app.screen.evaluate(screen => screen.scrollTop)).toBe(0)
})

test('diary day: if another day cannot be loaded, the previous day stays selected', async () => {
  const day = dayAgo(0)
  const app = await openApp(`/page-share/note-detail/note-detail?fulldate=${day}`, { as: 'farmer' })
  await app.see('早上给番茄浇水')
  await app.answer('tarvex.diary.list.get', { fault: 'broken', times: 2 })
  await app.screen.locator(`[aria-hidden="false"] [data-date]:not([data-date="${day}"])`).first().click()
  await app.see('加载失败，点击重试')
  await app.see('早上给番茄浇水')
  await app.screen.locator(`.shown[data-date="${day}"]`).first().waitFor()
})

test('diary: the search filters by crop, date and word, and the filters can be removed', async () => {
  const app = await openApp('/page-share/note/note', { as: 'farmer' })
  await app.tap('内容模式')
  await app.see('早上给番茄浇水')
  await app.screen.getByRole('button', { name: '黄瓜' }).click()
  await app.gone('早上给番茄浇水')
  await app.screen.getByRole('button', { name: '搜索' }).click()
  expect(await app.at('page-sales/search-diary/search-diary')).toEqual({ cropId: '102' })

  // After a reload the diary below is not open: it receives the search when the user returns.
  await app.page.reload()
  await app.at('page-sales/search-diary/search-diary')
  await app.screen.getByRole('button', { name: '番茄' }).click()
  await app.tap('开始日期')
  await app.page.locator('.van-picker__confirm').click()
  await app.see(dayAgo(0))
  await app.screen.getByPlaceholder('请输入内容').fill('浇水')
  await app.tap('确定')
  await app.at('page-share/note/note')
  await app.see('早上给番茄浇水')
  expect(await app.sent('tarvex.diary.list.get')).toMatchObject({
    PageID: 1,
    StartDate: `${dayAgo(0)} `,
    EndDate: '',
    Keyword: '浇水',
    CategoryID: '101'
  })
  await app.tap('浇水 ×')
  await app.gone('浇水 ×')
  await app.see(`${dayAgo(0)} —`)
  await app.tap('全部清空')
  await app.see('番茄打药，防早疫病。')
  await app.gone('全部清空')
  await app.tap('全部')
  await app.see('黄瓜绑蔓，摘掉卷须和下部黄叶。')
  expect((await app.sent('tarvex.diary.list.get')).CategoryID).toBe('')
})

test('diary: deleting the only search result shows all entries again', async () => {
  const app = await openApp('/page-share/note/note', { as: 'farmer' })
  await app.screen.getByRole('button', { name: '搜索' }).click()
  await app.tap('开始日期')
  await app.page.locator('.van-picker__confirm').click()
  await app.see(dayAgo(0))
  await app.tap('确定')
  await app.see('早上给番茄浇水')
  await app.screen.getByRole('button', { name: '删除', exact: true }).click()
  await app.tap('确定')
  await app.see('番茄打药，防早疫病。')
})

test('diary: deleting the last entry of the chosen crop keeps the crop selected', async () => {
  const app = await openApp('/page-share/note/note', { as: 'farmer' })
  await app.tap('内容模式')
  const cucumber = app.screen.locator('nav').getByRole('button', { name: '黄瓜' })
  await cucumber.click()
  await app.gone('早上给番茄浇水')
  const remaining = [{ CategoryID: 101, CategoryName: '番茄', IconPath: '' }]
  await app.answer('tarvex.category.searchable.get\t', { reply: { Data: { DiaryCategoryList: remaining } } })
  await app.screen.getByRole('button', { name: '删除', exact: true }).first().click()
  await app.tap('确定')
  await app.screen.locator('nav').getByRole('button', { name: '草莓' }).waitFor({ state: 'hidden' })
  expect(await cucumber.getAttribute('aria-pressed')).toBe('true')

  // The search no longer offers this crop and therefore searches all crops.
  await app.screen.getByRole('button', { name: '搜索' }).click()
  await app.screen.getByRole('button', { name: '番茄' }).waitFor()
  await app.screen.getByPlaceholder('请输入内容').fill('早上给番茄浇水')
  await app.tap('确定')
  await app.at('page-share/note/note')
  await app.see('每垄滴灌40分钟')
})

test('diary: the chosen crop stays visible in a long row of crops', async () => {
  const names = ['番茄', '草莓', '辣椒', '西瓜', '玉米', '黄瓜']
  const DiaryCategoryList = names.map((CategoryName, index) => ({ CategoryID: 97 + index, CategoryName, IconPath: '' }))
  const app = await openApp('/page-share/note/note', {
    as: 'farmer',
    answers: { 'tarvex.category.searchable.get\t': { reply: { Data: { DiaryCategoryList } } } }
  })
  await app.tap('内容模式')
  await app.screen.getByRole('button', { name: '黄瓜' }).click()
  await app.screen.locator('nav').evaluate(row => row.scrollTo(0, 0))
  const { x, width } = (await app.screen.getByRole('button', { name: '黄瓜', pressed: true }).boundingBox())!
  expect(x + width).toBeLessThanOrEqual(390)
})

test('diary day: an entry without weather shows none', async () => {
  const entry = { DiaryID: 1, DiaryTime: '2026-05-01 08:00:00', WeatherDetail: [], CategoryDetail: { CategoryID: 101 } }
  const app = await openApp('/page-share/note-detail/note-detail?fulldate=2026-05-01', {
    as: 'farmer',
    answers: { 'tarvex.diary.list.get': { reply: { Data: { DiaryList: [entry] } } } }
  })
  await app.see('2026-05-01 08:00')
  expect(await app.screen.locator('.weather').count()).toBe(0)
})

test('diary: after a look at last year, new entries are for today and the calendar is back at this year', async () => {
  const year = Number(dayAgo(0).slice(0, 4))
  const app = await openApp('/page-share/note/note', { as: 'farmer' })
  await app.sent('tarvex.diary.cropstat.get')
  await app.tap(/年 \d\d 月/)
  await app.page
    .locator('.van-picker-column')
    .first()
    .getByText(String(year - 1))
    .click()
  await app.tap('确定')
  await app.screen
    .locator(`[aria-hidden="false"] [data-date^="${year - 1}-"].marked`)
    .first()
    .click()
  await app.at('page-share/note-detail/note-detail')
  await app.page.goBack()
  await app.tap('内容模式')
  await app.screen.getByRole('button', { name: '记日记' }).click()
  await app.page.locator('.crop-popup .crop').first().click()
  await app.tap('确定')
  const { param } = await app.at('page-share/record-farming/record-farming')
  expect(JSON.parse(param!).dateTime).toBe(dayAgo(0))
  await app.page.goBack()
  await app.tap('日历模式')
  await expect.poll(async () => (await app.received('tarvex.diary.cropstat.get')).at(-1)!.params.Year).toBe(year)
})

test.each(['/page-share/note/note', `/page-share/note-detail/note-detail?fulldate=${dayAgo(0)}`])(
  'diary: after a lost reply to a new entry, going back to %s shows the entry',
  async path => {
    const app = await openApp(path, { as: 'farmer' })
    if (path.endsWith('note')) await app.tap('内容模式')
    await app.see(/^早上给番茄浇水/)
    await app.screen.getByRole('button', { name: '记日记' }).click()
    await app.page.locator('.crop-popup .crop').first().click()
    await app.tap('确定')
    await app.screen.getByPlaceholder('说点什么...').fill('下午又浇了一遍')
    await app.answer('tarvex.diary.add', { fault: 'lost', times: 1 })
    await app.tap('保存')
    await app.see(/请先查看/)
    await app.page.locator('.van-dialog__confirm').click()
    await app.screen.getByLabel('返回').click()
    await app.see(/内容还没有保存/)
    await app.page.locator('.van-dialog__confirm').click()
    await app.see('下午又浇了一遍')
  }
)

test('diary: a guest is sent to sign-in', async () => {
  const app = await openApp('/page-share/note/note')
  await app.page.locator('.page.top[data-route^="page-person/login"]').waitFor()
  expect(await app.received('tarvex.diary.list.get')).toEqual([])
})

test.each([
  ['diary', '/page-share/note/note'],
  ['diary of one day', `/page-share/note-detail/note-detail?fulldate=${dayAgo(0)}`]
])('%s: left open overnight, it creates entries for the new day', async (_name, screen) => {
  const app = await openApp(screen, { as: 'farmer' })
  const write = app.screen.getByRole('button', { name: '记日记' })
  await write.waitFor()
  await app.open('/page-person/plan/plan')
  const tomorrow = new Date(Date.now() + 86400000)
  await app.call('/src/platform/clock.ts', 'setClock', tomorrow.toUTCString())
  await app.page.goBack()
  await write.click()
  await app.page.locator('.crop-popup').getByText('番茄', { exact: true }).click()
  await app.tap('确定')
  const { param } = await app.at('page-share/record-farming/record-farming')
  expect(JSON.parse(param!).dateTime).toBe(dayAgo(-1))
})
