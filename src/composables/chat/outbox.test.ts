import { expect, test } from 'vitest'
import type { ChatMessage } from '../../api/chat/message'
import { TransportError } from '../../platform/network'
import { createConversation } from './conversation'
import { createOutbox, type KeptMessage } from './outbox'

const text = (body: string, key?: number, MemberID = 1): ChatMessage => ({
  ConsultMessageID: key,
  MemberID,
  MessageTypeID: 2,
  MessageBody: { type: 'user', format: 'text', body },
  MessageContent: body
})
const lost = () => new TransportError('request:fail timeout')

/** A phone and its service. `line.state` decides about the next requests: "lost" stores a message, but loses the reply. */
async function phoneWith(kept: KeptMessage[] = [], stored: ChatMessage[] = [text('您好', 1, 2)]) {
  const line = { state: 'up' as 'up' | 'lost' | 'down' | 'refused' }
  const saved = { messages: kept }
  const returned: string[] = []
  const load = async ({ AfterMessageID = 0 }) => {
    if (line.state !== 'up') throw lost()
    return { List: stored.filter(each => each.ConsultMessageID! > AfterMessageID).slice(0, 2), HasNextPage: 1 }
  }
  const conversation = createConversation('ConsultMessageID', load)
  const outbox = createOutbox(kept, messages => {
    saved.messages = structuredClone(messages)
  })
  outbox.setChat({
    keyOf: conversation.keyOf,
    isOwn: ({ MemberID }) => MemberID === 1,
    load,
    newest: async () => conversation.lastKey(),
    async send({ message }) {
      if (line.state === 'refused') throw new Error('not allowed')
      if (line.state === 'down') throw lost()
      const sent = text(String(message.MessageBody.body), stored.length + 1)
      stored.push(sent)
      if (line.state === 'lost') throw lost()
      return sent
    },
    onArrived: reply => conversation.put(reply),
    onLost: () => {},
    onRefused: ({ message }) => returned.push(String(message.MessageBody.body)) === 1
  })
  await conversation.restart()
  const shown = () =>
    [
      ...conversation.messages,
      ...outbox
        .missingIn(conversation.messages)
        .map(({ message, state }) => ({ ...message, MessageContent: `${message.MessageContent} (${state})` }))
    ].map(({ MessageContent }) => MessageContent)
  return {
    line,
    saved,
    returned,
    stored,
    conversation,
    outbox,
    shown,
    settled: () =>
      new Promise(resolve => {
        setTimeout(resolve)
      })
  }
}

test('outbox: texts appear in the list at once, and are sent in their order', async () => {
  const { outbox, shown, settled, saved } = await phoneWith()
  outbox.add(text('一'))
  outbox.add(text('二'))
  expect(shown()).toEqual(['您好', '一 (sending)', '二 (sending)'])
  expect(saved.messages).toHaveLength(2)
  await settled()
  expect(shown()).toEqual(['您好', '一', '二'])
  expect(saved.messages).toEqual([])
})

test('outbox: after a network error, a text is sent again only if the service does not have it', async () => {
  const { line, outbox, shown, settled, stored } = await phoneWith()
  line.state = 'lost'
  outbox.add(text('好'))
  await settled()
  line.state = 'down'
  outbox.add(text('好'))
  await settled()
  expect(shown()).toEqual(['您好', '好 (failed)', '好 (failed)'])
  line.state = 'up'
  outbox.waiting.forEach(outbox.send)
  await settled()
  expect(shown()).toEqual(['您好', '好', '好'])
  expect(stored.map(({ MessageContent }) => MessageContent)).toEqual(['您好', '好', '好'])
})

test('outbox: a failed text leaves the outbox when the conversation contains it', async () => {
  const { line, conversation, outbox, shown, settled } = await phoneWith()
  line.state = 'lost'
  outbox.add(text('叶子黄了'))
  await settled()
  line.state = 'up'
  await conversation.catchUp()
  expect(shown()).toEqual(['您好', '叶子黄了'])
  outbox.removeArrived(conversation.messages)
  expect(outbox.waiting).toHaveLength(0)
})

test('outbox: an unsent text survives a restart, and is not mistaken for an older message with the same text', async () => {
  const before = await phoneWith([], [text('收到', 1)])
  before.line.state = 'down'
  before.outbox.add(text('收到'))
  await before.settled()
  const after = await phoneWith(before.saved.messages, before.stored)
  expect(after.shown()).toEqual(['收到', '收到 (failed)'])
  after.outbox.send(after.outbox.waiting[0]!)
  await after.settled()
  expect(after.shown()).toEqual(['收到', '收到'])
})

test('outbox: a refused text returns to the input box or stays in the list; after signing out nothing is sent', async () => {
  const { line, outbox, shown, settled, returned, stored } = await phoneWith()
  line.state = 'refused'
  outbox.add(text('加我微信'))
  outbox.add(text('加我好友'))
  await settled()
  expect(returned).toEqual(['加我微信', '加我好友'])
  expect(shown()).toEqual(['您好', '加我好友 (refused)'])
  line.state = 'up'
  outbox.add(text('我的密码'))
  outbox.clear()
  await settled()
  expect(stored).toHaveLength(1)
  expect(shown()).toEqual(['您好'])
})
