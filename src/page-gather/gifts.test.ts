import { expect, test } from 'vitest'
import { openApp, type App } from '../../test/app'
import { giftQuantity } from '../utils/goods/quantity'

const claimPublic = 'tarvex.publicreward.order.create'
const popup = (app: App) => app.screen.locator('.popup')
async function choose(app: App, ...values: string[]): Promise<void> {
  for (const value of values) await popup(app).getByText(value, { exact: true }).click()
}

test.each([
  [false, '7', { min: 1, step: 1, stock: 10, allowed: 3 }, 3, '超出限领件数'],
  [false, '20', { min: 1, step: 3, stock: 9, allowed: 30 }, 7, '超出最大库存量'],
  [false, '8', { min: 1, step: 1, stock: 4, allowed: 5 }, 4, '超出最大库存量'],
  [true, '20', { min: 1, step: 1, stock: 10, allowed: 5 }, 5, '超出限领数量'],
  [false, '两件', { min: 2, step: 2, stock: 10, allowed: 9 }, 2, '请输入数字'],
  [false, '3', { min: 2, step: 2, stock: 10, allowed: 9 }, 3, undefined]
])(
  'giftQuantity: a typed quantity is limited to the claim limit and the stock (selection %s, "%s")',
  (isSelection, text, limits, count, message) => {
    expect(giftQuantity(isSelection).typed(text, limits)).toEqual({ count, ...(message && { message }) })
  }
)

const picture = {
  name: 'proof.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64'
  )
}
async function fillProof(app: App, pictures: number): Promise<void> {
  await app.screen.locator('.van-cell', { hasText: '选择平台' }).click()
  await app.page.locator('.van-picker__confirm').click()
  await app.screen.getByPlaceholder('请输入抖音昵称').fill('大山种菜')
  await app.screen.getByPlaceholder('请输入抖音账号').fill('dashan')
  const [chooser] = await Promise.all([app.page.waitForEvent('filechooser'), app.screen.getByLabel('添加图片').click()])
  await chooser.setFiles(Array.from({ length: pictures }, () => picture))
  await app.screen
    .getByAltText('已选图片')
    .nth(pictures - 1)
    .waitFor()
}
async function sendProof(app: App): Promise<void> {
  await app.tap('立即上传')
  await app.page.locator('.van-dialog__confirm').click()
}

test('campaign shirts: after a rejected proof another one can be sent, and two shirts claimed', async () => {
  const app = await openApp('/page-gather/shirt-index/shirt-index?CampaignTopicID=1', { as: 'farmer' })
  await app.screen.getByRole('button', { name: '立即参加' }).click()
  await app.at('page-gather/shirt-upload/shirt-upload')
  async function upload(pictures: number): Promise<void> {
    await app.tap('立即上传')
    await app.see('请选择平台')
    await fillProof(app, pictures)
    await sendProof(app)
    await app.at('page-gather/shirt-progress/shirt-progress')
    await app.see('资料审核中，请耐心等待')
    await app.page.waitForTimeout(4200)
    await app.page.reload()
  }
  await upload(1)
  await app.see(/驳回原因：只有一张截图/)
  await app.tap('重新上传')
  await upload(10)
  await app.see('资料审核已通过')

  await app.tap('请选择规格')
  await choose(app, '绿色')
  await popup(app).getByText('确定', { exact: true }).click()
  await app.screen.getByLabel('减少').click()
  expect(await app.screen.getByLabel('数量').inputValue()).toBe('1')
  await app.tap('提交领取')
  await app.see('未达到限领数量')
  await app.tap('请选择规格')
  await choose(app, 'XL')
  await popup(app).getByText('确定', { exact: true }).click()
  await app.answer(claimPublic, { fault: 'broken', times: 1 })
  await app.tap('提交领取')
  await app.see(/没有成功，请重试/)
  await app.answer(claimPublic, { fault: 'lost', times: 1 })
  await app.screen.getByText('提交领取').dblclick()
  await app.see('查看订单')
  expect((await app.received(claimPublic)).map(({ params }) => (params.SelectGoods as unknown[]).length)).toEqual([
    2, 2
  ])
  await app.tap('查看订单')
  await app.at('page-mall/order-detail/order-detail')
  await app.see('待发货')
})

test('campaign book: is claimed without a proof, and a refusal shows the reason', async () => {
  const app = await openApp('/page-gather/shirt-index/shirt-index?CampaignTopicID=2&pageType=book', { as: 'farmer' })
  await app.screen.getByRole('button', { name: '立即领取' }).click()
  await app.at('page-gather/shirt-progress/receive-book')
  await app.answer('tarvex.privatereward.order.create', {
    reply: { ErrMsg: '该地区暂不配送', ErrCode: 20001 },
    times: 1
  })
  await app.tap('提交领取')
  await app.see('该地区暂不配送')
  await app.page.locator('.van-dialog__confirm').click()
  await app.tap('提交领取')
  await app.screen.getByAltText('已领取').waitFor()
  await app.see('查看订单')
})

test('campaign proof: can be sent again if it has not arrived', async () => {
  const send = 'tarvex.campaigntopic.publicreward.upload'
  const app = await openApp('/page-gather/shirt-upload/shirt-upload?CampaignID=71', {
    as: 'farmer',
    answers: { [send]: { fault: 'broken', times: 1 } }
  })
  await fillProof(app, 2)
  await sendProof(app)
  await app.see('没有收到结果')
  await app.page.locator('.van-dialog__confirm').click()
  await app.gone('没有收到结果')
  await sendProof(app)
  await app.see('抖音账号：dashan')
})

