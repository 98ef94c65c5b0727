import {
  addAddress,
  deleteAddress,
  getAddressDetail,
  getAdressInfo,
  modifyAddress,
  recogniseAddress,
  recogniseRegion,
  setDefaultAddress,
  type AddressForm,
  type DeliveryAddress,
  type RecognisedAddress
} from '../../src/api/orders/address'
import { isMobileNumber, maskMobileNumber, mobileDigits } from '../../src/utils/member/mobile-number'
import { counties, countyOf, isReached, placeOf } from '../content/regions'
import { answer, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'

function address(
  CountyID: number,
  OnlyAddress: string,
  person: Pick<DeliveryAddress, 'AddressID' | 'RealName' | 'MobileNumber' | 'IsDefault'>
): DeliveryAddress {
  const place = placeOf(CountyID)
  return {
    ...person,
    ...place,
    OnlyAddress,
    Address: place.ProvinceName + place.CityName + place.CountyName + OnlyAddress
  }
}

/** The delivery addresses of each member. */
const addressBooks = perWorld((): Record<number, DeliveryAddress[] | undefined> => ({
  1001: [
    address(370783, '孙家集街道三元朱村68号', {
      AddressID: 1,
      RealName: '王大山',
      MobileNumber: '13800000001',
      IsDefault: 1
    }),
    address(610431, '普集街道农资超市', { AddressID: 2, RealName: '王小海', MobileNumber: '13800000009', IsDefault: 0 })
  ]
}))

export const addressesOf = (world: World, MemberID: number): DeliveryAddress[] => (addressBooks(world)[MemberID] ??= [])

answer(getAdressInfo, (_params, { world, member }) => ({
  AddressList: addressesOf(world, member.MemberID).map(entry => ({
    ...entry,
    MobileNumber: maskMobileNumber(entry.MobileNumber),
    OriginalMobileNumber: entry.MobileNumber
  }))
}))

function findAddress(world: World, MemberID: number, AddressID: number | string): DeliveryAddress {
  const found = addressesOf(world, MemberID).find(entry => entry.AddressID === Number(AddressID))
  if (!found) throw refuse('收货地址不存在')
  return found
}

/** Returns the delivery address of an order. Refuses one that the member does not have or that is not delivered to. */
export function consigneeOf(
  world: World,
  MemberID: number,
  AddressID: number | string | undefined,
  no: (text: string) => Error = refuse
): DeliveryAddress {
  const consignee = addressesOf(world, MemberID).find(entry => entry.AddressID === Number(AddressID))
  if (!consignee) throw no('请选择收货地址')
  checkReached(consignee, no)
  return consignee
}
export function checkReached(consignee: DeliveryAddress, no: (text: string) => Error = refuse): void {
  if (!isReached(consignee)) throw no('收货地址超出配送范围，请更换地址')
}

/** Creates an address from a form. Refuses a form with missing or invalid values. */
export function addressFrom(
  { RealName, MobileNumber, CityID, CountyID, Address }: AddressForm,
  facts: Pick<DeliveryAddress, 'AddressID' | 'IsDefault'>
): DeliveryAddress {
  if (!RealName?.trim()) throw refuse('请输入姓名')
  if (!isMobileNumber(MobileNumber)) throw refuse('请输入正确的手机号')
  const county = countyOf({ CityID, CountyID })
  if (!county) throw refuse('请选择地区')
  if (!Address?.trim()) throw refuse('请填写详细地址')
  return address(county, Address, { RealName, MobileNumber, ...facts })
}

function makeDefault(world: World, MemberID: number, AddressID: number): void {
  for (const entry of addressesOf(world, MemberID)) entry.IsDefault = entry.AddressID === AddressID ? 1 : 0
}

answer(getAddressDetail, ({ AddressID }, { world, member }) => {
  const {
    RealName = '',
    MobileNumber = '',
    ProvinceID,
    CityID,
    CountyID,
    ProvinceName,
    CityName,
    CountyName,
    OnlyAddress,
    IsDefault = 0
  } = findAddress(world, member.MemberID, AddressID)
  return {
    RealName,
    MobileNumber,
    ProvinceID,
    CityID,
    CountyID,
    Address: OnlyAddress,
    IsDefault,
    area: [ProvinceName, CityName, CountyName].join(' ')
  }
})
answer(addAddress, (form, { world, member: { MemberID } }) => {
  const book = addressesOf(world, MemberID)
  const AddressID = Math.max(100, ...book.map(entry => entry.AddressID)) + 1
  book.unshift(addressFrom(form, { AddressID, IsDefault: 0 }))
  if (Number(form.IsDefault) || book.length === 1) makeDefault(world, MemberID, AddressID)
  return { AddressID }
})
answer(modifyAddress, (form, { world, member: { MemberID } }) => {
  const entry = findAddress(world, MemberID, form.AddressID)
  Object.assign(entry, addressFrom(form, { AddressID: entry.AddressID, IsDefault: 0 }))
  if (Number(form.IsDefault)) makeDefault(world, MemberID, entry.AddressID)
})
answer(setDefaultAddress, ({ AddressID }, { world, member: { MemberID } }) =>
  makeDefault(world, MemberID, findAddress(world, MemberID, AddressID).AddressID)
)
answer(deleteAddress, ({ AddressID }, { world, member: { MemberID } }) => {
  const book = addressesOf(world, MemberID)
  book.splice(book.indexOf(findAddress(world, MemberID, AddressID)), 1)
})

/** Returns a region's name without its ending, as people often write it: 寿光 for 寿光市. */
const shortName = (name: string) =>
  name.length > 2 ? name.replace(/(特别行政区|壮族自治区|回族自治区|维吾尔自治区|自治区|地区|省|市|县|区)$/, '') : name

/** Finds name, phone number and region in a pasted text. The rest is the street. */
function recognise(text: string): RecognisedAddress {
  let rest = text
  const take = (pattern: RegExp) => {
    const [found = ''] = pattern.exec(rest) ?? []
    rest = rest.replace(found, ' ')
    return found
  }
  // may contain spaces or hyphens, and begin with +86
  const MobileNumber = mobileDigits(take(/(\+?86[ -]?)?1\d{2}[ -]?\d{4}[ -]?\d{4,}/))
  const takeName = (name: string) => take(new RegExp(`${shortName(name)}(${name.slice(shortName(name).length)})?`))
  const score = ({ province, city, county }: (typeof counties)[number]) =>
    Number(text.includes(shortName(county.name))) * 4 +
    // prefer the full name: 喀什地区莎车县 is not in 喀什市
    Number(text.includes(county.name)) +
    Number(text.includes(shortName(city.name))) * 2 +
    Number(text.includes(shortName(province.name)))
  const best = counties.reduce((most, next) => (score(next) > score(most) ? next : most))
  const isFound = score(best) >= 4
  if (isFound) for (const { name } of [best.province, best.city, best.county]) takeName(name)
  const words = rest
    .replace(/收货人|姓名|联系电话|电话|手机号?码?|详细地址|收货地址|所在地区|地址|[:：，,;；]/g, ' ')
    .split(/\s+/)
    .filter(Boolean)
  const nameAt = words.findIndex(word => /^[\u4e00-\u9fa5·]{2,4}$/.test(word) && !/[路街村镇乡号]$/.test(word))
  const [Name = ''] = nameAt < 0 ? [] : words.splice(nameAt, 1)
  return { ...(isFound ? placeOf(best.county.code) : {}), Address: words.join(''), Name, MobileNumber }
}
answer(recogniseAddress, ({ Address }) => recognise(Address))
answer(recogniseRegion, ({ Address }) => {
  const { Name: _name, MobileNumber: _phone, ...region } = recognise(Address)
  return region
})
