import { computed, ref } from 'vue'
import { getAdressInfo, type DeliveryAddress } from '../../api/orders/address'
import { thisPage } from '../../platform/page-life'
import { open } from '../../platform/pages'
import { state } from '../../store'
import { ask } from '../../utils/dialog-helpers'
import { newestOnly } from '../reading'

export interface AddressHabits {
  /** the address that the shop's other screens use plays no part */
  isOwn?: boolean
  /** who has looked around for another county is not asked about it */
  ignoresCounty?: boolean
}

/** Where an order goes: always an address as the member's book has it now. `picker` is how its picker is opened. */
export function useOrderAddress(
  picker: Record<string, string>,
  { isOwn = false, ignoresCounty = false }: AddressHabits = {}
) {
  const page = thisPage()
  const addressInfo = ref<Partial<DeliveryAddress>>({})
  const addAdressFun = () => open('/page-mall/address-detail/address-detail', { type: 'add', fromType: 'confirm' })

  /** The order's own as long as the book has it, else the one chosen last in the shop, else the default. */
  const isKnown = ref(false)
  const readBook = newestOnly(getAdressInfo, ({ Data }) => {
    isKnown.value = true
    const book = Data.AddressList ?? []
    const known = (id?: number) => book.find(({ AddressID }) => AddressID === id)
    addressInfo.value =
      known(addressInfo.value.AddressID) ??
      (isOwn ? undefined : known(state.adressRecordInfo.AddressID)) ??
      book.find(({ IsDefault, Address }) => IsDefault === 1 && Address) ??
      book[0] ??
      {}
  })

  let hasAsked = isOwn
  /** Once, it asks who has no address, or has looked around for another county, whether he wants a new one. */
  async function getDefaultAddress(): Promise<void> {
    await readBook()
    // A later reading may still be on its way.
    if (hasAsked || !isKnown.value) return
    hasAsked = true
    // An address that has left the book was no looking around.
    const browsed = state.adressRecordInfo.AddressID ? {} : state.adressRecordInfo
    const { AddressID, CountyID } = addressInfo.value
    // Who has gone on meanwhile is not asked there.
    if (!page.isOnTop || (AddressID && (ignoresCounty || !browsed.CountyID || browsed.CountyID === CountyID))) return
    const names = [browsed.ProvinceName, browsed.CityName, browsed.CountyName].filter(Boolean).join('')
    void ask(names ? `您在浏览中选择了${names}，是否新建该收货地址` : '您还没有收货地址，是否新建', '去新建').then(
      isWanted => isWanted && addAdressFun()
    )
  }

  return {
    addressInfo,
    /** He has none: the screen can only ask for one. */
    isMissing: computed(() => isKnown.value && !addressInfo.value.AddressID),
    getDefaultAddress,
    addAdressFun,
    showAddressList: () =>
      open('/page-mall/address/address', { ...picker, AddressID: addressInfo.value.AddressID ?? '' })
  }
}
