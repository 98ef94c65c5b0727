import { ref } from 'vue'
import { getIdentificationDetail, type RealNameStatus } from '../../api/member/identity'
import { newestOnly } from '../reading'

/** Goods such as pesticides are sold only to people whose identity is known to a certain rank. */
export function useRealName() {
  /** Absent until it is known. */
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
