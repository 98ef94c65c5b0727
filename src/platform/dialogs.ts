import { computed, reactive } from 'vue'
import { coverPage, topPage } from './stack'
import type { UploadWatch } from './upload'

/** What stands over every screen. DialogLayer.vue draws it. */
interface ModalOptions {
  title?: string
  content?: string
  showCancel?: boolean
  confirmText?: string
  cancelText?: string
  confirmColor?: string
  cancelColor?: string
  /** Only its buttons close it: neither the phone's back button nor another screen. */
  stays?: boolean
}

interface Modal extends ModalOptions {
  close: (confirmed: boolean) => void
}
interface Mask {
  text: string
  isInSight: () => boolean
  hide: () => void
  /** gives up what is waited for */ cancel?: () => void
}
interface Sheet {
  items: string[]
  close: (index: number) => void
}

export const dialogs = reactive({
  toast: null as { text: string; icon: 'success' | null } | null,
  loading: [] as Mask[],
  modals: [] as Modal[],
  sheet: null as Sheet | null,
  preview: null as { addresses: string[]; index: number } | null
})

/** What the person waits behind now: the newest, but none hides how he can give up another. */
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
 * Takes every touch on the screen whose work goes on, until its owner hides it, and nobody else does. It leaves the other
 * screens free and is there again when the person comes back. The newest one's text shows.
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

/** Says how far an upload is, and lets the person give it up. */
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

/** Completes with whether the person confirmed. A second dialog waits for the first. */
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
    // The first one is in sight.
    const release = coverPage(() => {
      if (!dialogs.modals[0]?.stays) dialogs.modals[0]?.close(false)
    })
    dialogs.modals.push(modal)
  })
}

/** Completes with the place of the chosen entry, or -1. */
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

/** Shows pictures full screen, to swipe and zoom. */
export function previewPictures(addresses: string[], index = 0): void {
  if (addresses.length) dialogs.preview = { addresses, index }
}
