import { showModal } from './dialogs'
import type { Page } from './pages'

/** The navigation to run if the user agrees to leave. While the question is open, a later navigation replaces it. */
let wanted: (() => void) | undefined

/** Runs `go`, which closes `pages`. Asks first if one of them has unsaved input. */
export function closing(pages: Page[], go: () => void): void {
  const unsaved = pages.filter(page => page.holds?.())
  if (!unsaved.length) return go()
  const isAsked = Boolean(wanted)
  wanted = () => {
    for (const page of unsaved) page.holds = undefined
    go()
  }
  if (isAsked) return
  const content = '内容还没有保存，离开后需要重新填写。确定离开吗？'
  void showModal({ title: '提示', content }).then(agreed => {
    const leave = wanted
    wanted = undefined
    if (agreed) leave?.()
  })
}
