import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { giveUpDuring } from '../../../test/giving-up'
import { colourOf, pickPictures } from '../../../test/pictures'

test('complaint: the pictures are sent in their order', async () => {
  const app = await openApp('/page-person/suggestion/suggestion?tabType=1', { as: 'farmer' })
  await app.tap('提交')
  await app.see('请输入内容')
  await app.tap('确定')
  await app.screen.getByPlaceholder('请留下您投诉举报的具体内容~').fill('收到的种子发霉了')
  await pickPictures(app, [1, 2, 3])
  await app.screen.getByRole('button', { name: '删除图片' }).nth(1).click()
  await pickPictures(app, [4])
  await app.screen.getByAltText('已选图片').nth(2).waitFor()

  await app.answer('tarvex.suggestion.submit', { reply: { ErrMsg: '提交太频繁' }, times: 1 })
  await app.tap('提交')
  await app.see('提交太频繁')
  await app.tap('提交')
  expect(await app.at('page-person/success-tips/success-tips')).toEqual({ pageType: 'suggestion' })
  const { pic } = await app.sent('tarvex.upload.batchimgbase64')
  expect((pic as string[]).map(colourOf)).toEqual([1, 3, 4])
  expect(pic).toEqual(Array(3).fill(expect.stringMatching(/^data:image\/png;base64,/)))
  expect(await app.sent('tarvex.suggestion.submit')).toMatchObject({
    SuggestionCategoryID: 2,
    SuggestionContent: '收到的种子发霉了',
    ImageList: ['upload/4.gif', 'upload/5.gif', 'upload/6.gif']
  })
  await app.see('感谢您的反馈')
  await app.tap('返回首页')
  await app.at('pages/index/index')
})

test('suggestion: can be sent without a picture', async () => {
  const app = await openApp('/page-person/suggestion/suggestion', { as: 'farmer' })
  await app.tap('商品问题')
  await app.screen.getByPlaceholder('请留下您投诉举报的具体内容~').waitFor()
  await app.tap('意见建议')
  await app.screen.getByPlaceholder('请留下您的宝贵意见~').fill('多上些果树课程')
  await app.tap('提交')
  await app.see('提交成功')
  expect(await app.sent('tarvex.suggestion.submit')).toMatchObject({ SuggestionCategoryID: 1, ImageList: [] })
  expect(await app.received('tarvex.upload.batchimgbase64')).toEqual([])
})

test('complaint: leaving the screen during the upload cancels it', async () => {
  const upload = 'tarvex.upload.batchimgbase64'
  const app = await openApp('/pages/my/my', { as: 'farmer', answers: { [upload]: { delay: 'held' } } })
  await app.open('/page-person/suggestion/suggestion?tabType=1')
  await app.screen.getByPlaceholder('请留下您投诉举报的具体内容~').fill('收到的种子发霉了')
  await pickPictures(app, [1])
  await app.screen.getByAltText('已选图片').waitFor()
  await app.tap('提交')
  await app.sent(upload)
  await giveUpDuring(app, upload, 'tarvex.suggestion.submit')
})
