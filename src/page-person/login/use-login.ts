import { ref } from 'vue'
import type { Reply } from '../../api/action'
import type { LoginResult } from '../../api/member/login'
import { showLoading } from '../../platform/dialogs'
import { onShow, thisPage } from '../../platform/page-life'
import { openPages, redirect, refreshTop, relaunch, topOpenPage } from '../../platform/pages'
import { state } from '../../store'
import { applyLoginResult, goPageTo } from '../../utils/member/sign-in'

/** What the two sign-in screens have in common. */
export function useLogin() {
  const page = thisPage()
  const isAgree = ref(false)
  /** asks for the consent that is missing */
  const isShowTag = ref(false)

  /** A person who has left the screen meanwhile stays where he is. */
  async function signIn(result: LoginResult, leave: typeof redirect | typeof relaunch = redirect): Promise<void> {
    const mask = showLoading('登录中...')
    await applyLoginResult(result, () => {
      mask.hide()
      if (!state.MemberID) return
      if (topOpenPage() === page) goPageTo(leave, page.options)
      // He looks at what was read for a guest.
      else refreshTop()
    })
  }
  const pageTo = ({ Data }: Reply<LoginResult>) => signIn(Data, relaunch)

  // A member comes here only by going back or forward to where he signed in.
  onShow(() => {
    if (!state.MemberID) return
    if (openPages().length > 1) page.back()
    else goPageTo(relaunch, page.options)
  })

  return { isAgree, isShowTag, signIn, pageTo }
}
