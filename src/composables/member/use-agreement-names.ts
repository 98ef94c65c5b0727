import { reactive } from 'vue'
import { getAgreementNames, type AgreementNames } from '../../api/member/login'
import { newestOnly } from '../newest-only'

/** Returns the titles of the agreements: default ones until the service's are loaded. */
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
