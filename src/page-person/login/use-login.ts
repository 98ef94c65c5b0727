import { ref } from 'vue'
import type { Reply } from '../../api/action'
import type { LoginResult } from '../../api/member/login'
import { showLoading } from '../../platform/dialogs'
import { onShow, thisPage } from '../../platform/page-life'
import { openPages, redirect, refreshTop, relaunch, topOpenPage } from '../../platform/pages'
import { state } from '../../store'
import { applyLoginResult, goPageTo } from '../../utils/member/sign-in'

/** The logic of both sign-in screens. */
export function useLogin() {
  const page = thisPage()
  const isAgree = ref(false)
  /** shows the reminder to accept the agreements */
  const isShowTag = ref(false)

  /** Signs the user in, and leaves this screen if it is still on top. */
  async function signIn(result: LoginResult, leave: typeof redirect | typeof relaunch = redirect): Promise<void> {
    const mask = showLoading('登录中...')
    await applyLoginResult(result, () => {
      mask.hide()
      if (!state.MemberID) return
      if (topOpenPage() === page) goPageTo(leave, page.options)
      // The screen on top shows the data of a guest.
      else refreshTop()
    })
  }
  const pageTo = ({ Data }: Reply<LoginResult>) => signIn(Data, relaunch)

  // Members can reach this screen with the back or forward button.
  onShow(() => {
    if (!state.MemberID) return
    if (openPages().length > 1) page.back()
    else goPageTo(relaunch, page.options)
  })

  return { isAgree, isShowTag, signIn, pageTo }
}
