import { getAgreementContent, getChargeRule } from '../../src/api/member/agreement'
import { agreements, chargeRule } from '../content/agreements'
import { answer, refuse } from '../host/answer'

answer(getAgreementContent, ({ AgreementName }) => {
  if (!Object.hasOwn(agreements, AgreementName)) throw refuse('协议不存在', 'Agreement_Is_Null')
  return { AgreementCountent: agreements[AgreementName]! }
})
answer(getChargeRule, () => ({
  ChargeRule: [
    '充值金额实时到账，可用于支付订单。',
    '活动期间充值赠送积分，多充多送。',
    '未支付的充值单24小时后自动取消。'
  ],
  Agreement: { AgreementName: '充值服务协议', AgreementContent: chargeRule }
}))
