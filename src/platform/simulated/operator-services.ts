import type { OperatorServices } from '../operator-services'
import { getStorage } from '../storage'
import { ask } from './ask'
import { callStandIn } from './stand-in'
import { pay } from './wallet'

/** An error of a provider's SDK. */
const failure = (code: number, message = '') => Object.assign(new Error(message), { code: String(code) })

export const operatorServices: OperatorServices = {
  payWithAlipay: async ({ orderInfo }) => ({ outcome: await pay('支付宝', orderInfo) }),

  async prepareSignIn() {
    // Set by tests.
    const fault = getStorage<number>('carrierFault')
    if (fault) throw failure(fault)
  },
  async signIn({ authButton, privacyTerms }) {
    const { choice, number } = await ask(
      {
        title: '本机号码',
        number: '13800000001',
        consent: `${privacyTerms.prefix}运营商服务条款${privacyTerms.suffix}`
      },
      { [authButton.title]: 0, 关闭: 30003, 登录失败: 30006 }
    )
    if (choice) throw failure(choice)
    return callStandIn('signIn', number)
  },
  getPhoneNumber: async proof => ({ phoneNumber: await callStandIn('numberOf', proof) })
}
