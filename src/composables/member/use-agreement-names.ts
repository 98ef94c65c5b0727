import { reactive } from 'vue'
import { getAgreementNames, type AgreementNames } from '../../api/member/login'
import { newestOnly } from '../reading'

/** Titles of the agreements. Plain ones stand in until the service has named them: without one nobody can agree. */
export function useAgreementNames(): AgreementNames {
  const names = reactive<AgreementNames>({
    MemberAgreement: '用户协议',
    PrivacyAgreement: '隐私政策',
    FaceVerifyAgreement: '人脸识别服务协议'
  })
  const read = newestOnly(getAgreementNames, ({ Data }) => {
    for (const name of Object.keys(names) as (keyof AgreementNames)[]) names[name] = Data?.[name] || names[name]
  })
  void read()
  return names
}
