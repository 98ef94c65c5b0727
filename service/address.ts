import { getAdressInfo, type DeliveryAddress } from '../src/api/address'
import { answer } from './host/answer'
import { perWorld } from './host/world'

/** Every member's delivery addresses. */
export const addressBooks = perWorld((): Record<number, DeliveryAddress[] | undefined> => ({
  1001: [
    {
      AddressID: 1, RealName: '王大山', MobileNumber: '13800000001', IsDefault: 1, OnlyAddress: '孙家集街道三元朱村68号', Address: '山东省潍坊市寿光市孙家集街道三元朱村68号',
      ProvinceID: 370000, ProvinceName: '山东省', CityID: 370700, CityName: '潍坊市', CountyID: 370783, CountyName: '寿光市'
    },
    {
      AddressID: 2, RealName: '王小海', MobileNumber: '13800000009', IsDefault: 0, OnlyAddress: '普集街道农资超市', Address: '陕西省咸阳市武功县普集街道农资超市',
      ProvinceID: 610000, ProvinceName: '陕西省', CityID: 610400, CityName: '咸阳市', CountyID: 610431, CountyName: '武功县'
    }
  ]
}))

answer(getAdressInfo, (_params, { world, member }) => ({ AddressList: addressBooks(world)[member.MemberID] ?? [] }))