test('campaign gift: a claim that has arrived shows its own address, not the one chosen later', async () => {
  const detail = 'tarvex.campaigntopic.privatereward.get'
  const claim = 'tarvex.privatereward.order.create'
  const app = await openApp('/page-gather/shirt-progress/receive-book?CampaignID=72', {
    as: 'farmer',
    answers: { [claim]: { fault: 'lost' } }
  })
  await app.see('王大山')
  await app.answer(detail, { fault: 'broken' })
  await app.tap('提交领取')
  await app.see('没有收到结果')
  await app.page.locator('.van-dialog__confirm').click()
  await app.tap('王大山')
  await app.tap('王小海')
  await app.screen.getByText('王小海').waitFor()
  await app.answer(detail, { times: 1 })
  await app.tap('提交领取')
  await app.see('可能与现在填写的不同')
  await app.screen.getByText('王大山').waitFor()
  expect(await app.received(claim)).toHaveLength(1)
})

test('campaign gift: the first address that a member adds is used without picking it', async () => {
  const app = await openApp('/page-gather/shirt-progress/receive-book?CampaignID=72', { as: 'newcomer' })
  await app.tap('请选择收货地址')
  await app.tap('新增收货地址')
  await app.screen.getByPlaceholder('请输入收货人姓名').fill('赵小禾')
  await app.screen.getByPlaceholder('请输入手机号码').fill('13800000002')
  await app.tap('请选择地区')
  await app.tap('确定')
  await app.screen.getByPlaceholder('具体到街道、楼牌号等详细地址').fill('村东头')
  await app.tap('保存')
  await app.at('page-mall/address/address')
  await app.see('赵小禾')
  await app.page.goBack()
  await app.at('page-gather/shirt-progress/receive-book')
  await app.see('赵小禾')
})

test('gift selection: exactly the claim limit must be selected from several gifts', async () => {
  const app = await openApp('/page-gather/receive-gifts/receive-gifts?fromPage=gatherList', { as: 'farmer' })
  await app.see(/您已成为植保采集员/)
  await app.tap(/选择赠品/)
  await app.at('page-gather/shirt-select/shirt-select')
  await app.answer('tarvex.collecttask.attrlist.goods.get', { reply: { ErrMsg: '服务繁忙' }, times: 1 })
  await app.screen.getByText('请选择规格').first().click()
  await app.see('服务繁忙')
  await popup(app).getByText('确定', { exact: true }).click()
  await popup(app).locator('.value').first().waitFor()
  await popup(app).getByText('确定', { exact: true }).click()
  await app.tap('确定')
  await app.see('赠品数量未达到限领数量')
  await app.page.locator('.van-dialog__confirm').click()
  await app.screen.getByLabel('增加').click()
  await app.tap('确定')
  await app.at('page-gather/receive-gifts/receive-gifts')
  await app.see('× 2')
  await app.tap('提交领取')
  await app.see('请选择收货地址')
  expect(await app.received('tarvex.collecttask.goods.list.get')).toHaveLength(1)
  await app.tap(/^请选择收货地址/)
  await app.screen.locator('.place').first().click()
  await app.tap('提交领取')
  await app.at('page-mall/order-detail/order-detail')
})

test('gift selection: a gift that the shop sells in fives can be claimed by single pieces', async () => {
  const app = await openApp('/page-gather/shirt-progress/receive-book?CampaignID=73', { as: 'farmer' })
  await app.tap(/选择赠品/)
  await app.screen.getByText('请选择规格').nth(1).click()
  await popup(app).getByText('确定', { exact: true }).click()
  await app.see('已选 1 / 3')
  await app.screen.getByLabel('增加').click()
  await app.see('已选 2 / 3')
  await app.screen.getByLabel('减少').click()
  await app.see('已选 1 / 3')
})

test('collector gifts: if the result of a claim stays unknown, the list of orders opens', async () => {
  const goods = {
    GoodsID: 1000,
    ProductID: 100,
    SkuCount: 1,
    StockCount: 5,
    ThumbImagePath: '',
    GoodsAliasName: '草帽',
    GoodsAttributeList: []
  }
  const app = await openApp('/page-gather/receive-gifts/receive-gifts?fromPage=gatherList', {
    as: 'farmer',
    answers: {
      'tarvex.collecttask.goods.list.get': { reply: { Data: { GoodsCount: 1, SkuCount: 1, GoodsList: [goods] } } },
      'tarvex.collector.order.create': { fault: 'broken' },
      'tarvex.collector.info.get': { fault: 'broken' }
    }
  })
  await app.tap('请选择收货地址')
  await app.screen.locator('.place').first().click()
  await app.tap('提交领取')
  await app.see('订单可能已经生成')
  await app.tap('查看订单')
  await app.at('page-mall/order-list/order-list')
  expect(await app.received('tarvex.collector.order.create')).toHaveLength(1)
})

test('campaign screens: a broken gift list is shown as empty, and the proof form waits for its requirements', async () => {
  const app = await openApp('/page-gather/shirt-select/shirt-select?fromPage=receiveGifts&GoodsList=%5B%7B', {
    as: 'farmer'
  })
  await app.see('暂无数据')
  await app.answer('tarvex.campaigntopic.publicreward.platform.get', { fault: 'broken', times: 2 })
  await app.open('/page-gather/shirt-upload/shirt-upload?CampaignID=71')
  await app.tap('重新加载')
  await app.see('立即上传')
})

test('gift claim: a guest is sent to sign-in, and going back leads to the screen before', async () => {
  const app = await openApp('/pages/my/my')
  await app.open('/page-gather/receive-gifts/receive-gifts?fromPage=gatherList')
  await app.page.locator('.page.top[data-route^="page-person/login"]').waitFor()
  await app.page.goBack()
  await app.at('pages/my/my')
})
