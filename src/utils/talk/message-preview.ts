import type { LastMessage } from '../../api/talk/message'

/** Each list has signs of its own. */
export interface PreviewSigns {
  /** stands between the sender's name and the message; without it the sender is not named */
  sender?: string
  picture?: string
  voice?: string
  /** follows the seconds of a voice */
  seconds?: string
  /** what a card of this kind is called; the empty text shows nothing */
  card?: (CardType?: string) => string
}

/** Cards as most lists call them. */
export const cardName = (CardType?: string): string =>
  ({ Goods: '[农资]', CategoryChange: '[卡片]' })[CardType ?? ''] ?? ''

export function messagePreview(
  { MessageFormatID = 0, MessageContent, ResourceDuration, Nickname }: Partial<LastMessage>,
  { sender, picture = '[图片] ', voice = '[语音] ', seconds = " ''", card = () => '' }: PreviewSigns = {}
): string {
  const text = {
    1: String(MessageContent ?? ''),
    2: picture,
    3: `${voice}${ResourceDuration ?? ''}${seconds}`,
    4: '[视频]',
    5: card(typeof MessageContent === 'object' ? MessageContent?.CardType : undefined)
  }[MessageFormatID]
  return text ? `${sender && Nickname ? Nickname + sender : ''}${text}` : ''
}
