import { ref } from 'vue'
import { getAdressInfo, type DeliveryAddress } from '../../api/address'
import { open, thisPage } from '../../platform/pages'
import { state } from '../../store'
import { ask } from '../../utils/dialog-helpers'

/**
 * Where an order goes: always an address as the member's book has it now. `picker` is how its picker is opened. With
 * `isOwn` the address that the shop's other screens use plays no part.
 */
export function useOrderAddress(picker: Record<string, string>, isOwn = false) {
  const page = thisPage()
  const addressList = ref<DeliveryAddress[]>([])
  const addressInfo = ref<Partial<DeliveryAddress>>({})

  const chosenID = ref<number>()

  const addAdressFun = () => open('/page-mall/address-detail/address-detail', { type: 'add', fromType: 'confirm' })

  /** The one chosen last, else the default. With `asks` it says so when he has looked around for another county. */
  async function getDefaultAddress(asks = false): Promise<void> {
    const { Data } = await getAdressInfo()
    const book = addressList.value = Data.AddressList ?? []
    const { adressRecordInfo: last } = state
    addressInfo.value = book.find(({ AddressID }) => AddressID === (isOwn ? chosenID.value : last.AddressID)) ?? book.find(({ IsDefault }) => Number(IsDefault) === 1) ?? book[0] ?? {}
    // Who has gone on meanwhile is not asked there.
    if (!asks || isOwn || !page.isOnTop || (addressInfo.value.AddressID && (!last.CountyID || last.CountyID === addressInfo.value.CountyID))) return
    const browsed = [last.ProvinceName, last.CityName, last.CountyName].filter(Boolean).join('')
    void ask(browsed ? `您在浏览中选择了${browsed}，是否新建该收货地址` : '您还没有收货地址，是否新建', '去新建').then(isWanted => isWanted && addAdressFun())
  }

  return {
    addressList, addressInfo, chosenID, getDefaultAddress, addAdressFun,
    showAddressList: () => open('/page-mall/address/address', { ...picker, AddressID: addressInfo.value.AddressID ?? '' })
  }
}
