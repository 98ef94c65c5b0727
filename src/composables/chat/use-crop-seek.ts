import { ref } from 'vue'
import type { CropCategory } from '../../api/farm/category'
import { getOrCreateConsult } from '../../api/chat/consult'
import { thisPage } from '../../platform/page-life'
import { state } from '../../store'
import { toLoginFun } from '../../utils/member/session'
import { openConsult } from '../../utils/chat/consult-start'
import { initWs, isConnected } from '../../utils/chat/xmpp'
import { useSubmission } from '../use-submission'

/** Starts a consultation. `showSign` opens `CropPopup` to ask for the crop. */
export function useCropSeek(beforeOpen = () => {}) {
  const page = thisPage()
  const showSign = ref(false)
  const { submit } = useSubmission({ repeats: true })

  function startConsult(): void {
    if (!state.MemberID) return toLoginFun()
    showSign.value = true
  }
  async function Screen({ CategoryID }: CropCategory): Promise<void> {
    const reply = await submit('加载中', { CategoryID }, getOrCreateConsult)
    if (reply && !isConnected) initWs()
    // The user may have closed the popup.
    if (!reply || !showSign.value) return
    showSign.value = false
    beforeOpen()
    openConsult({ CategoryID, ConsultID: reply.Data?.ConsultID }, page)
  }
  return { showSign, startConsult, Screen }
}
