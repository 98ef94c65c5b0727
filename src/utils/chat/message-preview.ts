import type { LastMessage } from '../../api/chat/message'

/** Texts that differ between the lists. */
export interface PreviewSigns {
  /** separates the sender's name from the message; without it, the name is left out */
  sender?: string
  picture?: string
  voice?: string
  /** unit after the length of a voice message */
  seconds?: string
  /** returns the name of a card; if it is empty, there is no preview */
  card?: (CardType?: string) => string
}

/** The card names that most lists use. */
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
