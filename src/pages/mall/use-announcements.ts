import { computed, ref, shallowRef } from 'vue'
import type { ActivityEntry, PromotionTopic } from '../../api/goods/promotion'
import { open } from '../../platform/pages'
import { getStorage, setStorage } from '../../platform/storage'

const festivalEnd = new Date('2025-02-04T17:00:00')

/**
 * The mall's popups: the festival picture, once per start of the app, and the gift campaigns, one after the other, until the
 * last one has been closed or opened.
 */
export function useAnnouncements() {
  const isFestivalActivitySign = ref(false)
  function isShowFestival(): void {
    if (getStorage('FestivalShowTipsSign') || new Date() >= festivalEnd) return
    isFestivalActivitySign.value = true
  }
  const festivalShown = () => setStorage('FestivalShowTipsSign', 1)

  const topics = shallowRef<PromotionTopic[]>([])
  const curLookIndex = ref(0)
  const isShowActivitySign = ref(false)
  let next: ReturnType<typeof setTimeout>

  function isShowTips(list: ActivityEntry[]): void {
    if (isShowActivitySign.value || getStorage('isHasShowTipsSign')) return
    clearTimeout(next)
    const entry = list.find(({ PromotionTypeID }) => PromotionTypeID === 4)
    topics.value = (entry?.PromotionList ?? [])
      .filter(({ IsPopup }) => IsPopup === 1)
      .map(topic => ({ ...entry, ...topic }))
    curLookIndex.value = 0
    isShowActivitySign.value = topics.value.length > 0
  }

  /** Hides the current popup. Returns true if it was the last one: no more appear until the next start. */
  function hide(): boolean {
    isShowActivitySign.value = false
    const wasLast = curLookIndex.value === topics.value.length - 1
    if (wasLast) setStorage('isHasShowTipsSign', 1)
    return wasLast
  }

  function closeGiftSign(): void {
    if (hide()) return
    next = setTimeout(() => {
      curLookIndex.value++
      isShowActivitySign.value = true
    }, 300)
  }

  function goActivityPage(): void {
    hide()
    open('/page-module/gift-topic/gift-topic', { pageParams: topics.value[curLookIndex.value] })
  }

  return {
    isFestivalActivitySign,
    isShowFestival,
    festivalShown,
    isShowTips,
    closeGiftSign,
    goActivityPage,
    giftTopic: computed(() => (isShowActivitySign.value ? topics.value[curLookIndex.value] : undefined))
  }
}
