import { ref } from 'vue'
import type { Reply } from '../../api/action'
import type { MallConfig, PayParameters, Salesman, TimeLeft } from '../../api/advisor-payment'
import { callPhone } from '../../platform/links'
import { relaunch, usePresence } from '../../platform/pages'
import { routeText } from '../../platform/route-text'
import { getStorage } from '../../platform/storage'
import { Loading, Toast } from '../../utils/dialog-helpers'
import { openWallet } from '../../utils/payment'

/** Pays what an advisor has prepared, while there is time. One payment at a time. */
export function usePreparedPayment(ask: (request: { TypeID: 1; OpenID: string; DeviceType: 'miniprogram' }) => Promise<Reply<PayParameters>>, result: () => Record<string, unknown>) {
  const isTime = ref(false)
  const milliseconds = ref(0)
  let isPayment = true
  const isHere = usePresence()

  return {
    isTime, milliseconds,
    start({ LeftDays = 0, LeftleftHour = 0, LeftMinute = 0, LeftSeconds = 0 }: Partial<TimeLeft> = {}): void {
      milliseconds.value = (((LeftDays * 24 + LeftleftHour) * 60 + LeftMinute) * 60 + LeftSeconds) * 1000
      isTime.value = milliseconds.value > 0
    },
    async linkPayInfo(route: string): Promise<void> {
      if (!isTime.value || !isPayment) return
      isPayment = false
      try {
        const { Data } = await Loading(ask({ TypeID: 1, OpenID: getStorage<string>('OpenID') ?? '', DeviceType: 'miniprogram' }), '加载中')
        const orderInfo = { ...Data, timeStamp: String(Data.timeStamp) }
        const outcome = await openWallet(routeText(route, result()), 'wxpay', orderInfo, isHere)
        if (outcome === 'success' && isHere()) relaunch(route, result())
      } finally {
        isPayment = true
      }
    }
  }
}
export const changephone = ({ MobileNumber }: Salesman) => callPhone(MobileNumber ?? '')
/** The shop's mini program opens in the chat app alone. */
export const linkmall = ({ OpenMallDescribe = '商城' }: MallConfig) => Toast(`请在微信中打开${OpenMallDescribe ? '小程序商城' : ''}`)
