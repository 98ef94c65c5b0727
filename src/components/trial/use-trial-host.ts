import { ref, shallowRef } from 'vue'
import type { DeliveryAddress } from '../../api/orders/address'
import type { GoodsBase } from '../../api/goods/goods'
import type { InvoiceHead } from '../../api/money/invoice'
import { state } from '../../store'
import { toLoginFun } from '../../utils/member/session'

/** What a trial order begins with. */
export interface TrialRequest {
  goods: GoodsBase & { StockCount?: number }
  PromotionID: number | string
  TopicMasterColor: string
}

/**
 * For the screen that a trial order lies over. Its pickers write what was chosen into the screen, which exposes
 * `addressInfo` and `invoiceTitleInfo`; the order takes each once.
 */
export function useTrialHost() {
  const request = shallowRef<TrialRequest>()
  return {
    request,
    addressInfo: ref<DeliveryAddress | ''>(''),
    invoiceTitleInfo: ref<InvoiceHead | ''>(''),
    open(wanted: TrialRequest): void {
      if (state.MemberID) request.value = wanted
      else toLoginFun()
    },
    closeGoodOrder(): void {
      request.value = undefined
    }
  }
}
export type TrialHost = ReturnType<typeof useTrialHost>
