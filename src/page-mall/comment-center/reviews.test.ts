import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { pickPictures } from '../../../test/pictures'

const form = 'page-mall/comment-detail/comment-detail'
const submit = 'tarvex.goodscomment.submit'
const upload = 'quelmora.uploadimgbybase64'

test('review: pictures are uploaded when picked, and the review is listed under "已评价"', async () => {
  const app = await openApp('/page-mall/comment-center/comment-center', { as: 'farmer' })
  const waiting = app.screen.locator('.van-tab__panel:visible li')
  await waiting.nth(2).waitFor()
  const name = await waiting.first().locator('h3').innerText()
  await waiting.first().getByText('去评价').click()
  await app.at(form)
  await expect.poll(() => app.screen.getByText('非常好').count()).toBe(4)
  await app.screen.getByRole('radiogroup').nth(2).getByRole('radio').nth(2).click()
  await app.see('一般')
  await app.screen.getByPlaceholder('请输入您的评价').fill('好用')
  // A refused picture does not stop the next one, and submitting again uploads nothing twice.
  await app.answer(upload, { reply: { ErrMsg: '图片不合规' }, times: 1 })
  await pickPictures(app, [1, 2])
  await app.see('图片不合规')
  await app.screen.getByAltText('已选图片').waitFor()
  expect(await app.received(upload)).toHaveLength(2)
  await app.tap('匿名评价')
  await app.answer(submit, { reply: { ErrMsg: '系统繁忙' }, times: 1 })
  await app.tap('提交评价')
  await app.see('系统繁忙')
  await app.screen.getByText('提交评价').dblclick()
  await app.at('page-mall/comment-center/comment-center')
  await app.see('评价成功')
  expect(await app.received(upload)).toHaveLength(2)
  expect((await app.received(submit)).map(({ params }) => params)).toMatchObject([
    {},
    {
      GoodsScore: 5,
      SpeedScore: 3,
      IsAnonymous: 1,
      CommentContent: '好用',
      VedioList: [],
      CommentImage: [expect.stringContaining('upload/')]
    }
  ])

  await expect.poll(() => waiting.first().locator('h3').innerText()).not.toBe(name)
  await app.screen.getByRole('tab', { name: '已评价' }).click()
  await app.tap('好用')
  await app.at(form)
  await app.see('一般')
  await app.screen.getByAltText('图片1').waitFor()
  expect(await app.screen.getByText('提交评价').count()).toBe(0)
})

test('review: a stuck video upload can be cancelled, a refusal is shown, and the next video is submitted', async () => {
  const uploadVideo = 'quelmora.uploadvedio'
  const app = await openApp(`/${form}?type=add&CoreOrderID=26120872&OrderGoodsID=261208721`, {
    as: 'farmer',
    answers: { [uploadVideo]: { delay: 'held', times: 1 } }
  })
  const pickVideo = async () => {
    const chooser = app.page.waitForEvent('filechooser')
    await app.screen.getByRole('button', { name: '添加视频' }).click()
    await (await chooser).setFiles('service/pictures/media/field-1.webm')
  }
  await pickVideo()
  await app.sent(uploadVideo)
  await app.tap('取消')
  await app.answer(uploadVideo, { reply: { ErrMsg: '视频格式不支持', Data: [] }, times: 1 })
  await pickVideo()
  await app.see('视频格式不支持')
  await pickVideo()
  await app.screen.getByRole('button', { name: '看视频' }).waitFor()
  await app.tap('提交评价')
  expect((await app.sent(submit)).VedioList).toHaveLength(1)
})

test('reviews of a product: filters work, and the late reply of an earlier filter is ignored', async () => {
  const app = await openApp('/page-mall/product-evaluate/product-evaluate?goodsID=52801')
  const reviews = app.screen.locator('main li')
  await reviews.nth(2).waitFor()
  await app.see('晒图1')
  await app.answer('tarvex.goods.commentlist.get', { delay: 'held', times: 1 })
  await app.tap('好评3')
  await app.tap('差评')
  await app.see('暂无评论')
  await app.release('tarvex.goods.commentlist.get')
  await app.see('暂无评论')
  await app.tap('晒图1')
  await expect.poll(() => reviews.count()).toBe(1)
  await app.screen.getByRole('checkbox').click()
  expect(await app.sent('tarvex.goods.commentcount.get', 2)).toMatchObject({ SetDimensions: 'SKU' })
})
