import { showToast } from './dialogs'

/** Puts a text on the clipboard, says whether it worked, and completes with that. `done` is what the screen says then. */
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

/** Older web views refuse the above and copy only what is selected. */
function copySelected(text: string): boolean {
  const focused = document.activeElement as HTMLElement | null
  // One that cannot be written in brings no keyboard.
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
