import { expect, test } from 'vitest'
import { openApp, openFixture, type App } from '../../../test/app'
import { giveUpDuring } from '../../../test/giving-up'
import { colourOf, pickPictures } from '../../../test/pictures'
import type { EditorParam } from '../../utils/posts/record-editor'

const editor = (param: Partial<EditorParam>) =>
  `/page-share/record-farming/record-farming?param=${encodeURIComponent(
    JSON.stringify({ title: '记录农事', CategoryID: 101, CategoryName: '番茄', IconPath: 'crop/tomato.png', ...param })
  )}`

async function addPictures(app: App, colours: number[]): Promise<void> {
  await app.screen.getByRole('button', { name: '添加图片或视频' }).click()
  await pickPictures(app, colours, app.page.getByRole('button', { name: '图片', exact: true }))
}
async function addVideo(app: App): Promise<void> {
  await app.screen.getByRole('button', { name: '添加图片或视频' }).click()
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByRole('button', { name: '视频', exact: true }).click()
  await (await chooser).setFiles('service/pictures/media/field-1.webm')
}
const kinds = (items: unknown) => (items as { ContentTypeID: number }[]).map(({ ContentTypeID }) => ContentTypeID)

test('diary editor: saves text, sorted photos, a recording and farm inputs', async () => {
  const app = await openApp('/page-share/note/note', { as: 'farmer', permissions: ['microphone'] })
  await app.screen.getByRole('button', { name: '记日记' }).click()
  await app.tap('番茄')
  await app.tap('确定')
  await app.at('page-share/record-farming/record-farming')
  await app.see('山东省 潍坊市 寿光市')
  await app.tap('保存')
  await app.see('请添加内容')

  await app.screen.getByPlaceholder('说点什么...').fill('今天打了药')
  await addPictures(app, [1, 2, 3])
  const tiles = app.screen.locator('.tile')
  await tiles.nth(2).waitFor()
  expect(((await app.sent('tarvex.upload.batchimgbase64')).pic as string[]).map(colourOf)).toEqual([1, 2, 3])
  const third = await tiles.nth(2).getByRole('img').getAttribute('src')
  await tiles.nth(2).dragTo(tiles.nth(0))
  await expect.poll(() => tiles.nth(0).getByRole('img').getAttribute('src')).toBe(third)

  await app.screen.getByRole('button', { name: '语音记录' }).click()
  const hold = async (time: number) => {
    await app.screen.getByRole('button', { name: '按住录音' }).hover()
    await app.page.mouse.down()
    await app.see('录制中...')
    await app.page.waitForTimeout(time)
    await app.page.mouse.up()
  }
  await hold(200)
  await app.see('按住说话')
  expect(await app.received('tarvex.upload.audio')).toEqual([])
  await app.answer('tarvex.upload.audio', { delay: 'held', times: 1 })
  // Longer than the one second that is needed, because a busy machine opens the microphone late.
  await hold(3000)
  await app.sent('tarvex.upload.audio')
  await app.tap('取消')
  await app.gone(/^上传中/)
  await app.see(/^\d+ "$/)
  await app.tap('未上传')
  await app.gone('未上传')

  await app.tap('我要记录本次农事所用农资')
  await app.tap('选择农资')
  await app.tap(/^黑地膜/)
  await app.tap('确定')
  await app.gone('您在平台所购农资')
  await app.tap('选择农资')
  await app.screen.getByPlaceholder('请输入农资名称').fill('手套')
  await app.page.keyboard.press('Enter')
  await app.tap(/^劳保手套/)
  await app.tap('确定')
  await app.tap('保存')
  await app.at('page-share/note/note')
  const { DiaryContentList, OrderGoodsIDList, Location, CountyID } = await app.sent('tarvex.diary.add')
  expect(kinds(DiaryContentList)).toEqual([1, 2, 2, 2, 3])
  const [last, ...others] = (DiaryContentList as { MediaPath: string }[]).slice(1, 4).map(({ MediaPath }) => MediaPath)
  expect([...others, last]).toEqual([...others, last].sort())
  expect(OrderGoodsIDList).toHaveLength(2)
  expect([Location, CountyID]).toEqual(['村东3号大棚', 370783])
})

test('diary editor: failed uploads are repeated by a tap or on saving, and the entry is saved once', async () => {
  const app = await openApp(editor({ type: 'note', dateTime: '2024-05-01' }), { as: 'farmer' })
  const [upload, add] = ['tarvex.upload.batchimgbase64', 'tarvex.diary.add']
  await app.answer(upload, { fault: 'broken' })
  await addPictures(app, [1, 2])
  await app.see('未连接到服务器')
  const missing = app.screen.getByText('未上传')
  expect(await missing.count()).toBe(2)
  await app.answer(upload, {})
  await missing.first().click()
  await app.gone('未上传')
  await app.answer(upload, { fault: 'broken' })
  await addPictures(app, [3])
  await app.see('未上传')
  await app.tap('保存')
  await app.see('未上传')
  expect(await app.received(add)).toEqual([])
  await app.answer(upload, {})
  await app.tap('保存')
  await app.at('pages/index/index')
  expect(await app.received(add)).toHaveLength(1)
  expect(kinds((await app.sent(add)).DiaryContentList)).toEqual([2, 2, 2])
})

test('diary editor: refused pictures and videos are removed; the entry is saved with the others', async () => {
  const app = await openApp(editor({ type: 'note' }), {
    as: 'farmer',
    answers: {
      'tarvex.upload.batchimgbase64': { reply: { ErrMsg: '图片格式不支持' }, times: 1 },
      'tarvex.upload.video': { reply: { ErrMsg: '视频格式不支持' }, times: 1 }
    }
  })
  const tiles = app.screen.locator('.tile')
  await addPictures(app, [1])
  await app.see('图片格式不支持')
  await expect.poll(() => tiles.count()).toBe(0)
  await addVideo(app)
  await app.see('视频格式不支持')
  await expect.poll(() => tiles.count()).toBe(0)
  await addPictures(app, [2])
  await tiles.waitFor()
  await addVideo(app)
  await tiles.nth(1).waitFor()
  await app.tap('保存')
  const { DiaryContentList } = await app.sent('tarvex.diary.add')
  expect(kinds(DiaryContentList)).toEqual([2, 4])
  expect((DiaryContentList as object[])[1]).toMatchObject({
    MediaPath: expect.stringMatching(/\.webm$/),
    ThumbImagePath: expect.stringMatching(/\.jpg$/),
    MediaDuration: 6
  })
})

test('diary editor: an upload that hangs can be cancelled, and the text stays', async () => {
  const upload = 'tarvex.upload.batchimgbase64'
  const app = await openApp(editor({ type: 'note' }), { as: 'farmer', answers: { [upload]: { delay: 'held' } } })
  await app.screen.getByPlaceholder('说点什么...').fill('今天打了药')
  await addPictures(app, [1])
  await app.sent(upload)
  await app.tap('取消')
  await app.see('未上传')
  await app.screen.getByRole('button', { name: '删除' }).click()
  await app.tap('保存')
  expect(kinds((await app.sent('tarvex.diary.add')).DiaryContentList)).toEqual([1])
  expect(await app.received(upload)).toHaveLength(1)
})

test('diary editor: asks before pictures are lost by going back', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  await app.open(editor({ type: 'note', dateTime: '2024-05-01' }))
  await addPictures(app, [1])
  await app.screen.locator('.tile').waitFor()
  await app.page.goBack()
  await app.see(/内容还没有保存/)
  await app.page.locator('.van-dialog__cancel').click()
  await app.screen.getByLabel('返回').click()
  await app.see(/内容还没有保存/)
  await app.page.locator('.van-dialog__confirm').click()
  await app.at('pages/my/my')
  await app.open(editor({ type: 'note', dateTime: '2024-05-01' }))
  await app.screen.getByPlaceholder('说点什么...').waitFor()
  await app.page.goBack()
  await app.at('pages/my/my')
})

