import { getAgreementContent, getChargeRule } from '../src/api/agreement'
import { agreements, chargeRule } from './content/agreements'
import { answer, refuse } from './host/answer'

answer(getAgreementContent, ({ AgreementName }) => {
  if (!Object.hasOwn(agreements, AgreementName)) throw refuse('协议不存在', 'Agreement_Is_Null')
  return { AgreementCountent: agreements[AgreementName]! }
})
answer(getChargeRule, () => ({ Agreement: { AgreementContent: chargeRule } }))
