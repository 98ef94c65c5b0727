import { computed, reactive } from 'vue'
import { coverPage, topPage } from './stack'
import type { UploadWatch } from './upload'

interface ModalOptions {
  title?: string
  content?: string
  showCancel?: boolean
  confirmText?: string
  cancelText?: string
  confirmColor?: string
  cancelColor?: string
  /** Only the buttons close it, not the phone's back button or a change of the screen. */
  stays?: boolean
}

interface Modal extends ModalOptions {
  close: (confirmed: boolean) => void
}
interface Mask {
  text: string
  isInSight: () => boolean
  hide: () => void
  /** cancels the upload that the mask waits for */
  cancel?: () => void
}
interface Sheet {
  items: string[]
  close: (index: number) => void
}

/** The open dialogs, which `DialogLayer.vue` renders over all screens. */
export const dialogs = reactive({
  toast: null as { text: string; icon: 'success' | null } | null,
  loading: [] as Mask[],
  modals: [] as Modal[],
  sheet: null as Sheet | null,
  preview: null as { addresses: string[]; index: number } | null
})

/** The mask that is shown: the newest one that can be cancelled, otherwise the newest. */
export const maskInSight = computed(() => {
  const masks = dialogs.loading.filter(({ isInSight }) => isInSight())
  return masks.findLast(({ cancel }) => cancel) ?? masks.at(-1)
})

let toastTimer: ReturnType<typeof setTimeout> | undefined

export function showToast(
  text: string,
  { icon = null, duration = 2000 }: { icon?: 'success' | null; duration?: number } = {}
): void {
  if (!text) return
  clearTimeout(toastTimer)
  dialogs.toast = { text, icon }
  toastTimer = setTimeout(() => {
    dialogs.toast = null
  }, duration)
}

/**
 * Covers `page` with a mask that blocks all touches until its `hide` is called. Other screens stay free; the mask is shown
 * again when the user returns.
 */
export function showLoading(text = '加载中', page = topPage.value): Mask {
  const mask: Mask = reactive({
    text,
    isInSight: () => page === topPage.value,
    hide: () => {
      dialogs.loading = dialogs.loading.filter(other => other !== mask)
    }
  })
  dialogs.loading.push(mask)
  return mask
}

/** Shows a mask with the progress of an upload, which the user can cancel. */
export async function maskUpload<Result>(send: (watch: UploadWatch) => Promise<Result>): Promise<Result> {
  const ending = new AbortController()
  const mask = showLoading('上传中')
  mask.cancel = () => ending.abort()
  const onProgress = (part: number) => {
    mask.text = `上传中 ${Math.floor(part * 100)}%`
  }
  try {
    return await send({ onProgress, signal: ending.signal })
  } finally {
    mask.hide()
  }
}

/** Shows a dialog and returns true if it was confirmed. Further dialogs wait until it is closed. */
export function showModal(options: ModalOptions): Promise<boolean> {
  return new Promise(resolve => {
    const modal = reactive({
      ...options,
      close: (confirmed: boolean) => {
        release()
        dialogs.modals.splice(dialogs.modals.indexOf(modal), 1)
        resolve(confirmed)
      }
    })
    // Closes the dialog that is shown, which is the first one.
    const release = coverPage(() => {
      if (!dialogs.modals[0]?.stays) dialogs.modals[0]?.close(false)
    })
    dialogs.modals.push(modal)
  })
}

/** Shows a list of choices and returns the index of the chosen one, or -1. */
export function showActionSheet(items: string[]): Promise<number> {
  return new Promise(resolve => {
    dialogs.sheet?.close(-1)
    const release = coverPage(() => dialogs.sheet?.close(-1))
    dialogs.sheet = {
      items,
      close: index => {
        release()
        dialogs.sheet = null
        resolve(index)
      }
    }
  })
}

/** Shows pictures in full screen. */
export function previewPictures(addresses: string[], index = 0): void {
  if (addresses.length) dialogs.preview = { addresses, index }
}
