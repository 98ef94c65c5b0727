import { showToast } from './dialogs'

/** Puts a text on the clipboard, says whether it worked, and completes with that. */
export async function copyText(text: string | number): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(String(text))
    showToast('内容已复制')
    return true
  } catch {
    showToast('复制失败')
    return false
  }
}
