import { computed, ref } from 'vue'
import { getAdressInfo, type DeliveryAddress } from '../../api/orders/address'
import { thisPage } from '../../platform/page-life'
import { open } from '../../platform/pages'
import { state } from '../../store'
import { ask } from '../../utils/dialog-helpers'
import { newestOnly } from '../newest-only'

export interface AddressHabits {
  /** ignores the address that was chosen on other screens of the shop */
  ignoresShopAddress?: boolean
  /** accepts an address outside the county that was chosen on other screens */
  ignoresCounty?: boolean
}

/** The delivery address of an order, always as it is in the address book now. `picker` is the query of the address picker. */
export function useOrderAddress(
  picker: Record<string, string>,
  { ignoresShopAddress = false, ignoresCounty = false }: AddressHabits = {}
) {
  const page = thisPage()
  const addressInfo = ref<Partial<DeliveryAddress>>({})
  const addAdressFun = () => open('/page-mall/address-detail/address-detail', { type: 'add', fromType: 'confirm' })

  /** True once the address book has been loaded. */
  const isLoaded = ref(false)
  /** Selects the order's address if it still exists, or else the one last chosen in the shop, or the default address. */
  const loadAddresses = newestOnly(getAdressInfo, ({ Data }) => {
    isLoaded.value = true
    const book = Data.AddressList ?? []
    const inBook = (id?: number) => book.find(({ AddressID }) => AddressID === id)
    addressInfo.value =
      inBook(addressInfo.value.AddressID) ??
      (ignoresShopAddress ? undefined : inBook(state.adressRecordInfo.AddressID)) ??
      book.find(({ IsDefault, Address }) => IsDefault === 1 && Address) ??
      book[0] ??
      {}
  })

  let hasAsked = ignoresShopAddress
  /**
   * Loads the address. The first time, unless `ignoresShopAddress` is set, it offers to add one if there is none, or if the
   * selected one is not in the county chosen in the shop.
   */
  async function getDefaultAddress(): Promise<void> {
    await loadAddresses()
    // `loadAddresses` drops an outdated reply, so the address book may not be loaded yet.
    if (hasAsked || !isLoaded.value) return
    hasAsked = true
    // Without an `AddressID`, `adressRecordInfo` is only a region.
    const browsed = state.adressRecordInfo.AddressID ? {} : state.adressRecordInfo
    const { AddressID, CountyID } = addressInfo.value
    // Do not ask on another screen.
    if (!page.isOnTop || (AddressID && (ignoresCounty || !browsed.CountyID || browsed.CountyID === CountyID))) return
    const names = [browsed.ProvinceName, browsed.CityName, browsed.CountyName].filter(Boolean).join('')
    void ask(names ? `您在浏览中选择了${names}，是否新建该收货地址` : '您还没有收货地址，是否新建', '去新建').then(
      isWanted => isWanted && addAdressFun()
    )
  }

  return {
    addressInfo,
    /** True if the member has no address. */
    isMissing: computed(() => isLoaded.value && !addressInfo.value.AddressID),
    getDefaultAddress,
    addAdressFun,
    showAddressList: () =>
      open('/page-mall/address/address', { ...picker, AddressID: addressInfo.value.AddressID ?? '' })
  }
}
