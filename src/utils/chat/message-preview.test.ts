import { expect, test } from 'vitest'
import type { LastMessage } from '../../api/chat/message'
import { cardName, messagePreview, type PreviewSigns } from './message-preview'

const merged: PreviewSigns = { sender: ': ', voice: '[语音]', card: cardName }
const teacher: PreviewSigns = { sender: '：', card: kind => (kind === 'Goods' ? '[农资]' : kind ? '[卡片]' : '') }

/** The service may send `null` for missing fields. */
const bare = (MessageFormatID: number) =>
  ({ MessageFormatID, MessageContent: null, ResourceDuration: null, Nickname: null }) as unknown as LastMessage

test.each<[LastMessage, PreviewSigns | undefined, string]>([
  [bare(1), merged, ''],
  [bare(3), merged, "[语音] ''"],
  [bare(5), merged, ''],
  [{ MessageFormatID: 1, MessageContent: '叶子黄了', Nickname: '王大山' }, undefined, '叶子黄了'],
  [{ MessageFormatID: 3, ResourceDuration: 12, Nickname: '王大山' }, undefined, "[语音] 12 ''"],
  [{ MessageFormatID: 5, MessageContent: { CardType: 'Goods' } }, undefined, ''],
  [{ MessageFormatID: 3, ResourceDuration: 12, Nickname: '王大山' }, merged, "王大山: [语音]12 ''"],
  [{ MessageFormatID: 2 }, merged, '[图片] '],
  [{ MessageFormatID: 5, MessageContent: { CardType: 'Coupon' }, Nickname: '王大山' }, merged, ''],
  [{ MessageFormatID: 5, MessageContent: { CardType: 'Coupon' }, Nickname: '王大山' }, teacher, '王大山：[卡片]']
])('message preview: %o with %o is "%s"', (message, signs, text) => {
  expect(messagePreview(message, signs)).toBe(text)
})
