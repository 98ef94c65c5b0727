import { expect, test } from 'vitest'
import { openApp, type App } from '../../test/app'
import { giveUpDuring } from '../../test/giving-up'
import { isOwnPhoto } from '../components/gather/own-photo'
import { batchesOf } from '../components/gather/batches'
import { getRemainingTime } from './gather-list/remaining-time'
import { signIn } from '../../test/sms'
import { photo, pick } from './photos.fixture'

test.each([
  ['2026-05-03 08:00', '2天5小时'],
  ['2026-05-04 12:00', '1天1小时'],
  ['2026-05-04 13:00', '1天0小时'],
  ['2026-05-05 08:00', '5小时'],
  ['2026-05-05 12:30', '0.5小时'],
  ['2026-05-05 12:02', '1.0小时'],
  ['2026-05-05 12:58', '0.0小时'],
  ['2026-05-05 13:00', '']
])('getRemainingTime: at %s, a task with the EndDate 2026-05-04 13:00 has "%s" left', (now, text) => {
  expect(getRemainingTime('2026-05-04 13:00:00', Number(new Date(now)))).toBe(text)
})

const tags = (count: number) => Object.fromEntries(Array.from({ length: count }, (_, index) => [`Tag${index}`, 1]))
test.each([
  [{ Model: 'P60' }, true],
  [{ Model: '' }, false],
  [tags(10), false],
  [tags(11), true],
  [undefined, false]
])('isOwnPhoto: a photo with the tags %j: %s', (found, isOwn) => {
  expect(isOwnPhoto(found)).toBe(isOwn)
})

test.each([
  [[], []],
  [[1, 1, 1, 1, 1, 1], [6]],
  [
    [4, 4, 1, 9, 3, 4],
    [2, 1, 1, 2]
  ]
])('batchesOf: photos of %j MB are uploaded in batches of %j', (sizes, batches) => {
  const photos = sizes.map(size => ({ blob: { size: size * 2 ** 20 } }))
  expect(batchesOf(photos).map(({ length }) => length)).toEqual(batches)
  expect(batchesOf(photos).flat()).toEqual(photos)
})

const closeNotice = (app: App) => app.tap('我知道了')

test('photo tasks: a new member applies with own photos, reads the requirements and accepts a task', async () => {
  const app = await openApp('/page-gather/gather-list/gather-list?pageType=mine', { as: 'newcomer' })
  const [apply, accept] = ['tarvex.collector.apply.add', 'tarvex.collect.task.accept']
  await app.screen.getByText('立即接单').first().click()
  await app.tap('我要申请')
  await app.at('page-gather/to-apply/to-apply')
  await pick(app, ...['a', 'b', 'c', 'd'].map(name => photo(name)), photo('screenshot', ''))
  await app.screen.getByAltText('已选图片').nth(4).waitFor()
  await app.page.goBack()
  await app.see(/内容还没有保存/)
  await app.page.locator('.van-dialog__cancel').click()
  await app.tap('提交')
  await app.see('请上传本手机实际拍摄的照片')
  await closeNotice(app)
  await app.screen.getByLabel('删除图片').last().click()
  await app.tap('提交')
  await app.see('请上传至少6张照片')
  await closeNotice(app)
  await pick(app, photo('e'), photo('f'))
  await app.screen.getByAltText('已选图片').nth(5).waitFor()
  await app.screen.getByText('提交', { exact: true }).dblclick()
  await app.at('page-gather/gather-list/gather-list')
  await app.see('植保采集员申请审核中，请耐心等待。')
  expect(await app.received(apply)).toHaveLength(1)
  expect((await app.received('tarvex.upload.batchimgbase64'))[0]!.params.pic).toEqual(
    Array(6).fill(expect.stringMatching(/^data:image\/png;base64,/))
  )

  await app.tap('植保采集员申请审核中，请耐心等待。')
  await app.see('取消申请')
  await app.page.waitForTimeout(4000)
  await app.screen.getByLabel('返回').click()
  await app.page.clock.install()
  await expect.poll(async () => (await app.state()).CollectorRolePrivilege).toMatchObject({ CollectorID: 6003 })
  await app.screen.getByText('立即接单').first().click()
  await app.at('page-gather/takephoto-ask/takephoto-ask')
  await app.see(/我已阅读并确认接单\d+s/)
  await app.page.clock.runFor(10000)
  await app.answer(accept, { delay: 'held', times: 1 })
  await app.tap('我已阅读并确认接单')
  await app.at('page-gather/gather-list/gather-list')
  await app.see('提交中')
  await app.release(accept)
  await app.see('恭喜你，成功接单！')
  expect(await app.received(accept)).toHaveLength(1)
  expect(await app.storage('isRead')).toBe(false)
  await closeNotice(app)
  await app.see('取消任务')
})

