import { ref } from 'vue'
import type { CropCategory } from '../../api/farm/category'
import { getOrCreateConsult } from '../../api/talk/consult'
import { thisPage } from '../../platform/page-life'
import { state } from '../../store'
import { toLoginFun } from '../../utils/member/session'
import { openConsult } from '../../utils/talk/consult-start'
import { initWs, isConnected } from '../../utils/talk/xmpp'

/** A consultation about a crop that the farmer picks: `CropPopup` asks for it while `showSign` is set. */
export function useCropSeek(beforeOpen = () => {}) {
  const page = thisPage()
  const showSign = ref(false)
  let opening = 0

  function startConsult(): void {
    if (!state.MemberID) return toLoginFun()
    opening++
    showSign.value = true
  }
  async function Screen({ CategoryID }: CropCategory): Promise<void> {
    const asked = opening
    const { Status, Data } = await getOrCreateConsult({ CategoryID })
    if (!isConnected) initWs()
    // The picker was closed meanwhile, or confirmed twice.
    if (Status !== 'Success' || !showSign.value || asked !== opening) return
    showSign.value = false
    beforeOpen()
    openConsult({ CategoryID, ConsultID: Data?.ConsultID }, page)
  }
  return { showSign, startConsult, Screen }
}
