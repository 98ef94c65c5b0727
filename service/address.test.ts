import { expect, test } from 'vitest'
import { addressFrom } from './address'

const form = { RealName: '王大山', MobileNumber: '13800000001', ProvinceID: 370000, CityID: 370700, CountyID: 370783, Address: '洛城街道9号' }

test.each([
  [{ RealName: '   ' }, '请输入姓名'], [{ MobileNumber: 'abc' }, '请输入正确的手机号'], [{ MobileNumber: '12800000001' }, '请输入正确的手机号'],
  [{ CountyID: 0 }, '请选择地区'], [{ Address: ' ' }, '请填写详细地址']
])('no parcel goes to %j', (fault, told) => {
  expect(() => addressFrom({ ...form, ...fault }, { AddressID: 1, IsDefault: 0 })).toThrow(told)
})