test('photo tasks: closing a notice keeps the scroll position', async () => {
  const app = await openApp('/page-gather/gather-list/gather-list', { as: 'newcomer' })
  const list = 'tarvex.collect.task.list.get'
  await app.see(/任务编号 3001/)
  await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
  await app.sent(list, 2)
  const last = app.screen.locator('article', { hasText: '任务编号 3018' })
  await last.getByText('立即接单').click()
  await app.see('我要申请')
  await app.screen.getByLabel('关闭').click()
  await app.sent(list, 3)
  await app.gone('我要申请')
  await app.page.waitForTimeout(500)
  expect(await last.isVisible()).toBe(true)
})

test('photo tasks: a guest is sent to sign-in before the photo requirements', async () => {
  const app = await openApp('/page-gather/gather-list/gather-list?pageType=mine', { phone: 'web' })
  const accept = () => app.screen.getByText('立即接单').first().click()
  await accept()
  await app.at('page-person/login/login-code/login-code')
  await signIn(app, '13800000001')
  await app.at('page-gather/gather-list/gather-list')
  await accept()
  await app.at('page-gather/takephoto-ask/takephoto-ask')
})

test('photo upload: repeated photos and screenshots are refused, and a rejected photo can be replaced', async () => {
  const app = await openApp('/page-gather/picture-manage/picture-manage?CollectTaskID=3002', { as: 'farmer' })
  const [upload, add] = ['tarvex.upload.batchimgbase64', 'tarvex.collect.taskimages.add']
  await app.see('暂无数据')
  await app.tap('上传照片')
  await app.tap('请选择病虫害')
  const search = app.screen.getByPlaceholder('请输入病虫害名称')
  await search.fill('稻瘟')
  await search.press('Enter')
  await app.see('暂无数据')
  await app.screen.locator('.van-search .van-field__clear').tap()
  expect((await app.sent('tarvex.collect.taskimages.select', 4)).Keyword).toBe('')
  await app.tap('草莓根腐病')
  await app.tap('确定')

  await pick(app, photo('a'), photo('screenshot', ''))
  await app.see('请上传本手机实际拍摄的照片')
  await closeNotice(app)
  await app.answer(upload, { fault: 'broken', times: 2 })
  await pick(app, photo('a'))
  await app.see('未连接到服务器')
  await app.tap('未上传')
  await app.see('成功上传 1 张，重复忽略 0 张')
  await closeNotice(app)
  await app.gone('未上传')
  await app.answer(upload, { fault: 'broken', times: 2 })
  await pick(app, photo('d'))
  await app.see('未上传')
  await app.answer(upload, { reply: { ErrMsg: '图片格式不支持' }, times: 1 })
  await app.tap('立即上传')
  await app.see('图片格式不支持')
  await app.see('待提交(1)')
  await app.answer(upload, { fault: 'broken', times: 2 })
  await pick(app, photo('b'))
  await app.see('未上传')
  await pick(app, photo('a'), photo('c'))
  await app.see('成功上传 1 张，重复忽略 1 张')
  await closeNotice(app)
  await pick(app, photo('a'))
  await app.see('请勿上传重复图片')
  await closeNotice(app)
  await app.see('待提交(3)')
  await app.page.goBack()
  await app.see(/内容还没有保存/)
  await app.page.locator('.van-dialog__cancel').click()
  await app.screen.getByLabel('返回').click()
  await app.see(/内容还没有保存/)
  await app.page.locator('.van-dialog__cancel').click()
  await app.screen.getByText('立即上传').dblclick()
  await app.at('page-gather/picture-manage/picture-manage')
  const sent = (await app.received(add)).map(({ params }) => params)
  expect(sent).toMatchObject([{ CollectorID: 61, CollectTaskID: '3002' }])
  expect((sent[0]!.ImageList as { ImageList: unknown[] }[]).map(({ ImageList }) => ImageList.length)).toEqual([3, 0, 0])

  await app.page.waitForTimeout(4000)
  await app.tap('查看全部照片')
  await app.see('驳回(1)')
  await app.tap('批量删除')
  await app.tap('删除')
  await app.see('请先选择要删除的图片')
  await app.tap('全选')
  await app.tap('删除')
  await app.see('确定删除所选的1张图片吗？')
  await app.page.locator('.van-dialog__confirm').click()
  await app.see('全部(2)')
  await app.gone('批量删除')
  await app.tap('上传照片')
  await app.see('已上传(2)')
  await pick(app, photo('a'))
  await app.see('成功上传 1 张')
})