test('diary editor: leaving during an upload saves nothing and uploads no more files', async () => {
  const [upload, cover, add] = ['tarvex.upload.batchimgbase64', 'tarvex.upload.imgbase64', 'tarvex.diary.add']
  const fault = 'broken'
  const app = await openApp('/pages/my/my', { as: 'farmer', answers: { [upload]: { fault }, [cover]: { fault } } })
  await app.open(editor({ type: 'note', dateTime: '2024-05-01' }))
  await addPictures(app, [1])
  await app.see('未上传')
  await addVideo(app)
  await expect.poll(() => app.screen.getByText('未上传').count()).toBe(2)
  for (const action of [upload, cover]) await app.answer(action, { delay: 'held' })
  await app.tap('保存')
  await app.sent(upload, 3)
  await giveUpDuring(app, upload, add)
})

test('diary editor: an upload repeated after leaving puts no mask over the next screen', async () => {
  const upload = 'tarvex.upload.batchimgbase64'
  const answers = { [upload]: { delay: 'held', fault: 'lost' } } as const
  const app = await openApp('/pages/my/my', { as: 'farmer', answers })
  await app.open(editor({ type: 'note' }))
  await addPictures(app, [1])
  await app.sent(upload)
  await app.page.goBack()
  await app.see(/内容还没有保存/)
  await app.page.locator('.van-dialog__confirm').click()
  await app.at('pages/my/my')
  await app.control({ release: upload })
  await app.sent(upload, 2)
  expect(await app.page.locator('.dialog-mask').count()).toBe(0)
})

