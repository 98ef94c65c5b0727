import { ref, shallowRef } from 'vue'
import type { DeliveryAddress } from '../../api/orders/address'
import type { GoodsBase } from '../../api/goods/goods'
import type { InvoiceHead } from '../../api/money/invoice'
import { state } from '../../store'
import { toLoginFun } from '../../utils/member/session'

/** The item and promotion of a trial order. */
export interface TrialRequest {
  goods: GoodsBase & { StockCount?: number }
  PromotionID: number | string
  TopicMasterColor: string
}

/**
 * For a screen that opens the trial order popup. The address and invoice pickers write their result into the screen,
 * which must expose `addressInfo` and `invoiceTitleInfo`. The popup takes the result over and clears it.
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