test('photo upload: a disease chosen during a network error is shown when the data arrives', async () => {
  const app = await openApp('/page-gather/upload-picture/upload-picture?CollectTaskID=3002', {
    as: 'farmer',
    answers: { 'tarvex.collect.taskimages.select': { fault: 'broken', times: 2 } }
  })
  await app.see('内容没有加载完')
  await app.tap('请选择病虫害')
  await app.tap('草莓根腐病')
  await app.tap('确定')
  await app.see('剩余可传(10)')
})

test('photo upload: a disease that the search in the popup hides cannot be confirmed', async () => {
  const app = await openApp('/page-gather/upload-picture/upload-picture?CollectTaskID=3002', { as: 'farmer' })
  await app.tap('请选择病虫害')
  await app.tap('草莓根腐病')
  await app.tap('确定')
  await app.see('剩余可传(10)')
  await app.tap('草莓根腐病')
  const search = app.screen.getByPlaceholder('请输入病虫害名称')
  await search.fill('灰霉')
  await search.press('Enter')
  await app.see('草莓灰霉病')
  await app.tap('确定')
  await app.see('请选择病虫害')
})

test.each([
  ['the photos are being uploaded', 'tarvex.upload.batchimgbase64', 'tarvex.collector.apply.add'],
  ['the photos are being compared', 'tarvex.apply.image.hash.verify', 'tarvex.upload.batchimgbase64']
])('collector application: leaving while %s sends no application', async (_when, held, next) => {
  const app = await openApp('/pages/my/my', { as: 'newcomer', answers: { [held]: { delay: 'held' } } })
  await app.open('/page-gather/to-apply/to-apply')
  await pick(app, ...['a', 'b', 'c', 'd', 'e', 'f'].map(name => photo(name)))
  await app.screen.getByAltText('已选图片').nth(5).waitFor()
  await app.tap('提交')
  await app.sent(held)
  await giveUpDuring(app, held, next)
})

test('photo upload: leaving during the upload submits nothing and uploads no more photos', async () => {
  const [add, upload] = ['tarvex.collect.taskimages.add', 'tarvex.upload.batchimgbase64']
  const app = await openApp('/pages/my/my', { as: 'farmer', answers: { [upload]: { fault: 'broken' } } })
  await app.open('/page-gather/upload-picture/upload-picture?CollectTaskID=3002')
  await app.tap('请选择病虫害')
  await app.tap('草莓根腐病')
  await app.tap('确定')
  await pick(app, photo('a'))
  await app.see('未上传')
  await app.screen.locator('.van-collapse-item__title').nth(1).click()
  await app.gone('未上传')
  await pick(app, photo('b'))
  await app.see('未上传')
  await app.answer(upload, { delay: 'held' })
  await app.tap('立即上传')
  await app.sent(upload, 5)
  await giveUpDuring(app, upload, add)
})

