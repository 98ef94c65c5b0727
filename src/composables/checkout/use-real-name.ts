import { ref } from 'vue'
import { getIdentificationDetail, type RealNameStatus } from '../../api/member/identity'
import { newestOnly } from '../newest-only'

/** The member's verified identity. Products such as pesticides require a certain rank. */
export function useRealName() {
  /** Undefined until it has been loaded. */
  const IdentificationDetail = ref<Partial<RealNameStatus>>()
  return {
    IdentificationDetail,
    getIdentifyInfo: newestOnly(getIdentificationDetail, ({ Data }) => {
      IdentificationDetail.value = Data.IdentificationDetail ?? {}
    }),
    isVerifiedFor: (rank = 0) =>
      rank <= 0 ||
      (Number(IdentificationDetail.value?.IdentificationRankID) >= rank &&
        IdentificationDetail.value?.IdentificationStatusID === 2)
  }
}
