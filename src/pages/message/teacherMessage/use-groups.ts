import { ref, type Ref } from 'vue'
import { getVerifyCount } from '../../../api/chat/chatgroup'
import { getJoinedChatGroups, type JoinedChatGroup } from '../../../api/chat/joined-groups'
import type { ChatMessage } from '../../../api/chat/message'
import { now } from '../../../platform/clock'
import { setState, state } from '../../../store'
import { parseDateTime, relativeTime } from '../../../utils/dates'
import { newestOnly } from '../../../composables/newest-only'

/** The teacher's groups and their unread messages. */
export function useGroups(isCurrent: Ref<boolean>) {
  const groups = ref<JoinedChatGroup[]>()
  const groupsBadge = ref(0)
  /** number of open applications to join */
  const ExamineCount = ref(0)

  /** Until the groups tab has been opened, only the badge is updated. */
  const loadGroups = newestOnly(getJoinedChatGroups, ({ Data }) => {
    const list = Data ?? []
    groupsBadge.value = list.reduce((sum, { UnreadCount }) => sum + (UnreadCount || 0), 0)
    if (isCurrent.value || groups.value) groups.value = list
  })
  const loadVerifyCount = newestOnly(getVerifyCount, ({ Data }) => {
    ExamineCount.value = Data?.Count || 0
  })

  function setInitUnreadCount(): void {
    groupsBadge.value++
  }

  /** Shows a received message and moves its group to the top of the list. */
  function InitMessage(_kind: 'groupchat', record: ChatMessage): void {
    if (!isCurrent.value) return
    setState('NotificationCount', state.NotificationCount + 1)
    const group = groups.value?.find(({ ChatGroupID }) => ChatGroupID === Number(record.ChatGroupID))
    if (!group) return
    const {
      MessageSender,
      MessageContent,
      MessageTypeID,
      MessageFormatID,
      ResourceDuration,
      AddTime,
      ChatGroupMessageID
    } = record
    const renewed: JoinedChatGroup = {
      ...group,
      TimeStr: relativeTime(parseDateTime(AddTime ?? '').getTime() || now()),
      UnreadCount: (group.UnreadCount || 0) + 1,
      LastMessage: {
        ...group.LastMessage,
        ChatGroupMessageID,
        MessageTypeID,
        MessageFormatID,
        Nickname: MessageSender?.Nickname || group.LastMessage?.Nickname,
        MessageContent: MessageContent || group.LastMessage?.MessageContent,
        ResourceDuration: ResourceDuration || group.LastMessage?.ResourceDuration
      }
    }
    groups.value = [renewed, ...groups.value!.filter(each => each !== group)]
    groupsBadge.value++
  }

  return { groups, groupsBadge, ExamineCount, loadGroups, loadVerifyCount, setInitUnreadCount, InitMessage }
}
