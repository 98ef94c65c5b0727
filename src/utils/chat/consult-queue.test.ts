import { expect, test } from 'vitest'
import type { ConsultQueue, ConsultQueueEntry } from '../../api/chat/consult'
import type { ChatMessage } from '../../api/chat/message'
import { changeQueue } from './consult-queue'

const entry = (ConsultID: number, time: string, UnreadCount: number | string = 0) =>
  ({
    ConsultID,
    MemberID: 1000 + ConsultID,
    UnreadCount,
    TimeStrOriginTime: `2026-05-01 ${time}:00`,
    TimeStr: '5分',
    LastMessage: {}
  }) as unknown as ConsultQueueEntry
const queue = (): ConsultQueue => ({
  Wait: [entry(1, '09:30')],
  Timeout: [entry(2, '08:00', 3)],
  LimitedReply: [entry(3, '09:00')],
  Replied: [entry(4, '09:10', '1'), entry(5, '08:10')],
  AIReplied: [entry(6, '07:00')]
})
const from = (ConsultID: number, fields: Partial<ChatMessage> = {}) =>
  ({
    ConsultID,
    MemberID: 1000 + ConsultID,
    MessageTypeID: 2,
    MessageFormatID: 1,
    MessageBody: { type: 'user', format: 'text', body: '还有虫' },
    ...fields
  }) as ChatMessage

test.each<[string, ChatMessage, Record<string, number[]>, number]>([
  [
    'new consultation, sorted by time',
    from(7, { SessionDetail: { Wait: entry(7, '09:40', '2') } }),
    { Wait: [7, 1] },
    2
  ],
  [
    'new consultation without an unread count',
    from(7, { SessionDetail: { Wait: { ...entry(7, '09:20'), UnreadCount: '' } } }),
    { Wait: [1, 7] },
    1
  ],
  [
    'new consultation that the queue already contains',
    from(2, { SessionDetail: { Wait: entry(2, '08:00', '3') } }),
    {},
    0
  ],
  [
    'first question of a consultation that the queue already contains',
    from(1, { SessionDetail: { Wait: entry(1, '09:30', '2') } }),
    {},
    2
  ],
  [
    'consultation handed over to another teacher',
    from(2, { MessageActionID: 10, OldTeacherID: 51, NewTeacherID: 52 }),
    { Timeout: [] },
    -3
  ],
  [
    'consultation taken over from another teacher',
    from(2, { MessageActionID: '10', OldTeacherID: 52, NewTeacherID: 51 }),
    {},
    0
  ],
  ['ended consultation', from(4, { MessageActionID: 8 }), { Replied: [5] }, -1],
  ['another question before the reply', from(3), {}, 1],
  ['question after the reply', from(5), { Replied: [4], LimitedReply: [5, 3] }, 1],
  ['question after the automatic reply', from(6), {}, 1],
  ['consultation that the queue does not contain', from(9), {}, 0],
  ['ended consultation that the queue does not contain', from(9, { MessageActionID: 8 }), {}, 0]
])("teacher's queue and unread count: %s", (_case, message, changed, unread) => {
  const before = queue()
  const change = changeQueue(before, message, { TeacherID: 51, waitTimeFormatFun: elapsed => `${elapsed}秒` })
  const ids = (groups: ConsultQueue) =>
    Object.fromEntries(Object.entries(groups).map(([group, list]) => [group, list.map(({ ConsultID }) => ConsultID)]))
  expect(ids(change.queue)).toEqual({ ...ids(before), ...changed })
  expect(change.unread).toBe(unread)
})

test("teacher's queue: a question after the reply restarts the waiting time and updates the preview", () => {
  const {
    queue: { LimitedReply }
  } = changeQueue(queue(), from(4, { MessageFormatID: 3, ResourceDuration: 7 }), {
    TeacherID: 51,
    waitTimeFormatFun: elapsed => `${elapsed}秒`
  })
  expect(LimitedReply![0]).toMatchObject({
    ConsultID: 4,
    UnreadCount: 2,
    TimeStr: '0秒',
    LastMessage: { MessageFormatID: 3, MessageContent: '还有虫', ResourceDuration: 7, MessageTypeID: 2 }
  })
  expect(Date.now() - new Date(LimitedReply![0]!.TimeStrOriginTime).getTime()).toBeLessThan(5000)
})

test("teacher's queue: a question after the reply is not listed twice", () => {
  const doubled = { ...queue(), LimitedReply: [entry(4, '09:05')] }
  const { queue: after } = changeQueue(doubled, from(4), { TeacherID: 51, waitTimeFormatFun: String })
  expect([after.Replied!.length, after.LimitedReply!.length]).toEqual([1, 1])
})

test("teacher's queue: the end of a consultation subtracts all of its unread messages", () => {
  const how = { TeacherID: 51, waitTimeFormatFun: () => '' }
  const { UnreadCount: _, ...Wait } = entry(7, '09:20')
  const arrived = changeQueue(queue(), from(7, { SessionDetail: { Wait: Wait as ConsultQueueEntry } }), how)
  const asked = changeQueue(arrived.queue, from(7), how)
  expect(changeQueue(asked.queue, from(7, { MessageActionID: 8 }), how).unread).toBe(-2)
})
