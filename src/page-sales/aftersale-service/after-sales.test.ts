import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const service = 'page-sales/aftersale-service/aftersale-service'
const form = 'page-sales/apply-goods/apply-goods'
const detail = 'page-sales/aftersale-detail/aftersale-detail'
const submit = 'tarvex.workorder.submit.query'
const confirm = '.van-dialog__confirm'
const cards = (app: App, text: string) =>
  app.screen.locator('.van-tab__panel:visible .order-item').filter({ hasText: text })
const choose = async (app: App, label: string, entry: string, index = 0) => {
  await app.screen.getByRole('button', { name: label }).nth(index).click()
  await app.page.locator('.van-picker').getByText(entry).click()
  await app.page.getByText('确定').click()
}
const pick = async (app: App, label: string, files: string[]) => {
  const [chooser] = await Promise.all([app.page.waitForEvent('filechooser'), app.screen.getByLabel(label).click()])
  await chooser.setFiles(files)
}

test('exchange: a farmer applies with pictures, a video and a pickup, then changes and cancels the application', async () => {
  const app = await openApp(`/${service}`, { as: 'farmer' })
  await cards(app, '电动喷雾器').getByText('申请售后').first().click()
  await app.tap('换货')
  expect(await app.at(form)).toEqual({
    WorkOrderTypeID: '3',
    CoreOrderID: '26120816',
    OrderGoodsID: '261208161',
    fromPage: 'selectServiceType'
  })
  await app.tap('取消')
  await app.screen.getByLabel('减少').click()
  await app.tap('提交')
  await app.see('请选择申请原因')
  await choose(app, '申请原因', '商品有质量问题')
  await app.tap('提交')
  await app.see('请填写问题描述')
  await app.screen.getByPlaceholder('必填，请描述问题').fill('漏水')
  await pick(app, '添加图片', ['public/static/logo.png', 'public/static/logo.png'])
  await app.screen.getByAltText('已选图片').nth(1).waitFor()
  const video = ['service/pictures/media/field-1.webm']
  await app.answer('quelmora.uploadvedio', { fault: 'broken', times: 1 })
  await pick(app, '添加视频', video)
  await app.see('视频上传失败，请重试')
  await pick(app, '添加视频', video)
  await app.screen.getByLabel('看视频').waitFor()

  await choose(app, '退回方式', '上门取件')
  await app.tap('请选择上门时间')
  await app.tap('确定')
  await app.page.locator('.go-time ul').first().getByRole('button').nth(1).click()
  await app.tap('12:00-15:00')
  await app.tap('确定')
  await app.see(/周. 12:00-15:00/)

  await app.screen.getByText('王大山').first().click()
  await app.tap('王小海')
  await app.at(form)
  await app.see('与取件地址保持一致')
  await app.screen.getByRole('switch').click()
  await expect.poll(() => app.screen.getByText('普集街道农资超市').count()).toBe(2)

  // The reply is lost: the app finds the application in the list.
  await app.answer(submit, { fault: 'lost', times: 1 })
  await app.screen.getByText('提交', { exact: true }).dblclick()
  const { WorkOrderID } = await app.at(detail)
  expect(await app.received('quelmora.uploadimgbybase64')).toHaveLength(2)
  expect((await app.received(submit)).map(({ params }) => params)).toMatchObject([
    {
      WorkOrderTypeID: 3,
      GoodsCount: 1,
      ReasonID: 2,
      ApplyQuestion: '漏水',
      ReturnModeID: 2,
      ImageList: [expect.any(String), expect.any(String)],
      VedioList: [expect.stringContaining('webm')],
      PickupDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
      PickTimeID: '2',
      PickupMobileNumber: '13800000009',
      PickupCountyID: 610431,
      CountyID: 610431,
      Address: '普集街道农资超市'
    }
  ])
  await app.see('待审核')

  await app.tap('修改申请')
  await app.at(form)
  await app.tap('取消')
  await app.screen.getByAltText('已选图片').nth(1).waitFor()
  // A time that is not confirmed does not change the pickup.
  await app.tap(/周. 12:00-15:00/)
  await app.tap('15:00-18:00')
  await app.screen.getByLabel('关闭').click()
  await app.see(/周. 12:00-15:00/)
  await app.screen.getByPlaceholder('必填，请描述问题').fill('底部漏水')
  await app.tap('确认修改')
  expect(await app.at(detail)).toEqual({ WorkOrderID })
  await app.see('底部漏水')
  expect(await app.sent(submit, 2)).toMatchObject({
    WorkOrderID,
    GoodsCount: 1,
    ImageList: [expect.any(String), expect.any(String)]
  })
  expect(await app.received('quelmora.uploadimgbybase64')).toHaveLength(2)

  await app.open(`/${service}`)
  await app.screen.getByRole('tab', { name: '处理中' }).click()
  await cards(app, WorkOrderID!).click()
  await app.at(detail)
  await app.tap('取消申请')
  await app.answer('tarvex.workorder.cancel.query', { fault: 'broken', times: 1 })
  await app.page.locator(confirm).click()
  await app.see('取消成功')
  await app.at(service)
  await cards(app, WorkOrderID!).waitFor({ state: 'detached' })
  await app.screen.getByRole('tab', { name: '申请记录' }).click()
  await cards(app, WorkOrderID!).getByText('已取消', { exact: true }).waitFor()
})

