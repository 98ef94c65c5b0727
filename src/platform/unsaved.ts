import { showModal } from './dialogs'
import type { Page } from './pages'

/** Where the person wants to go while he is being asked: the last way counts. */
let wanted: (() => void) | undefined

/** Runs `go`, which closes these screens, once the person agrees to lose what he has not saved there. */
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
