import type { CropHome } from '../../api/posts/post'
import { useJoin } from '../../components/groups/use-join'
import { thisPage } from '../../platform/page-life'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { toLoginFun } from '../../utils/member/session'
import { stepInto } from './step-into'

/** Returns a function that opens the crop's group, or applies for it first. `getHome` returns the data of the crop's page. */
export function useCropGroup(getHome: () => CropHome, refresh: () => Promise<unknown>) {
  const page = thisPage()
  const join = useJoin()

  return async function goGroupDetail(): Promise<void> {
    if (!state.MemberID) return toLoginFun()
    const { ChatGroupDetail, CategoryInfo } = getHome()
    const ChatGroupID = ChatGroupDetail?.ChatGroupID ?? ''
    const step = stepInto(getHome())
    if (!step) return Toast('您的申请已驳回,请勿重复操作')
    const needsApproval = ChatGroupDetail?.IsNeedVerify === 1
    if (step.apply) {
      if (!(await join({ ChatGroupID }))) return
      void refresh()
      if (needsApproval) {
        Toast('申请成功，等待审核')
        // Leaves time to read the toast.
        await new Promise(resolve => setTimeout(resolve, 800))
      }
    }
    if (step.opens === 'chat') page.open('/page-exchange/chat/chat', { ChatGroupID })
    else if (step.opens)
      page.open('/page-exchange/group-list/group-list', {
        pageType: 'exchange',
        ParentID: CategoryInfo?.ParentID,
        CategoryId: CategoryInfo?.CategoryID
      })
  }
}
