import { ref, shallowRef } from 'vue'
import type { Reply } from '../../api/action'
import type { PayParameters, Salesman, TimeLeft } from '../../api/money/advisor-payment'
import { newestOnly } from '../../composables/newest-only'
import { callPhone } from '../../platform/links'
import { TransportError } from '../../platform/network'
import { keepFresh, thisPage, usePresence } from '../../platform/page-life'
import type { Path } from '../../routes'
import { relaunch } from '../../platform/pages'
import { getStorage } from '../../platform/storage'
import { Loading, Toast } from '../../utils/dialog-helpers'
import { openWallet } from '../../utils/orders/payment'

/** The differences between a prepared order and a prepared recharge. */
interface PreparedSide<Detail> {
  /** the route of the result screen, with the order number */
  result: Path
  /** added to `result` after a successful payment */
  paid: Record<string, string | number>
  /** the route of the order's or recharge's screen, for `openWallet` */
  wallet: string
  getStatus: () => Promise<number | undefined>
  /** the statuses with details to show; any other status opens the result screen */
  open: number[]
  getDetail: () => Promise<Reply<Detail>>
  pay: (
    detail: Detail,
    request: { TypeID: 1; OpenID: string; DeviceType: 'miniprogram' }
  ) => Promise<Reply<PayParameters>>
}

/** Loads an order or recharge that an advisor has prepared, and pays it before its time limit. */
export function usePreparedPayment<Detail extends { LeftTimeArr?: Partial<TimeLeft> }>(side: PreparedSide<Detail>) {
  const page = thisPage()
  const isHere = usePresence()
  const detail = shallowRef<Detail>()
  const isTime = ref(false)
  const milliseconds = ref(0)
  /** True while no payment is under way. */
  let isPayment = true

  const getorderdetail = newestOnly(
    async () => {
      const status = Number(await side.getStatus())
      // Without a status, neither the payment nor the result may be shown.
      if (!status) throw new TransportError('request:fail no status')
      return { status, Data: side.open.includes(status) ? (await side.getDetail()).Data : undefined }
    },
    ({ status, Data }) => {
      if (!Data) {
        if (page.isOnTop) relaunch(side.result, { StatusID: status })
        return
      }
      const { LeftDays = 0, LeftleftHour = 0, LeftMinute = 0, LeftSeconds = 0 } = Data.LeftTimeArr ?? {}
      milliseconds.value = (((LeftDays * 24 + LeftleftHour) * 60 + LeftMinute) * 60 + LeftSeconds) * 1000
      // Without a time limit it can be paid at any time.
      isTime.value = true
      detail.value = Data
    }
  )
  // During a payment `linkPayInfo` handles the return from the wallet.
  keepFresh(() => (isPayment ? getorderdetail() : undefined))

  async function linkPayInfo(): Promise<void> {
    if (!isTime.value || !isPayment) return
    isPayment = false
    try {
      const request = { TypeID: 1, OpenID: getStorage<string>('OpenID') ?? '', DeviceType: 'miniprogram' } as const
      const { Data } = await Loading(side.pay(detail.value!, request), '加载中')
      const outcome = await openWallet(side.wallet, 'wxpay', { ...Data, timeStamp: String(Data.timeStamp) }, isHere)
      if ((outcome === 'success' || outcome === 'paid') && isHere()) relaunch(side.result, side.paid)
    } finally {
      isPayment = true
    }
  }

  return { detail, isTime, milliseconds, linkPayInfo }
}
export const changephone = ({ MobileNumber }: Salesman) => callPhone(MobileNumber ?? '')
/** The shop is a mini program, which only the chat app can open. */
export const linkmall = () => Toast('请在微信中打开小程序商城')
