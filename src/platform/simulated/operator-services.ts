import type { OperatorServices } from '../operator-services'
import { getSystemInfo } from '../system'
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
  getPhoneNumber: async proof => ({ phoneNumber: await callStandIn('numberOf', proof) }),

  getFaceMetaInfo: async () => getSystemInfo(),
  prepareFaceCheck: async ({ idCard }) => ({ certifyId: await callStandIn('prepareFaceCheck', idCard) }),
  async checkFace({ certifyId }) {
    const { choice } = await ask(
      { title: '刷脸认证', lines: ['请把脸放进取景框'] },
      { 认证通过: '', 取消认证: '您已取消刷脸认证', 认证失败: '人脸比对未通过' }
    )
    await callStandIn('endFaceCheck', { certifyId, passed: !choice })
    if (choice) throw new Error(choice)
  }
}