test("post editor: requires a title and a picture, and then opens the member's own posts", async () => {
  const app = await openApp(editor({ type: 'share', title: '我要分享', showTime: false }), { as: 'farmer' })
  await app.screen.getByPlaceholder('说点什么...').fill('苗子长得好')
  await app.tap('立即发布')
  await app.see('请添加标题')
  await app.screen.getByPlaceholder('标题（必填）').fill('看看我的苗')
  await app.tap('立即发布')
  await app.see('请上传图片或视频')
  await addPictures(app, [5])
  await app.screen.locator('.tile').waitFor()
  await app.screen.getByPlaceholder('请输入详细地址').fill('')
  await app.tap('立即发布')
  await app.see('请输入详细地址')
  await app.screen.getByPlaceholder('请输入详细地址').fill('村东')
  await app.tap('立即发布')
  expect(await app.at('page-share/mode-share/mode-share')).toEqual({ pageType: 'publish-share' })
  expect(await app.sent('tarvex.member.share.query')).toMatchObject({ PostTitle: '看看我的苗', CategoryID: 101 })
})

test('post editor: contents that the form does not show are saved unchanged, and several texts are joined', async () => {
  const video = {
    ContentTypeID: 4,
    MediaPath: 'video/field-1.webm',
    ThumbImagePath: 'photo/field-1-360x640.jpg',
    MediaDuration: 8,
    PostContent: ''
  }
  const lesson = [
    { ContentTypeID: 1, PostContent: '第一段' },
    { ContentTypeID: 3, MediaPath: 'voice/voice-2.mp3', MediaDuration: 12, PostContent: '' },
    { ContentTypeID: 5, PostContent: '<p>正文</p>' },
    { ContentTypeID: 1, PostContent: '第二段' },
    video
  ]
  const app = await openApp(editor({ type: 'shareEdit', PostID: 3001, index: 0 }), {
    as: 'farmer',
    answers: {
      'tarvex.mypost.detail.get': {
        reply: { Data: { Detail: { PostTitle: '课', PostContentList: lesson, Location: '' } } }
      }
    }
  })
  await expect.poll(() => app.screen.getByPlaceholder('说点什么...').inputValue()).toBe('第一段\n第二段')
  await app.tap('保存')
  expect((await app.sent('tarvex.my.post.update')).PostContentList).toEqual([
    { ContentTypeID: 1, MediaPath: '', PostContent: '第一段\n第二段' },
    lesson[1],
    lesson[2],
    video
  ])
})