test('return parcels: a number needs its carrier, and a carrier without a number is ignored', async () => {
  const app = await openApp(`/${detail}?WorkOrderID=26121907`, { as: 'farmer' })
  await app.tap('联系客服')
  expect(JSON.parse((await app.at('page-exchange/session/session')).workerOrderDetail!)).toMatchObject({
    WorkOrderID: 26121907,
    WorkOrderTypeID: 3,
    GoodsCount: 1,
    GoodsImagePath: expect.stringContaining('goods')
  })
  await app.page.goBack()
  await app.screen.getByText('复制地址').first().click()
  await app.see('复制成功')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe(
    '售后仓 刘师傅 13900008888 山东省 潍坊市 寿光市 洛城街道物流园3号库'
  )
  await app.tap('填写退回信息')
  const fill = async (index: number, carrier: string, number: string) => {
    await choose(app, '承运公司', carrier, index)
    await app.screen.getByPlaceholder('请填写退回单号').nth(index).fill(number)
  }
  await app.tap('新增退回信息')
  await app.see('请填写退回信息')
  await fill(0, '乡村速递', 'XC1')
  await app.tap('新增退回信息')
  await app.screen.getByPlaceholder('请填写退回单号').nth(1).fill('F=2&3')
  await app.tap('提交')
  await app.see('请填写退回信息')
  expect(await app.received('tarvex.workorder.backsubmit.query')).toEqual([])
  await fill(1, '丰路物流', 'F=2&3')
  await app.tap('新增退回信息')
  await fill(2, '丰路物流', '')
  await app.tap('提交')
  await app.at(detail)
  expect(await app.sent('tarvex.workorder.backsubmit.query')).toMatchObject({
    WorkOrderID: '26121907',
    DeliveryList: [
      { AliasName: '乡村速递', WaybillNumber: 'XC1', BrandID: 2 },
      { AliasName: '丰路物流', WaybillNumber: 'F=2&3', BrandID: 3 }
    ]
  })
  await app.see('处理中')
  await app.tap('退回物流')
  await app.see('查看退回信息')
  await app.see('F=2&3')
})

test('refund before delivery: changing the application keeps the chosen refund method', async () => {
  const app = await openApp(`/${service}`, { as: 'farmer' })
  await cards(app, '黄色诱虫板').getByText('申请退款').click()
  // The picker for the reason is open at the start.
  await app.page.locator('.van-picker').getByText('不想要了').click()
  await app.tap('确定')
  await choose(app, '退款方式', '退到充值账户')
  await app.tap('提交')
  const { WorkOrderID } = await app.at(detail)
  const sent = await app.sent('tarvex.order.refund.apply')
  expect(sent).toMatchObject({ WorkOrderTypeID: '5', CoreOrderID: '26120879', RefundModeID: 1, GoodsCount: 100 })
  for (const field of ['OrderGoodsID', 'GoodsID', 'CountyID', 'Address']) expect(sent).not.toHaveProperty(field)
  await app.tap('修改申请')
  await app.tap('取消')
  await app.tap('确认修改')
  expect(await app.sent('tarvex.workorder.refund.modify')).toMatchObject({ RefundModeID: 1 })
  await app.at(detail)
  for (const _ of ['accepted', 'paid back']) await app.control({ serve: Number(WorkOrderID) })
  await app.open('/page-mall/order-detail/order-detail?CoreOrderID=26120879')
  await app.see('已取消')
  await app.open('/page-sales/my-account/transaction')
  await app.see('售后退款')
})

