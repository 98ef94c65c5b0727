import { showToast } from './dialogs'
import { simulatedPhone, type Outcome } from './system'

export type WalletProvider = 'wxpay' | 'alipay'

/** Pays with a wallet app, which shows the reason of a failure itself. `orderInfo` comes from the service. */
export async function requestPayment(provider: WalletProvider, orderInfo: unknown): Promise<Outcome> {
  const phone = await simulatedPhone?.()
  if (phone) return phone.pay(provider, orderInfo)
  showToast(`此设备不支持${provider === 'wxpay' ? '微信' : '支付宝'}支付`)
  return 'fail'
}
