import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('fertiliser calculator: computes a blend, remembers an own material and saves a picture', async () => {
  const app = await openApp('/page-module/computed-list/computed-list', { as: 'farmer' })
  await app.screen.getByRole('button', { name: '大量元素计算器' }).click()
  await app.at('page-module/element-computed/element-computed')
  const share = (name: string) => app.screen.getByPlaceholder(name, { exact: true })
  for (const [name, value] of [
    ['氮含量', '2x3'],
    ['磷含量', '0'],
    ['钾含量', '26']
  ] as const)
    await share(name).pressSequentially(value)
  await app.tap('开始计算')
  await app.see('请先添加原料')
  await app.tap('我知道了')

  for (const own of ['', '', '自家草木灰']) {
    await app.tap('选择原料')
    await app.screen.getByPlaceholder('没有需要的原料？点击输入').fill(own)
    await app.tap('确定')
    if (own || !(await app.screen.getByText('该原料已添加').isVisible())) continue
    await app.tap('取消')
  }
  await app.tap('开始计算')
  await app.see('请输入元素占比和原料氮磷钾含量')
  await app.tap('我知道了')
  const ash = app.screen.locator('.material').filter({ hasText: '自家草木灰' })
  for (const [index, value] of ['0', '0', '5 2'].entries()) await ash.getByRole('textbox').nth(index).fill(value)
  await app.tap('开始计算')
  await app.see('“5 2”不是数字')
  await app.tap('我知道了')
  await ash.getByRole('textbox').last().fill('５2。0')
  await app.tap('开始计算')
  await app.see('自家草木灰 (kg)')
  expect(await app.screen.locator('.result output').allTextContents()).toEqual(['50.0', '50.0'])
  expect(
    (await app.storage<{ contentName: string }[]>('OriginElementList')).map(({ contentName }) => contentName)
  ).toEqual([
    '尿素',
    '硝铵磷',
    '磷酸二氢钾',
    '磷酸一铵',
    '硝酸钾',
    '硫酸钾',
    '硫酸铵',
    '磷酸脲',
    '甘氨酸',
    '自家草木灰'
  ])

  // Input after the calculation does not change the picture.
  await share('钾含量').fill('40')
  await app.tap('生成配比图片')
  await app.screen.getByAltText('配比图片').waitFor()
  expect(await app.sent('tarvex.calculator.snapshot')).toMatchObject({
    Nitrogen: '23',
    Phosphorus: '0',
    Potassium: '26',
    RawList: [{ RawKey: '尿素', RawVal: '50.0' }, { RawKey: '自家草木灰' }]
  })
  const saved = app.page.waitForEvent('download')
  await app.tap('保存图片')
  await saved
  await app.see('保存成功')

  await app.tap('开始计算')
  await app.see('所选原料含量太低，配不出这么高的比例')
  await app.tap('我知道了')
  await app.gone('自家草木灰 (kg)')
})

test('fertiliser calculator: the field for an own material is visible on a small phone', async () => {
  const size = { width: 375, height: 560 }
  const app = await openApp('/page-module/element-computed/element-computed', { as: 'farmer', size })
  await app.tap('选择原料')
  const own = app.screen.getByPlaceholder('没有需要的原料？点击输入')
  const isInSight = (input: HTMLElement) => {
    const { x, y, width, height } = input.getBoundingClientRect()
    return document.elementFromPoint(x + width / 2, y + height / 2) === input
  }
  await expect.poll(() => own.evaluate(isInSight)).toBe(true)
})

test('pesticide calculator: names missing and wrong input, resets an outdated result, and starts each form empty', async () => {
  const app = await openApp('/page-module/computed/computed')
  await app.tap('兑水量计算')
  await app.screen.getByLabel('PPM').fill('500')
  await app.tap('开始计算')
  await app.see('输入制剂含量')
  await app.screen.getByLabel('药剂含量').fill('4%')
  await app.screen.getByLabel('用药量').fill('30')
  await app.tap('开始计算')
  await app.see('“4%”不是数字')
  await app.screen.getByLabel('药剂含量').fill('4。0')
  await app.tap('开始计算')
  await app.see('2.4')
  await app.screen.getByLabel('用药量').fill('300')
  await app.see('0.0')
  await app.tap('开始计算')
  await app.see('23.7')
  await app.tap('倍数计算')
  await app.see('0.0')
  expect(
    await app.screen.getByRole('textbox').evaluateAll(inputs => inputs.map(input => (input as HTMLInputElement).value))
  ).toEqual(['', ''])
  await app.see('用药量(毫升或克)')
})
