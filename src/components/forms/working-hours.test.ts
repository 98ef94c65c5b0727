import { test } from 'vitest'
import { openFixture } from '../../../test/app'

test('span of time: "确定" returns what the wheels show, also after an earlier "取消"', async () => {
  const app = await openFixture('/src/components/forms/working-hours.fixture.vue')
  const wheel = (place: number) => app.page.locator('.van-popup:visible .van-picker-column').nth(place)
  await app.tap('09:00到18:00')
  await app.see('设置咨询服务时段')
  await app.tap('确定')
  await app.gone('设置咨询服务时段')
  await app.tap('09:00到18:00')
  await wheel(0).getByText('08时').click()
  // the last wheel is still turning when the button is tapped
  await wheel(4).getByText('15分').click()
  await app.tap('确定')
  await app.see('08:00到18:15')

  await app.tap('08:00到18:15')
  await wheel(0).getByText('10时').click()
  await app.tap('取消')
  await app.gone('设置咨询服务时段')
  await app.tap('08:00到18:15')
  await wheel(0).locator('.van-picker-column__item--selected').getByText('08时').waitFor()
  await app.tap('确定')
  await app.see('08:00到18:15')

  await app.tap('10月到次年3月')
  await app.see('次年')
  await wheel(3).getByText('当年').click()
  await app.tap('确定')
  await app.see('结束月份不能早于开始月份')
  await wheel(3).getByText('次年').click()
  await wheel(4).getByText('4月').click()
  await app.tap('确定')
  await app.see('10月到次年4月')
  await app.gone('设置订阅周期')
})
