import { expect, test } from 'vitest'
import type { ConsultQueue, ConsultQueueEntry } from '../../api/talk/consult'
import type { ChatMessage } from '../../api/talk/message'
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
    'a new consultation, the newest first',
    from(7, { SessionDetail: { Wait: entry(7, '09:40', '2') } }),
    { Wait: [7, 1] },
    2
  ],
  [
    'a new consultation without a count',
    from(7, { SessionDetail: { Wait: { ...entry(7, '09:20'), UnreadCount: '' } } }),
    { Wait: [1, 7] },
    1
  ],
  ['a new consultation that is there already', from(1, { SessionDetail: { Wait: entry(1, '09:30', '2') } }), {}, 0],
  [
    'a consultation that went to another teacher',
    from(2, { MessageActionID: 10, OldTeacherID: 51, NewTeacherID: 52 }),
    { Timeout: [] },
    -3
  ],
  ['one that came from another teacher', from(2, { MessageActionID: '10', OldTeacherID: 52, NewTeacherID: 51 }), {}, 0],
  ['an ended consultation', from(4, { MessageActionID: 8 }), { Replied: [5] }, -1],
  ['a further question in time', from(3), {}, 1],
  ['a question after the answer', from(5), { Replied: [4], LimitedReply: [5, 3] }, 1],
  ['a question after the automatic answer', from(6), {}, 1],
  ['a consultation that the queue does not hold', from(9), {}, 0],
  ['an ended one that it does not hold', from(9, { MessageActionID: 8 }), {}, 0]
])('%s', (_case, message, changed, unread) => {
  const before = queue()
  const change = changeQueue(before, message, { TeacherID: 51, waitTimeFormatFun: elapsed => `${elapsed}秒` })
  const ids = (groups: ConsultQueue) =>
    Object.fromEntries(Object.entries(groups).map(([group, list]) => [group, list.map(({ ConsultID }) => ConsultID)]))
  expect(ids(change.queue)).toEqual({ ...ids(before), ...changed })
  expect(change.unread).toBe(unread)
})

test('a question after the answer starts the waiting anew and is previewed', () => {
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

test('a question after the answer is not queued twice', () => {
  const doubled = { ...queue(), LimitedReply: [entry(4, '09:05')] }
  const { queue: after } = changeQueue(doubled, from(4), { TeacherID: 51, waitTimeFormatFun: String })
  expect([after.Replied!.length, after.LimitedReply!.length]).toEqual([1, 1])
})

test('what a new consultation without a count has added to the badge goes with it', () => {
  const how = { TeacherID: 51, waitTimeFormatFun: () => '' }
  const { UnreadCount: _, ...Wait } = entry(7, '09:20')
  const arrived = changeQueue(queue(), from(7, { SessionDetail: { Wait: Wait as ConsultQueueEntry } }), how)
  const asked = changeQueue(arrived.queue, from(7), how)
  expect(changeQueue(asked.queue, from(7, { MessageActionID: 8 }), how).unread).toBe(-2)
})
