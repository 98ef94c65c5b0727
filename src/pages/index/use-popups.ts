import { computed, ref } from 'vue'
import { getMenuBadgeStat, type MenuBadgeStat } from '../../api/member/home'
import type { CampaignTopic } from '../../api/member/member'
import { getNewestNotice, getNoticeDetail, type SiteNotice } from '../../api/chat/notice'
import { onShow } from '../../platform/page-life'
import { getStorage, setStorage } from '../../platform/storage'
import { setState, state } from '../../store'
import { newestOnly } from '../../composables/newest-only'

/** The invitation to photo collection, the newest notice, the weather warnings: one at a time, in this order. */
type HomePopup = 'collect' | 'notice' | 'warnings'

export function usePopups() {
  const badges = ref<Partial<MenuBadgeStat>>({})
  const notice = ref<Partial<SiteNotice>>({})
  const popup = ref<HomePopup>()
  let waiting: HomePopup[] = []
  /** False once `decide` has chosen the popups of this start. */
  let isDue = true
  let hasNews = false

  const loadNews = newestOnly(
    () => Promise.all([getMenuBadgeStat(), getNewestNotice()]),
    ([stat, newest]) => {
      badges.value = stat.Data ?? {}
      notice.value = newest.Data ?? {}
      hasNews = true
    }
  )

  // Popups of gift campaigns come first. Each appears only once on this phone.
  const showPopupIDs = ref<number[]>([])
  const readPopped = () => getStorage<number[]>('showPopupIDs') ?? []
  onShow(() => {
    showPopupIDs.value = readPopped()
  })
  const campaigns = computed(() =>
    state.PopupCampaignTopicList.filter(({ CampaignTopicID }) => !showPopupIDs.value.includes(CampaignTopicID))
  )
  const areCampaignsDone = () => {
    const popped = readPopped()
    return state.PopupCampaignTopicList.every(({ CampaignTopicID }) => popped.includes(CampaignTopicID))
  }

  function closeCampaign({ CampaignTopicID }: CampaignTopic): void {
    showPopupIDs.value = [...new Set([...readPopped(), CampaignTopicID])]
    setStorage('showPopupIDs', showPopupIDs.value)
    decide()
  }

  /** Chooses the popups once per start, as soon as the news is loaded and every campaign popup is closed. */
  function decide(): void {
    if (!isDue || !hasNews || !state.MemberID || !areCampaignsDone()) return
    isDue = false
    const NoticeID = notice.value.NoticeID || 0
    const isNew = NoticeID > state.globalNoticeID
    const wanted = {
      collect: state.CollectorRolePrivilege.IsShowCollectorPopup && !getStorage('indexCollectFlag'),
      notice: isNew && notice.value.IsPopup === 1,
      warnings: (badges.value.WeatherWarningCount ?? 0) > 0
    }
    waiting = (Object.keys(wanted) as HomePopup[]).filter(name => wanted[name])
    popup.value = waiting.shift()
    if (isNew) setState('globalNoticeID', NoticeID)
  }

  /** Closes the popup and shows the next one. */
  function closePopup(): void {
    if (popup.value === 'collect') setStorage('indexCollectFlag', true)
    if (popup.value === 'notice') void getNoticeDetail({ NoticeID: notice.value.NoticeID! })
    popup.value = waiting.shift()
  }

  /** Closes the popup without showing the next one, because the user has followed a link in it. */
  function leavePopup(): void {
    popup.value = undefined
  }

  return { badges, notice, popup, campaigns, loadNews, decide, closeCampaign, closePopup, leavePopup }
}
