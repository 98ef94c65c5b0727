import { showToast } from './dialogs'

/** Copies a text, shows a toast with the result, and returns true if it worked. `done` replaces the toast's text. */
export async function copyText(text: string | number, done?: string): Promise<boolean> {
  const isCopied = await write(String(text))
  if (isCopied) showToast(done ?? '内容已复制', { icon: done ? 'success' : null })
  else showToast('复制失败')
  return isCopied
}

async function write(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copySelected(text)
  }
}

/** For older web views, which can only copy selected text. */
function copySelected(text: string): boolean {
  const focused = document.activeElement as HTMLElement | null
  // Read-only, so that selecting the text does not open the keyboard.
  const box = Object.assign(document.createElement('textarea'), { value: text, readOnly: true })
  box.style.cssText = 'position: fixed; top: 0; opacity: 0'
  document.body.append(box)
  box.select()
  box.setSelectionRange(0, text.length)
  const isCopied = document.execCommand('copy')
  box.remove()
  focused?.focus({ preventScroll: true })
  return isCopied
}