test('diary editor: an entry that could not be loaded cannot be saved', async () => {
  const app = await openApp(editor({ type: 'noteEdit', DiaryID: 7001, index: 0 }), {
    as: 'farmer',
    answers: { 'tarvex.diary.detail.get': { fault: 'broken', times: 2 } }
  })
  await app.see('重新加载')
  expect(await app.screen.getByText('保存').count()).toBe(0)
  await app.answer('tarvex.diary.detail.get', { reply: { Data: {} }, times: 1 })
  await app.tap('重新加载')
  await app.see('没有找到这条记录')
  await app.tap('重新加载')
  await app.see('保存')
})

test('diary editor: a truncated link shows that the record was not found', async () => {
  const app = await openApp(editor({ type: 'note' }).slice(0, -40), { as: 'farmer' })
  await app.see('没有找到这条记录')
  expect(await app.screen.getByText('重新加载').count()).toBe(0)
})

test('diary editor: UploadVideoMaxSize 0 refuses every video, and showTime 0 hides the date', async () => {
  const app = await openApp(editor({ type: 'note', showTime: 0 }), {
    as: 'farmer',
    answers: { 'tarvex.share.systemconfig.get': { reply: { Data: { UploadVideoMaxSize: 0 } } } }
  })
  await app.see('视频文件最大支持0MB')
  await app.see('详细地址')
  expect(await app.screen.getByText(/^\d{4}-\d\d-\d\d/).count()).toBe(0)
  await addVideo(app)
  await expect.poll(() => app.page.getByText('视频文件最大支持0MB').count()).toBe(2)
  expect(await app.screen.locator('.tile').count()).toBe(0)
})

test('diary editor: the place of the last entry fills in the region but keeps a typed address', async () => {
  const app = await openApp(editor({ type: 'note', dateTime: '2024-05-01' }), {
    as: 'farmer',
    answers: {
      'tarvex.lastdiary.crop.get': {
        reply: { Data: { ProvinceID: 370000, CityID: 370700, CountyID: 370783, Location: '村东' } },
        delay: 'held'
      }
    }
  })
  await app.screen.getByPlaceholder('请输入详细地址').fill('村西果园')
  await expect.poll(() => app.storage('cityData'), { timeout: 15000 }).toBeTruthy()
  await app.release('tarvex.lastdiary.crop.get')
  await app.tap('山东省 潍坊市 寿光市')
  await app.page.locator('.van-picker__confirm').click()
  await app.screen.getByPlaceholder('说点什么...').fill('剪枝')
  await app.tap('保存')
  expect(await app.sent('tarvex.diary.add')).toMatchObject({
    DiaryTime: '2024-05-01 08:00:00',
    Location: '村西果园',
    ProvinceID: 370000,
    CityID: 370700,
    CountyID: 370783,
    Latitude: ''
  })
})

test('diary editor: the last line of a long text stays in sight, above the bottom bar', async () => {
  const app = await openApp(editor({ type: 'note' }), { as: 'farmer', size: { width: 390, height: 460 } })
  const text = app.screen.getByPlaceholder('说点什么...')
  await text.click()
  for (let line = 0; line < 30; line++) {
    await app.page.keyboard.type('浇水')
    await app.page.keyboard.press('Enter')
  }
  // As a phone's keyboard inserts a word.
  await app.page.keyboard.insertText('施肥')
  const foot = (await app.screen.locator('.foot-bar').boundingBox())!
  await expect
    .poll(async () => {
      const { y, height } = (await text.boundingBox())!
      return y + height > 100 && y + height <= foot.y + 10
    })
    .toBe(true)
})

test('CountDown: counts down to 0 and is reset', async () => {
  const app = await openFixture('/src/page-share/record-farming/count-down.fixture.vue')
  await app.tap('开始')
  await app.see('900 800 700 600 500 400 300 200 100 0 到时 1000')
})
