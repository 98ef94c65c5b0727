import { expect, test } from 'vitest'
import { addressesOf, addressFrom, consigneeOf } from './address'
import { World } from '../host/world'

const form = {
  RealName: '王大山',
  MobileNumber: '13800000001',
  ProvinceID: 370000,
  CityID: 370700,
  CountyID: 370783,
  Address: '洛城街道9号'
}

test.each([
  [{ RealName: '   ' }, '请输入姓名'],
  [{ MobileNumber: 'abc' }, '请输入正确的手机号'],
  [{ MobileNumber: '12800000001' }, '请输入正确的手机号'],
  [{ CountyID: 0 }, '请选择地区'],
  [{ Address: ' ' }, '请填写详细地址']
])('delivery address: a form with %j is refused', (fault, reason) => {
  expect(() => addressFrom({ ...form, ...fault }, { AddressID: 1, IsDefault: 0 })).toThrow(reason)
})

test('orders: an address that is not delivered to, or that does not exist, is refused', () => {
  const world = new World('test', '')
  addressesOf(world, 1001).push(
    addressFrom({ ...form, ProvinceID: 540000, CityID: 540100, CountyID: 540102 }, { AddressID: 9, IsDefault: 0 })
  )
  expect(consigneeOf(world, 1001, '1').CountyName).toBe('寿光市')
  expect(() => consigneeOf(world, 1001, 9)).toThrow('收货地址超出配送范围')
  expect(() => consigneeOf(world, 1001, 8)).toThrow('请选择收货地址')
})
