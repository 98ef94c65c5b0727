import { showToast } from './dialogs'
import { hasOperatorServices, loadPhone, type Outcome } from './phone'

export type WalletProvider = 'wxpay' | 'alipay'

/** Pays with a wallet app, which shows the reason of a failure itself. `orderInfo` comes from the service. */
export async function requestPayment(provider: WalletProvider, orderInfo: unknown): Promise<Outcome> {
  if (provider === 'wxpay' && loadPhone) return (await loadPhone()).payWithWechat(orderInfo)
  if (provider === 'alipay' && hasOperatorServices) {
    const { operatorServices } = await loadPhone!()
    return (await operatorServices.payWithAlipay({ orderInfo: String(orderInfo) })).outcome
  }
  showToast(`此设备不支持${provider === 'wxpay' ? '微信' : '支付宝'}支付`)
  return 'fail'
}