test('task detail: shows why a task is refused; a place on the waiting list can be taken and given back', async () => {
  const app = await openApp('/page-gather/task-detail/task-detail?CollectTaskID=3009', { as: 'farmer' })
  const join = 'tarvex.collect.task.backup.accept'
  await app.answer(join, { reply: { ErrCode: 20001, ErrMsg: '', Reason: 'TaskRealCollector_Is_Full' }, times: 1 })
  await app.tap('候补接单')
  await app.see('抱歉，接单人数已满。')
  await closeNotice(app)
  const leave = 'tarvex.collect.task.backup.cancel'
  for (const time of [2, 3]) {
    if (time === 3) await app.answer(leave, { fault: 'broken', times: 1 })
    await app.screen.getByText('候补接单').dblclick()
    await app.see('已候补接单')
    await closeNotice(app)
    expect(await app.received(join)).toHaveLength(time)
    await app.tap('取消候补')
    await app.tap('确定')
    await app.see('取消成功')
    await app.gone('取消成功')
  }
})

test('task detail: a late reply does not remove the CollectorID received with the first task', async () => {
  const app = await openApp('/page-gather/task-detail/task-detail?CollectTaskID=3007', { as: 'neighbour' })
  const basic = 'tarvex.index.basicinfo.get'
  const reply = { Data: { CollectorRolePrivilege: { IsCollectorRequired: 0 } } }
  await app.answer(basic, { reply })
  await app.call('/src/launch.ts', 'onForeground')
  await expect.poll(async () => (await app.state()).CollectorRolePrivilege).toEqual({ IsCollectorRequired: 0 })
  await app.answer(basic, { reply, delay: 'held' })
  await app.call('/src/launch.ts', 'onForeground')
  await app.answer('tarvex.collect.task.accept', { reply: { Data: { CollectorID: 77 } } })
  await app.tap('立即接单')
  await app.see('恭喜你，成功接单！')
  await app.release(basic)
  expect((await app.state()).CollectorRolePrivilege).toMatchObject({ CollectorID: 77 })
})

test('disease proposal: spaces are removed, and the text is kept after a lost reply', async () => {
  const app = await openApp('/page-gather/task-detail/task-detail?CollectTaskID=3001', { as: 'farmer' })
  const propose = 'tarvex.tag.apply'
  await app.tap('发现新的病虫害？点击申请')
  await app.answer(propose, { fault: 'broken', times: 1 })
  const name = app.screen.getByPlaceholder('请输入遇到的病虫害名称')
  await name.fill(' 番茄 黄化曲叶 ')
  await app.tap('立即提交')
  await app.see(/没有收到结果/)
  await app.page.locator('.van-dialog__confirm').click()
  expect(await name.inputValue()).toBe(' 番茄 黄化曲叶 ')
  await app.tap('立即提交')
  await app.at('page-gather/task-detail/task-detail')
  expect(await app.sent(propose, 2)).toMatchObject({ CategoryID: '101', TagName: '番茄黄化曲叶' })
})

test('photo records: can be searched by disease, and open the photos of one plant part', async () => {
  const app = await openApp('/page-gather/gather-list/gather-list', { as: 'farmer' })
  await app.tap('我的采集记录')
  await app.see('共上传27张，通过21张')
  const search = app.screen.getByPlaceholder('请输入任务编号/作物名称/病虫害名称')
  await search.fill('霜霉病')
  await search.press('Enter')
  await app.gone(/任务编号 3001/)
  await app.tap(/任务编号 3004/)
  await app.at('page-gather/record-detail/record-detail')
  await app.tap('查看全部照片')
  await app.see('全部(6)')
})
