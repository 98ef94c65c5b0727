import { reactive, toRefs, watch } from 'vue'
import { getAdressInfo, recogniseRegion, type DeliveryAddress } from '../../api/orders/address'
import { setState, state } from '../../store'
import { toLoginFun } from '../../utils/member/session'

/** An address from the address book, or just a region. */
type Region = Partial<DeliveryAddress>

interface RegionHabits {
  /** prefers the default address to the one that was chosen last */
  prefersDefault?: boolean
  /** uses the address that the member has chosen last */
  keepsLast?: boolean
  /** the popup stays open after a tap on an address */
  staysOpen?: boolean
}

/**
 * The region to which the shop delivers: the phone's position or one of the member's addresses. All screens of the shop share
 * it. `onChange` reloads prices and stock. Pass the result to the popup: `<SelectRegion :choice="…" />`.
 */
export function useDeliveryRegion(
  onChange: () => unknown,
  { prefersDefault = false, keepsLast = true, staysOpen = false }: RegionHabits = {}
) {
  const region = reactive({
    currentAddressInfo: {} as Region,
    AddressList: [] as Region[],
    curChooseAdressIndex: -1,
    adressMask: false,
    /** 1: the addresses; 2: province, city and county */
    showType: 1 as 1 | 2
  })

  function use(chosen: Region): void {
    region.currentAddressInfo = chosen
    setState('adressRecordInfo', chosen)
    region.curChooseAdressIndex = region.AddressList.findIndex(entry =>
      chosen.isPosition ? entry.isPosition : entry.AddressID && entry.AddressID === chosen.AddressID
    )
  }

  /** The user has chosen the region on this screen: then it takes precedence over the default address. */
  let isChosen = false

  /** Selects the region. Call it at each loading of the screen, because the stored address may have been edited or deleted. */
  async function getDefaultShowAdress(): Promise<void> {
    const book = state.MemberID ? ((await getAdressInfo()).Data.AddressList ?? []) : []
    const position: Region[] = state.PositionData ? [{ ...state.PositionData, isPosition: 1 }] : []
    region.AddressList = [...position, ...book]
    isListLoaded = true
    function asItIsNow(last: Region): Region | undefined {
      if (last.isPosition) return position[0]
      if (last.AddressID) return book.find(({ AddressID }) => AddressID === last.AddressID)
      return last.Address ? last : undefined
    }
    const standard = book.find(({ IsDefault, Address }) => IsDefault === 1 && Address)
    const first = prefersDefault ? (isChosen && asItIsNow(region.currentAddressInfo)) || standard : undefined
    const last = keepsLast || !state.MemberID ? asItIsNow(state.adressRecordInfo) : undefined
    use(first ?? last ?? position[0] ?? standard ?? {})
  }

  // The phone may find its position only after the screen has loaded.
  let isListLoaded = false
  watch(
    () => state.PositionData,
    position => {
      if (!isListLoaded || !position || region.AddressList.some(({ isPosition }) => isPosition)) return
      region.AddressList.unshift({ ...position, isPosition: 1 })
      if (region.curChooseAdressIndex >= 0) region.curChooseAdressIndex++
      if (region.currentAddressInfo.Address) return
      use(region.AddressList[0]!)
      void onChange()
    }
  )

  async function changeAdressFun(index: number): Promise<void> {
    isChosen = true
    use(region.AddressList[index]!)
    await onChange()
    if (!staysOpen) region.adressMask = false
  }

  /** Takes the chosen region, such as "山东省 潍坊市 寿光市". `null` opens the list of all regions. */
  async function confirmAdressFun(chosen: string | null): Promise<void> {
    if (chosen === null) {
      region.showType = 2
      return
    }
    closeAdressMaskFun()
    const { Data } = await recogniseRegion({ Address: chosen })
    isChosen = true
    use({ ...Data, Address: Data.Address || `${Data.ProvinceName}${Data.CityName}${Data.CountyName ?? ''}` })
    await onChange()
  }

  function closeAdressMaskFun(): void {
    region.adressMask = false
    region.showType = 1
  }

  return {
    ...toRefs(region),
    region,
    getDefaultShowAdress,
    changeAdressFun,
    confirmAdressFun,
    closeAdressMaskFun,
    chooseAdressFun(): void {
      if (state.MemberID) region.adressMask = true
      else toLoginFun()
    }
  }
}
export type DeliveryRegion = ReturnType<typeof useDeliveryRegion>
