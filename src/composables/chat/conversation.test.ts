import { expect, test } from 'vitest'
import type { ChatMessage, MessagePage, MessageRange } from '../../api/chat/message'
import { createConversation, hasTimeAbove } from './conversation'

const message = (ConsultMessageID: number | string, more: Partial<ChatMessage> = {}): ChatMessage => ({
  ConsultMessageID: ConsultMessageID as number,
  MemberID: 1,
  MessageTypeID: 2,
  MessageBody: { type: 'user', format: 'text', body: `${ConsultMessageID}` },
  ...more
})
const recall = (...messageList: number[]): Partial<ChatMessage> => ({
  MessageBody: { type: 'system', format: 'text', body: '撤回了一条消息', action: 'revoke', messageList }
})

/** A conversation whose service has these messages, three per page. After `hold`, replies wait for `release`. */
function conversationWith(...stored: number[]) {
  const asked: MessageRange[] = []
  const changed: Record<number, Partial<ChatMessage>> = {}
  const held: (() => void)[] = []
  let holds = false
  const line = { isCut: false }
  const chat = createConversation('ConsultMessageID', async (range): Promise<MessagePage> => {
    asked.push(range)
    if (line.isCut) throw new Error('no line')
    const all = stored.toSorted((a, b) => a - b)
    const { BeforeMessageID: before, AfterMessageID: after } = range
    const list = before
      ? all.filter(key => key < before).slice(-3)
      : after !== undefined
        ? all.filter(key => key > after).slice(0, 3)
        : all.slice(-3)
    if (holds)
      await new Promise<void>(resolve => {
        held.push(resolve)
      })
    return {
      List: list.map(key => message(key, changed[key])),
      HasNextPage: list.at(-1) === all.at(-1) || !list.length ? 0 : 1
    }
  })
  return {
    chat,
    asked,
    stored,
    changed,
    line,
    hold: () => {
      holds = true
    },
    release: () => {
      holds = false
      held.splice(0).forEach(go => go())
    },
    shown: () => chat.messages.map(each => Number(each.ConsultMessageID))
  }
}

test('conversation: history and live messages form one sorted list without duplicates', async () => {
  const { chat, shown } = conversationWith(1, 2, 3, 4, 5, 6, 7)
  await chat.restart()
  expect(shown()).toEqual([5, 6, 7])
  for (const key of ['105', 9, 8, 9, 7]) chat.put(message(key))
  expect(shown()).toEqual([5, 6, 7, 8, 9, 105])
  await chat.loadOlder()
  await chat.loadOlder()
  expect([shown(), chat.haveOldest]).toEqual([[1, 2, 3, 4, 5, 6, 7, 8, 9, 105], false])
  await chat.loadOlder()
  expect(chat.haveOldest).toBe(true)
})

test('conversation: a tip without a key stays where it was added', async () => {
  const { chat, shown } = conversationWith(4, 5)
  await chat.restart()
  chat.put(message(0))
  chat.put(message(7))
  chat.put(message(6))
  expect(shown()).toEqual([4, 5, 0, 6, 7])
  expect(chat.lastKey()).toBe(7)
})

test('conversation: a message received while the newest page is being loaded is kept', async () => {
  const { chat, shown, hold, release } = conversationWith(1, 2)
  hold()
  const loading = chat.restart()
  chat.put(message(3))
  release()
  await loading
  expect(shown()).toEqual([1, 2, 3])
})

test('conversation: a failed reload keeps the old list, and a reload keeps messages received in between', async () => {
  const { chat, shown, line, hold, release, stored } = conversationWith(1, 2)
  await chat.restart()
  line.isCut = true
  await expect(chat.restart()).rejects.toThrow()
  chat.put(message(3))
  expect(shown()).toEqual([1, 2, 3])

  // Messages received during the reload appear in the old list and in the new one.
  line.isCut = false
  stored.push(3)
  hold()
  const loading = chat.restart()
  chat.put(message(4))
  chat.put(message(5, recall(3)))
  expect(shown()).toEqual([1, 2, 3, 4, 5])
  release()
  await loading
  expect(chat.messages.map(each => each.MessageBody.body)).toEqual(['1', '2', '撤回了一条消息', '4', '撤回了一条消息'])
})

