import { now } from '../../platform/clock'
import type { ConsultQueue, ConsultQueueEntry } from '../../api/chat/consult'
import type { ChatMessage } from '../../api/chat/message'
import { $formatDateTimeS, parseDateTime } from '../dates'
import { isSame } from '../is-same'

// The queue of consultations that a teacher serves, and how a message changes it.

/** Sorts by the time since which the farmer waits: "down" puts the latest first. */
function sortDataFun(list: ConsultQueueEntry[], order?: string): ConsultQueueEntry[] {
  const since = (entry: ConsultQueueEntry) => parseDateTime(entry.TimeStrOriginTime).getTime() || 0
  return list.sort((one, other) => (order === 'down' ? since(other) - since(one) : since(one) - since(other)))
}

/** The changed queue, and the change of the unread badge. */
interface QueueChange {
  queue: ConsultQueue
  unread: number
  /** the queue does not contain the consultation of this message */
  isUnknown?: boolean
}

export function changeQueue(
  queue: ConsultQueue,
  message: ChatMessage,
  { TeacherID, waitTimeFormatFun }: { TeacherID: number; waitTimeFormatFun: (elapsed: number) => string }
): QueueChange {
  const arrived = message.SessionDetail?.Wait
  if (arrived) {
    const waiting = queue.Wait ?? []
    const listed = Object.values(queue)
      .flat()
      .find(({ ConsultID }) => isSame(ConsultID, arrived.ConsultID))
    // Without a count, there is one unread message.
    const count = parseInt(String(arrived.UnreadCount))
    const entry = { ...arrived, UnreadCount: Number.isNaN(count) ? 1 : count }
    const unread = entry.UnreadCount - Number(listed?.UnreadCount ?? 0)
    // The queue may have been loaded since, or the record may arrive twice. But a queue that was loaded before the farmer's
    // first question lists him without it.
    if (listed && !(waiting.includes(listed) && unread > 0)) return { queue, unread: 0 }
    const Wait = sortDataFun([entry, ...waiting.filter(each => each !== listed)], 'down')
    return { queue: { ...queue, Wait }, unread }
  }
  const isSameConsult = (entry: ConsultQueueEntry) =>
    isSame(entry.ConsultID, message.ConsultID) && isSame(entry.MemberID, message.MemberID)
  const isMoved = isSame(message.MessageActionID, 10)
  if (isMoved && !isSame(message.OldTeacherID, TeacherID)) return { queue, unread: 0 }
  if (isMoved || isSame(message.MessageActionID, 8)) {
    const removed = Object.values(queue).flat().filter(isSameConsult)
    return {
      queue: mapGroups(queue, list => list.filter(entry => !isSameConsult(entry))),
      unread: removed.reduce((sum, entry) => sum - Number(entry.UnreadCount), 0)
    }
  }
  return addMessage(queue, message, isSameConsult, waitTimeFormatFun(0))
}

/** Adds a farmer's message. If the teacher had replied, the farmer waits again from now on. */
function addMessage(
  queue: ConsultQueue,
  message: ChatMessage,
  isSameConsult: (entry: ConsultQueueEntry) => boolean,
  TimeStr: string
): QueueChange {
  const { MessageBody, MessageTypeID, MessageFormatID = 1, ResourceDuration } = message
  if (!Object.values(queue).flat().some(isSameConsult)) return { queue, unread: 0, isUnknown: true }
  let unread = 0
  const renewed = mapGroups(queue, (list, group) =>
    list.map(entry => {
      if (!isSameConsult(entry)) return entry
      unread++
      return {
        ...entry,
        UnreadCount: Number(entry.UnreadCount) + 1,
        LastMessage: {
          ...entry.LastMessage,
          MessageBody,
          MessageTypeID,
          MessageFormatID,
          MessageContent: MessageBody.body,
          ResourceDuration: ResourceDuration || entry.LastMessage?.ResourceDuration
        },
        ...(group === 'Replied' && { TimeStrOriginTime: $formatDateTimeS(now()), TimeStr })
      }
    })
  )
  const answered = renewed.Replied?.find(isSameConsult)
  if (answered) {
    renewed.Replied = renewed.Replied!.filter(entry => entry !== answered)
    if (!renewed.LimitedReply?.some(isSameConsult)) renewed.LimitedReply = [answered, ...(renewed.LimitedReply ?? [])]
  }
  return { queue: mapGroups(renewed, list => sortDataFun(list, 'down')), unread }
}

function mapGroups(
  queue: ConsultQueue,
  change: (list: ConsultQueueEntry[], group: string) => ConsultQueueEntry[]
): ConsultQueue {
  return Object.fromEntries(Object.entries(queue).map(([group, list]) => [group, change(list, group)]))
}

/** Returns how long a farmer has waited: 1分20秒, 2时5分, 1天3时. */
export function waitTimeFormatFun(elapsed: number): string {
  const seconds = Math.max(0, Math.floor(elapsed / 1000))
  const parts: [number, string][] = [
    [Math.floor(seconds / 86400), '天'],
    [Math.floor(seconds / 3600) % 24, '时'],
    [Math.floor(seconds / 60) % 60, '分'],
    [seconds < 86400 ? seconds % 60 : 0, '秒']
  ]
  return parts.map(([count, unit]) => (count ? count + unit : '')).join('') || '0秒'
}

const ageOf = ({ TimeStrOriginTime }: ConsultQueueEntry) => now() - parseDateTime(TimeStrOriginTime ?? '').getTime()

/** Moves entries that have waited longer than `limit` from `LimitedReply` to `Timeout`. */
export function ageQueue(queue: ConsultQueue, limit: number): ConsultQueue {
  const soon = queue.LimitedReply ?? []
  const late = soon.filter(entry => ageOf(entry) >= limit)
  return {
    ...queue,
    LimitedReply: sortDataFun(
      soon.filter(entry => !late.includes(entry)),
      'down'
    ),
    Timeout: sortDataFun([...(queue.Timeout ?? []), ...late], 'down')
  }
}

/** Updates the waiting times. Entries that do not wait keep the service's text. */
export function renewTimes(queue: ConsultQueue): ConsultQueue {
  return mapGroups(queue, (list, group) =>
    ['Wait', 'Timeout', 'LimitedReply'].includes(group)
      ? list.map(entry => (entry.TimeStr ? { ...entry, TimeStr: waitTimeFormatFun(ageOf(entry)) } : entry))
      : list
  )
}
