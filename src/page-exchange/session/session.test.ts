import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
import { pickPictures } from '../../../test/pictures'

const route = '/page-exchange/session/session'
const write = async (app: App, text: string) => {
  await app.screen.getByLabel('消息').fill(text)
  await app.tap('发送')
}
const rows = (app: App) => app.screen.locator('.bubble')

test('customer service: send an order, track its parcel from the answer, and evaluate the conversation', async () => {
  const app = await openApp('/page-mall/order-detail/order-detail?CoreOrderID=26120879', {
    as: 'farmer',
    messaging: true
  })
  await app.tap('联系客服')
  await app.at('page-exchange/session/session')
  await app.see('订单编号：26120879（待收货）')
  await app.tap('发送订单')
  expect(await app.sent('tarvex.consult.send.card')).toMatchObject({
    CustomerID: 1001,
    ConsultCustomerID: 1001,
    CardType: 'CoreOrder',
    CoreOrderID: 26120879,
    GoodsID: '',
    WorkOrderID: ''
  })
  await app.gone('发送订单')
  await expect.poll(() => rows(app).last().textContent()).toContain('订单号：26120879')
  await app.see('未读')
  // The staff read it, and answer.
  await app.gone('未读')
  await app.see('包裹在路上了，点开可以看到哪里了。')
  await rows(app).last().getByText('去查看').click()
  expect(await app.at('page-mall/logistics-log/logistics-log')).toEqual({ CoreOrderID: '26120879' })
  await app.page.goBack()
  await app.at('page-exchange/session/session')

  await app.screen.getByLabel('更多').click()
  await pickPictures(app, [9], '相册')
  await expect.poll(() => app.screen.locator('.bubble.picture').count()).toBe(1)
  await write(app, '没事了，再见')
  await app.see('请对本次咨询进行评价')
  await app.tap('提交')
  await app.see('请对客服进行打分')
  for (const item of await app.page.locator('.van-rate').all()) await item.locator('.van-rate__item').nth(4).click()
  await app.tap('提交')
  await app.see('评价成功')
  await expect.poll(() => app.screen.getByText('查看评价').count()).toBe(2)
})

test('customer service: a late reply does not change the shown list, and a double tap sends one card', async () => {
  const app = await openApp(route, { as: 'farmer' })
  await app.answer('tarvex.order.list.get', { delay: 'held', times: 1 })
  await app.screen.getByLabel('更多').click()
  await app.tap('订单')
  await app.tap('我的发票')
  await app.see('申请日期：')
  await app.release('tarvex.order.list.get')
  expect(await app.screen.getByText('订单编号').count()).toBe(0)
  await app.page.getByPlaceholder('请输入订单编号/发票抬头').fill('王大山')
  await app.page.keyboard.press('Enter')
  await app.gone('纳税人识别号')
  await app.screen.getByRole('button', { name: '发送' }).last().dblclick()
  await expect.poll(() => rows(app).last().textContent()).toContain('抬头：王大山')
  expect((await app.received('tarvex.consult.send.card')).map(({ params }) => params)).toMatchObject([
    { CardType: 'Invoice', InvoiceID: expect.any(Number), CoreOrderID: '' }
  ])

  // The picker opens at the same tab again.
  await app.screen.getByLabel('更多').click()
  await app.tap('订单')
  await app.see('申请日期：')
})

