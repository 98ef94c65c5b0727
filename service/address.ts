import { getAdressInfo, type DeliveryAddress } from '../src/api/address'
import { placeOf } from './content/regions'
import { answer } from './host/answer'
import { perWorld } from './host/world'

function address(CountyID: number, OnlyAddress: string, person: Pick<DeliveryAddress, 'AddressID' | 'RealName' | 'MobileNumber' | 'IsDefault'>): DeliveryAddress {
  const place = placeOf(CountyID)
  return { ...person, ...place, OnlyAddress, Address: place.ProvinceName + place.CityName + place.CountyName + OnlyAddress }
}

/** Every member's delivery addresses. */
const addressBooks = perWorld((): Record<number, DeliveryAddress[] | undefined> => ({
  1001: [
    address(370783, '孙家集街道三元朱村68号', { AddressID: 1, RealName: '王大山', MobileNumber: '13800000001', IsDefault: 1 }),
    address(610431, '普集街道农资超市', { AddressID: 2, RealName: '王小海', MobileNumber: '13800000009', IsDefault: 0 })
  ]
}))

answer(getAdressInfo, (_params, { world, member }) => ({ AddressList: addressBooks(world)[member.MemberID] ?? [] }))