test('conversation: missed messages are loaded after the page that is already being loaded', async () => {
  const { chat, shown, hold, release, stored } = conversationWith(1, 2, 3, 4, 5, 6)
  await chat.restart()
  hold()
  const older = chat.loadOlder()
  stored.push(7, 8)
  const caughtUp = chat.catchUp()
  release()
  await Promise.all([older, caughtUp])
  expect(shown()).toEqual([1, 2, 3, 4, 5, 6, 7, 8])
})

test('conversation: a reload drops an older page that is still being loaded', async () => {
  const { chat, shown, hold, release } = conversationWith(1, 2, 3, 4, 5, 6)
  await chat.restart()
  hold()
  const older = chat.loadOlder()
  const newest = chat.restart()
  release()
  await Promise.all([older, newest])
  expect(shown()).toEqual([4, 5, 6])
  expect(chat.fetching).toBe('')
})

test('conversation: after a connection loss, several pages of missed messages are loaded', async () => {
  const { chat, shown, stored } = conversationWith(1, 2)
  await chat.restart()
  stored.push(3, 4, 5, 6, 7, 8, 9, 10)
  await chat.catchUp()
  expect(shown()).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10])

  // Own messages, and the first ones over the new connection, do not hide earlier missed messages.
  stored.push(11, 12, 13)
  chat.put(message(12), false)
  chat.put(message(13), false)
  await chat.catchUp()
  expect(shown().slice(-3)).toEqual([11, 12, 13])
})

test('conversation: messages recalled or removed during a connection loss disappear', async () => {
  const { chat, shown, stored, changed } = conversationWith(1, 2, 3, 4, 5)
  changed[3] = { MessageContent: '我的电话是…' }
  await chat.restart()
  await chat.loadOlder()
  // Some services replace the message by the notice, others add the notice as a new message.
  changed[3] = recall(3)
  changed[6] = recall(2)
  stored.splice(3, 1)
  stored.push(6)
  await chat.catchUp()
  expect(shown()).toEqual([1, 2, 3, 5, 6])
  expect(chat.messages.map(each => each.MessageBody.type)).toEqual(['user', 'system', 'system', 'user', 'system'])
  expect(chat.messages[2]!.MessageContent).toBe('撤回了一条消息')
})

test('conversation: `refresh` removes deleted messages that are pages apart', async () => {
  const { chat, shown, stored } = conversationWith(1, 2, 3, 4, 5, 6, 7)
  await chat.restart()
  await chat.loadOlder()
  stored.splice(0, 7, 1, 3, 4, 5, 7)
  await chat.refresh([2, 6])
  expect(shown()).toEqual([3, 4, 5, 7])
})

test('conversation: the greeting in an empty conversation stays after a connection loss', async () => {
  const { chat, shown, stored } = conversationWith()
  await chat.restart()
  chat.put(message(0))
  await chat.catchUp()
  expect(shown()).toEqual([0])
  stored.push(101)
  await chat.catchUp()
  expect(shown()).toEqual([0, 101])
})

test('conversation: from a search hit, live messages appear only after the last page has been loaded', async () => {
  const { chat, shown, stored } = conversationWith(1, 2, 3, 4, 5, 6, 7)
  await chat.restart({ AfterMessageID: 1 })
  stored.push(8)
  chat.put(message(8))
  expect([shown(), chat.haveNewest]).toEqual([[2, 3, 4], false])
  await chat.loadNewer()
  await chat.loadNewer()
  expect([shown(), chat.haveNewest]).toEqual([[2, 3, 4, 5, 6, 7, 8], true])
})

test('conversation: a recall replaces the message by a notice, and is ignored if that message is not loaded', async () => {
  const { chat, hold, release } = conversationWith(1, 2, 3, 4, 5)
  hold()
  const loading = chat.restart()
  chat.put(message(1, recall(1)))
  release()
  await loading
  chat.put(message(2, recall(2)))
  chat.put(message(6, recall(4, 99)))
  expect(chat.messages.map(each => each.MessageContent ?? each.MessageBody.body)).toEqual([
    '3',
    '撤回了一条消息',
    '5',
    '撤回了一条消息'
  ])
})

test('conversation: the time is shown above the first two messages and after more than two minutes', () => {
  const times = ['08:00:00', '08:00:01', '08:02:01', '08:04:02', '08:30:00', '']
  const messages = times.map((time, key) =>
    message(key + 1, { AddTime: time && `2026-05-01 ${time}`, MessageActionID: key === 4 ? 8 : 0 })
  )
  expect(messages.map((_, index) => hasTimeAbove(messages, index))).toEqual([true, true, false, true, false, false])
})
