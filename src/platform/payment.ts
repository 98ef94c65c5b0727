import { showToast } from './dialogs'
import { loadPhone, type Outcome } from './phone'

export type WalletProvider = 'wxpay' | 'alipay'

/** Pays with a wallet app, which shows the reason of a failure itself. `orderInfo` comes from the service. */
export async function requestPayment(provider: WalletProvider, orderInfo: unknown): Promise<Outcome> {
  if (!loadPhone) {
    showToast('网页中不能用微信支付，请在手机应用中支付')
    return 'fail'
  }
  const { payWithWechat, operatorServices } = await loadPhone()
  if (provider === 'wxpay') return payWithWechat(orderInfo)
  return (await operatorServices.payWithAlipay({ orderInfo: String(orderInfo) })).outcome
}