test('customer service: records from other accounts or about other chats are ignored', async () => {
  const app = await openApp(route, { as: 'farmer', messaging: true })
  await app.see('好的，发票已经开好，请在发票中心查看。')
  await app.sent('messaging.presence', 2)
  const record = (body: string) => ({
    ConsultMessageID: 900,
    ConsultID: 5,
    MessageTypeID: 1,
    MessageActionID: 8,
    EvaluateStatusID: 1,
    MessageBody: { type: 'system', format: 'text', body },
    MessageContent: body
  })
  const own = { ConsultCustomerID: 1001, SystemID: (await app.sent('tarvex.consult.detail.get')).CustomerSystemID }
  await app.control({
    message: {
      from: 'teacher',
      to: 'farmer',
      record: { ...record('咨询已结束'), CategoryID: 101, ConsultMemberID: 1001 }
    }
  })
  await app.control({ message: { from: 'neighbour', to: 'farmer', record: { ...record('假的'), ...own } } })
  const before = (await app.received('messaging.message')).length
  await write(app, '有什么活动吗')
  await app.see('这个活动正在进行，量大更便宜：')
  for (const text of ['咨询已结束', '假的', '请对本次咨询进行评价'])
    expect(await app.page.getByText(text).count()).toBe(0)
  // Only the question and the notices that the staff's answers were read, but nothing about the ignored records.
  const sent = (await app.received('messaging.message'))
    .slice(before)
    .map(({ params }) => params.record as { actionType?: string; ConsultMessageID: number })
  expect(sent.every(({ ConsultMessageID }) => ConsultMessageID < 900)).toBe(true)
  expect(sent.some(({ actionType }) => actionType === 'read')).toBe(true)
})

test('customer service: a muted member cannot type, and a tap on the text box shows the reason', async () => {
  const app = await openApp(route, { as: 'farmer', messaging: true })
  await app.sent('messaging.presence', 2)
  await write(app, '你们是骗子')
  await expect.poll(() => app.screen.getByLabel('消息').getAttribute('placeholder')).toBe('您已被禁言')
  await app.screen.locator('.middle').click()
  await app.see('您已被禁止咨询')
  await app.screen.getByRole('button', { name: '语音' }).click()
  expect(await app.screen.getByLabel('消息').count()).toBe(1)
})

