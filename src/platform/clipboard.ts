import { showToast } from './dialogs'

/** Puts a text on the clipboard, says whether it worked, and completes with that. `done` is what the screen says then. */
export async function copyText(text: string | number, done?: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(String(text))
    showToast(done ?? '内容已复制', { icon: done ? 'success' : null })
    return true
  } catch {
    showToast('复制失败')
    return false
  }
}
