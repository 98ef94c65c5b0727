import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { pickPictures } from '../../../test/pictures'

test('product advisor: a member finds, binds, rates and unbinds an advisor', async () => {
  const app = await openApp('/page-person/my-service/my-service', { as: 'farmer' })
  const search = async (number: string) => {
    await app.screen.getByPlaceholder('请输入产品顾问手机号').fill(number)
    await app.tap('搜索')
  }
  await search('12911112222')
  await app.see('请输入正确的手机号')
  await search('13900000000')
  await app.see('暂无此产品顾问')
  await search('13911112222')
  await app.see('韩志远')

  const bind = app.screen.getByRole('button', { name: '绑定' })
  await bind.click()
  await app.see('请上传合影')
  await pickPictures(app, [7])
  await app.screen.getByAltText('已选图片').waitFor()
  await bind.click()
  await app.see('请填写您的真实姓名')
  await app.screen.getByPlaceholder('请输入您的真实姓名').fill('王大山')
  await bind.click()
  await app.see('您的专属产品顾问')
  expect(await app.sent('quelmora.salesmanmember.bind.apply')).toMatchObject({
    SalesmanID: 71,
    RealName: '王大山',
    ImagePath: 'upload/1.gif'
  })

  await app.screen.getByRole('button', { name: '投诉与建议' }).click()
  const stars = app.screen.getByRole('radiogroup')
  for (const [item, score] of [5, 4].entries())
    await stars
      .nth(item)
      .getByRole('radio')
      .nth(score - 1)
      .click()
  await app.tap('提交')
  await app.see('请对产品顾问进行打分')
  await stars.nth(2).getByRole('radio').nth(2).click()
  await app.tap('提交')
  await app.see('评价成功')
  const { EvaluateItemResult } = await app.sent('quelmora.salesman.evaluate.add')
  expect((EvaluateItemResult as { Score: number }[]).map(({ Score }) => Score)).toEqual([5, 4, 3])

  await app.screen.getByRole('button', { name: '解绑' }).click()
  await app.tap('确定')
  await app.see('绑定您的专属产品顾问')
  await app.gone('韩志远')
})

test('product advisor: photo and name are sent only if required; the advisor stays visible until he accepts', async () => {
  const app = await openApp('/page-person/my-service/my-service', {
    as: 'farmer',
    answers: {
      'tarvex.share.systemconfig.get': {
        reply: { Data: { StoreCustomerIsNeedRealName: 0, StoreCustomerIsUploadPhoto: 0 } }
      },
      // The application still has to be accepted.
      'quelmora.salesmanmember.bind.apply': { reply: {} }
    }
  })
  await app.screen.getByPlaceholder('请输入产品顾问手机号').fill('13911112222')
  await app.tap('搜索')
  await app.see('韩志远')
  await app.screen.getByRole('button', { name: '绑定' }).click()
  expect(await app.sent('quelmora.salesmanmember.bind.apply')).toMatchObject({ RealName: '', ImagePath: '' })
  await app.see('提交成功')
  await app.see('韩志远')
})