test('customer service: each card shows its data and opens its screen, also inside a quote', async () => {
  const sender = { CustomerID: 0, Nickname: '客服小禾', ImagePath: 'avatar/3.jpg' }
  const message = (ConsultMessageID: number, format: string, body: object | string, more: object = {}) => ({
    ConsultMessageID,
    MessageTypeID: 2,
    MessageBody: { type: 'user', format, body },
    MessageContent: format === 'card' ? '' : body,
    MessageSender: sender,
    CustomerID: 0,
    AddTime: '2026-12-20 08:30:11',
    IsRead: 1,
    ...more
  })
  const goods = (name: string) => ({
    GoodsImagePath: 'goods/film-1.jpg',
    GoodsAliasName: name,
    GoodsAttribute: ['10米'],
    FinalPrice: '8.00',
    GoodsCount: 2
  })
  const order = {
    CardType: 'CoreOrder',
    CoreOrderID: 501,
    CoreOrderStatus: '待发货',
    GoodsTotalCount: 10,
    AddTime: '2026-12-20 08:30:11',
    OrderGoodsList: ['膜', '带', '种', '肥', '铲'].map(goods)
  }
  const invoice = {
    CardType: 'InvoiceExtension',
    InvoiceID: 31,
    InvoiceStyleID: 2,
    InvoiceTitle: '王大山',
    InvoiceAmount: '35.80',
    IssueDate: '2026-12-01',
    InvoiceStatus: '待开票'
  }
  const topic = {
    PromotionTypeID: 14,
    PromotionID: 1402,
    TopicTitle: '春耕备货节',
    MasterImagePath: 'banner/season-750x360.jpg'
  }
  const cards: [card: object, shown: string, hidden: string, route?: string, query?: object][] = [
    [
      {
        CardType: 'Goods',
        GoodsID: 52801,
        GoodsAliasName: '劳保手套',
        ThumbImagePath: 'goods/tool-1.jpg',
        GoodsAttributeList: ['12双'],
        Price: '15.00',
        ScorePrice: 150
      },
      '150积分',
      '15.00',
      'page-module/product-detail/product-detail',
      { GoodsID: '52801', InnerBuyID: '0' }
    ],
    [order, '共 10 件', '8.00', 'page-mall/order-detail/order-detail', { CoreOrderID: '501' }],
    [
      { ...order, OrderGoodsList: [goods('大棚膜')] },
      '× 2',
      '共 10 件',
      'page-mall/order-detail/order-detail',
      { CoreOrderID: '501' }
    ],
    [invoice, '待开票', '去下载', 'page-invoice/invoice-detail/invoice-detail', { invoiceID: '31' }],
    [
      {
        CardType: 'WorkOrder',
        WorkOrderID: 61,
        WorkOrderTypeID: 3,
        WorkOrderGoodsList: [],
        Summary: '已寄出',
        AddTime: '2026-12-20 08:30'
      },
      '换货',
      '售后服务进度',
      'page-sales/aftersale-detail/aftersale-detail',
      { WorkOrderID: '61' }
    ],
    [
      { CardType: 'PromotionTopic', ...topic, StartTime: '2026-12-01', EndTime: '2026-12-31' },
      '2026-12-01 至 2026-12-31',
      '去查看',
      'page-module/mass-topic/mass-topic',
      { pageParams: JSON.stringify(topic) }
    ],
    [{ CardType: 'Coupon' }, '优惠券', '元可使用'],
    [
      { CardType: 'Coupon', FaceValue: '5.00', ConsumeAmount: '30.00', CouponScope: '全场通用' },
      '满30.00元可使用',
      '折'
    ]
  ]
  const logistics = {
    CardType: 'Logistics',
    CoreOrderID: 502,
    WaybillNumber: 'YT1',
    BrandName: '禾达快运',
    ServicePhone: '400-800-1234'
  }
  const List = [
    ...cards.map(([card], index) => message(101 + index, 'card', card)),
    message(120, 'text', '到了吗？', { CustomerID: 1001, QuoteMessageDetail: message(100, 'card', logistics) }),
    message(121, 'card', { ...invoice, InvoiceFilePath: 'static/invoice_sheet.png' })
  ]
  const app = await openApp(route, {
    as: 'farmer',
    answers: { 'tarvex.consult.messagelist.get': { reply: { Data: { List } } } },
    storage: { currentActivityList: [{ PromotionTypeID: 14, PromotionList: [topic] }] }
  })
  await app.see('到了吗？')
  expect(await app.sent('tarvex.consult.messagelist.get')).toMatchObject({ BeforeMessageID: '', AfterMessageID: '' })
  for (const [index, [, shown, hidden, target, query]] of cards.entries()) {
    const card = app.screen.locator(`#chat_item${101 + index} .bubble`)
    await expect.poll(() => card.textContent()).toContain(shown)
    expect(await card.textContent()).not.toContain(hidden)
    await card.click({ position: { x: 30, y: 20 } })
    if (!target) continue
    expect(await app.at(target)).toEqual(query)
    await app.page.goBack()
    await app.at('page-exchange/session/session')
  }
  await app.tap('去下载 >')
  await app.see('请打开浏览器粘贴进行下载。')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toMatch(/^http.*static\/invoice_sheet\.png$/)
  await app.screen.locator('.quote').getByText('去查看').click()
  expect(await app.at('page-mall/logistics-log/logistics-log')).toEqual({ CoreOrderID: '502' })
  await app.page.goBack()
  await app.tap('去使用 >')
  await app.at('page-mall/coupon/coupon')
})

