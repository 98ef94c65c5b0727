import { showToast } from './dialogs'

/** Puts a text on the clipboard, says so, and completes with whether it worked. */
export async function copyText(text: string | number): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(String(text))
    showToast('内容已复制')
    return true
  } catch {
    return false
  }
}