test('refund before delivery: confirming the receipt cancels it', async () => {
  const app = await openApp(`/${service}`, { as: 'farmer' })
  await cards(app, '生根粉').getByRole('button', { name: '确认收货' }).click()
  await app.page.locator(confirm).click()
  await app.see('收货成功')
  for (const _ of ['accepted', 'paid back']) await app.control({ serve: 26121908 })
  await app.screen.getByRole('tab', { name: '申请记录' }).click()
  await cards(app, '26121908').getByText('已取消', { exact: true }).waitFor()
})

test('application records: a cancelled application stays in the list', async () => {
  const app = await openApp(`/${service}`, { as: 'farmer' })
  await app.screen.getByRole('tab', { name: '申请记录' }).click()
  await cards(app, '26121908').click()
  await app.at(detail)
  await app.tap('取消申请')
  await app.page.locator(confirm).click()
  await app.at(service)
  await cards(app, '26121908').getByText('已取消', { exact: true }).waitFor()
})

test('application details: if the service refuses to cancel, the new status is shown', async () => {
  const app = await openApp(`/${detail}?WorkOrderID=26121908`, { as: 'farmer' })
  await app.tap('取消申请')
  await app.answer('tarvex.workorder.cancel.query', { reply: { ErrMsg: '服务单已受理' } })
  await app.answer('tarvex.workorder.detail.get', {
    reply: { Data: { WorkOrderInfo: { WorkOrderStatusID: 3, WorkOrderStatus: '退款中' } } }
  })
  await app.page.locator(confirm).click()
  await app.see('服务单已受理')
  await app.see('退款中')
})

test('applications of an item: all pages are loaded, whether the reply calls the list `WorkOrderList` or `List`', async () => {
  const entries = (from: number, count: number) =>
    Array.from({ length: count }, (_, index) => ({ WorkOrderID: from + index, FinishedShow: '已完成', GoodsList: [] }))
  const app = await openApp(`/${service}`, { as: 'farmer' })
  await app.answer('tarvex.workorder.list.get', { reply: { Data: { WorkOrderList: entries(1, 10) } }, times: 1 })
  await cards(app, 'SK5修枝剪').getByText('售后详情').click()
  expect(await app.at('page-sales/work-order-detail/work-order-detail')).toEqual({
    WorkOrderTypeID: '[26121907,26121906]'
  })
  const listed = app.screen.locator('.order-item')
  await expect.poll(() => listed.count()).toBe(10)
  expect(await app.sent('tarvex.workorder.list.get')).toMatchObject({
    WorkOrderID: [26121907, 26121906],
    PageID: 1,
    PageSize: '10'
  })
  await app.answer('tarvex.workorder.list.get', {
    reply: { Data: { WorkOrderList: null, List: entries(11, 1) } },
    times: 1
  })
  await listed.last().scrollIntoViewIfNeeded()
  await expect.poll(() => listed.count()).toBe(11)
})

test('changing an application: a lowered count can be raised to the original one again', async () => {
  const query = 'WorkOrderTypeID=1&CoreOrderID=26120816&OrderGoodsID=261208161&fromPage=aftersaleDetail'
  const WorkOrderInfo = {
    WorkOrderTypeID: 1,
    SurplusNumber: 0,
    ReasonID: 1,
    Reason: '不想要了',
    ApplyQuestion: '多买了'
  }
  const app = await openApp(`/${form}?${query}`, {
    as: 'farmer',
    answers: {
      'tarvex.workorder.info.get': { reply: { Data: { WorkOrderInfo, workOrderGoodsDetail: { ApplyCount: 2 } } } }
    }
  })
  await app.tap('取消')
  await app.screen.getByLabel('减少').click()
  await app.screen.getByLabel('增加').click()
  expect(await app.screen.getByLabel('数量').inputValue()).toBe('2')
})
