import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { routeText } from '../../platform/route-text'
import { checkAddressContainsArea } from '../address-detail/repeated-region'

test.each([
  ['人民路5号', ['山东省', '潍坊市', '寿光市'], false],
  ['寿光人民路5号', ['山东省', '潍坊市', '寿光市'], true],
  ['人民路5号', ['北京市', '县', '省'], false],
  ['大兴安岭林场', ['黑龙江省', '大兴安岭地区', '漠河市'], true]
])('checkAddressContainsArea: %s in %j returns %s', (street, names, isRepeated) => {
  expect(checkAddressContainsArea(street, names)).toBe(isRepeated)
})

test('address book: a pasted address is recognised, saved, made the default and deleted', async () => {
  const app = await openApp('/page-mall/address/address', { as: 'farmer' })
  await app.see('王小海')
  await app.tap('新增收货地址')
  await app.screen.getByPlaceholder('请将地址信息粘贴到此处').fill('李建国 137 0000 1234 新疆喀什地区莎车县团结路9号')
  await app.tap(/自动\s*识别/)
  await app.see('新疆维吾尔自治区 喀什地区 莎车县')
  const phone = app.screen.getByPlaceholder('请输入手机号码')
  await phone.fill('137 0000 12234')
  await app.tap('保存')
  await app.see('请输入正确的手机号')
  await phone.fill('137 0000 1234')
  await app.tap('保存')
  await app.see('李建国')
  expect(await app.sent('tarvex.address.add')).toMatchObject({
    RealName: '李建国',
    MobileNumber: '13700001234',
    CountyID: 653125,
    Address: '团结路9号',
    IsDefault: 0
  })

  const card = app.screen.getByRole('listitem').filter({ hasText: '李建国' })
  await card.getByText('默认地址').click()
  await card.getByText('默认', { exact: true }).waitFor()
  await card.getByText('删除').click()
  await app.page.getByText('确定', { exact: true }).click()
  await app.gone('李建国')
})

test('address form: after a failed recognition the old region is not saved', async () => {
  const app = await openApp('/page-mall/address-detail/address-detail?type=edit&id=1', {
    as: 'farmer',
    answers: { 'tarvex.member.address.ai': { reply: { Status: 'Failed', ErrMsg: '识别失败' } } }
  })
  await app.see('山东省 潍坊市 寿光市')
  await app.screen.getByPlaceholder('请将地址信息粘贴到此处').fill('不知道')
  await app.tap(/自动\s*识别/)
  await app.see('识别失败')
  await app.tap('保存')
  await app.see('请选择地区')
  expect(await app.received('tarvex.address.modify')).toEqual([])
})

test('address form of an order: takes over another address from the address book', async () => {
  const app = await openApp('/page-mall/address-detail/address-detail?type=modify&CoreOrderID=26120900', {
    as: 'farmer'
  })
  await app.tap('切换地址')
  await app.tap('王小海')
  await app.see('陕西省 咸阳市 武功县')
  await app.tap('确认修改')
  expect(await app.sent('tarvex.order.consignee.modify')).toMatchObject({
    CoreOrderID: 26120900,
    RealName: '王小海',
    MobileNumber: '13800000009',
    CountyID: 610431,
    Address: '普集街道农资超市'
  })
})

const trials = routeText('page-module/experience/experience-list', {
  pageParams: { PromotionID: 1501, TopicTitle: '新品体验' }
})
test.each([
  ['goods order', '/page-mall/creat-order/creat-order?goods=1000,1010&detailType=shopcart'],
  ['points order', '/page-person/redeem/creat-order-redeem?GoodsID=55901&GoodsCount=1'],
  ['trial order', trials],
  ['gift order', '/page-gather/shirt-progress/receive-book?CampaignID=72']
])('%s: the delivery address follows changes and deletions in the address book', async (_name, path) => {
  const app = await openApp(path, { as: 'farmer' })
  if (path === trials) await app.screen.locator('.trial-card', { hasText: '苦参碱' }).getByLabel('体验').click()
  const card = (name: string) => app.screen.getByRole('listitem').filter({ hasText: name })
  await app.tap('王大山')
  await app.tap('王小海')
  await app.gone('收货地址')
  await app.tap('王小海')
  await card('王小海').getByText('编辑').click()
  await app.screen.getByPlaceholder('请输入收货人姓名').fill('王小江')
  await app.tap('保存')
  await app.see('王小江')
  await app.page.goBack()
  await app.gone('新增收货地址')
  await app.tap('王小江')
  await card('王小江').getByText('删除').click()
  await app.page.getByText('确定', { exact: true }).click()
  await app.gone('王小江')
  await app.page.goBack()
  await app.gone('新增收货地址')
  await app.see('王大山')
})

test('points order: a first address is shown after saving, even if the address book cannot be loaded', async () => {
  const app = await openApp('/page-person/redeem/creat-order-redeem?GoodsID=55901&GoodsCount=1', { as: 'newcomer' })
  await app.tap('去新建')
  await app.screen.getByPlaceholder('请将地址信息粘贴到此处').fill('赵小禾 13800000003 广东省东莞市南城街道9号')
  await app.tap(/自动\s*识别/)
  await app.see('广东省 东莞市')
  await app.answer('tarvex.address.list.get', { fault: 'broken' })
  await app.tap('保存')
  await app.at('page-person/redeem/creat-order-redeem')
  await app.see('广东省东莞市南城街道9号')
})