test('customer service: a read notice marks earlier messages as read; late messages are sorted by key', async () => {
  const own = (ConsultMessageID: number) => ({
    ConsultMessageID,
    CustomerID: 1001,
    IsRead: 0,
    MessageTypeID: 2,
    MessageBody: { type: 'user', format: 'text', body: `第${ConsultMessageID}句` },
    MessageContent: `第${ConsultMessageID}句`,
    MessageSender: { CustomerID: 1001 }
  })
  const app = await openApp(route, {
    as: 'farmer',
    messaging: true,
    answers: {
      'tarvex.consult.messagelist.get': { reply: { Data: { List: [own(101), own(102)] } } },
      'tarvex.consult.detail.get': { reply: { Data: { ConsultID: 5, CustomerImUser: 'm1001', AdminImUser: 'm2001' } } }
    }
  })
  await app.see('第102句')
  await app.sent('messaging.presence', 2)
  const SystemID = (await app.sent('tarvex.consult.detail.get')).CustomerSystemID
  const say = (record: object) =>
    app.control({
      message: { from: 'teacher', to: 'farmer', record: { ConsultCustomerID: 1001, SystemID, ...record } }
    })
  await say({ ...own(101), actionType: 'read' })
  expect(await app.sent('tarvex.consult.message.read')).toMatchObject({ ConsultMessageID: 101, CustomerID: 1001 })
  await app.see('已读')
  for (const ConsultMessageID of [105, 104])
    await say({ ...own(ConsultMessageID), CustomerID: 0, MessageSender: { CustomerID: 0 } })
  await app.see('第104句')
  expect(await rows(app).allTextContents()).toEqual(['第101句', '第102句', '第104句', '第105句'])
  expect(await app.screen.locator('.read').allTextContents()).toEqual(['已读', '未读'])

  // The service learns from this phone what the staff have read, also after a lost connection.
  await app.control({ messaging: 'cut' })
  await say({ ...own(102), actionType: 'read' })
  expect(await app.sent('tarvex.consult.message.read', 2)).toMatchObject({ ConsultMessageID: 102 })
})

test('customer service: a relayed message names its conversation, even if the reply lacks it', async () => {
  const app = await openApp(route, { as: 'farmer', messaging: true })
  await app.see('好的，发票已经开好，请在发票中心查看。')
  const MessageBody = { type: 'user', format: 'text', body: '在吗' }
  await app.answer('tarvex.consult.send.text', {
    reply: { Data: { ConsultMessageID: 900, MessageBody, MessageSender: { CustomerID: 1001 } } }
  })
  await write(app, '在吗')
  expect((await app.sent('messaging.message')).record).toMatchObject({ CustomerID: 1001, ConsultCustomerID: 1001 })
})

test('customer service: the read notice is sent even if the account of the staff loads late', async () => {
  const word = {
    ConsultMessageID: 101,
    CustomerID: 0,
    IsRead: 0,
    MessageBody: { type: 'user', format: 'text', body: '您好' },
    MessageSender: { CustomerID: 0 }
  }
  const app = await openApp(route, {
    as: 'farmer',
    messaging: true,
    answers: {
      'tarvex.consult.messagelist.get': { reply: { Data: { List: [word] } } },
      'tarvex.consult.detail.get': { fault: 'broken', times: 3 }
    }
  })
  expect((await app.sent('messaging.message')).record).toMatchObject({ actionType: 'read', ConsultMessageID: 101 })
})

test('customer service: a reply without a list keeps the messages', async () => {
  const app = await openApp(route, { as: 'farmer' })
  await rows(app).first().waitFor()
  const count = await rows(app).count()
  await app.answer('tarvex.consult.messagelist.get', { reply: { Data: {} } })
  await app.open('/page-person/follow/follow')
  await app.page.goBack()
  await app.sent('tarvex.consult.messagelist.get', 2)
  await app.page.waitForTimeout(500)
  expect(await rows(app).count()).toBe(count)
})

test('customer service: a guest is sent to sign-in', async () => {
  const app = await openApp(`${route}?GoodsID=52801`)
  await app.page.locator('.page.top[data-route^="page-person/login"]').waitFor()
  expect(await app.received('tarvex.consult.messagelist.get')).toEqual([])
})

test('customer service: older messages stay listed after a lost connection', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer', messaging: true })
  for (let count = 0; count < 25; count++)
    await app.call('/src/api/chat/session.ts', 'sendSessionText', { Content: `第${count}句`, QuoteMessageID: '' })
  await app.open('/page-exchange/session/session')
  await app.see('第24句')
  await app.screen.locator('.chat-list').evaluate(area => area.scrollTo(0, -area.scrollHeight))
  await app.see('第0句')
  const messages = app.screen.locator('.chat-list li[id]')
  const count = await messages.count()
  const asked = (await app.received('tarvex.consult.messagelist.get')).length
  await app.control({ messaging: 'cut' })
  await app.sent('tarvex.consult.messagelist.get', asked + 2)
  await app.page.waitForTimeout(500)
  expect(await messages.count()).toBeGreaterThanOrEqual(count)
})
