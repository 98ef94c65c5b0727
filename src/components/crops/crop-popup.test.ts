import { expect, test } from 'vitest'
import { openFixture } from '../../../test/app'

test('crop popup: search for a crop and choose it', async () => {
  const app = await openFixture('/src/components/crops/crop-popup.fixture.vue', { as: 'farmer' })
  await app.tap('问老师')
  await app.see('未关注的作物')
  await app.tap('确定')
  await app.see('请选择作物')

  await app.tap('番茄')
  const box = app.page.getByPlaceholder('请输入作物名称')
  // Voice input ends with "。".
  await box.fill('萄。')
  await app.gone('番茄')
  await box.press('Enter')
  await app.gone('关注的作物')
  expect(await app.sent('tarvex.category.selectable.get', 2)).toMatchObject({ Keyword: '萄' })
  await app.tap('葡萄')
  await box.fill('')
  await app.see('关注的作物')
  await app.tap('辣椒')
  await app.tap('黄瓜')
  await app.tap('确定')
  await app.see('选了“黄瓜”')
  await app.gone('选择作物')
})

test('crop popup: a chosen crop that the search hides is not confirmed', async () => {
  const app = await openFixture('/src/components/crops/crop-popup.fixture.vue', { as: 'farmer' })
  await app.tap('问老师')
  await app.tap('番茄')
  await app.page.getByPlaceholder('请输入作物名称').fill('萄')
  await app.gone('番茄')
  await app.tap('确定')
  await app.see('请选择作物')
})

test('crop popup: "重新加载" loads the crops after an error', async () => {
  const app = await openFixture('/src/components/crops/crop-popup.fixture.vue', {
    as: 'farmer',
    answers: { 'tarvex.category.selectable.get': { reply: { ErrMsg: '服务繁忙' }, times: 1 } }
  })
  await app.tap('问老师')
  await app.tap('重新加载')
  await app.see('关注的作物')
})
