/*
 * Holds a sample conversation of ten lines, repeated for four weeks into a flat list of 40, and
 * some stock replies. In weeks two to four the first line is replaced, so week two opens with 第2次.
 */
import type { MessageBody } from '../../src/api/chat/message'

/** A message of an older consultation. A "card" recommends an item. */
type Line = { by: 'farmer' | 'teacher'; seconds?: number; words?: string } & Pick<MessageBody, 'format' | 'body'> &
  Partial<MessageBody>
const text = (by: Line['by'], body: string): Line => ({ by, format: 'text', body })

/**
 * The first entry must stay a farmer's text, because `olderTurns` swaps its body alone and keeps
 * the rest. The other lines are the same objects in every week, so a change to one shows in four
 * places.
 */
const turns: Line[] = [
  text('farmer', '周教授您好，我家葡萄叶子上长了褐色的斑，是什么病？'),
  { by: 'farmer', format: 'picture', body: 'photo/grape-3.jpg' },
  text('teacher', '看着像霜霉病。叶子背面有没有白色的霉层？'),
  text('farmer', '有，翻过来一层白毛。'),
  {
    by: 'teacher',
    format: 'audio',
    body: 'audio/voice-2.mp3',
    seconds: 12,
    words: '老叶发黄，多半是缺氮。新叶发黄，多半是缺铁。'
  },
  text('teacher', '先把病叶摘掉，带出园子烧了，别留在地里。'),
  { by: 'farmer', format: 'video', body: 'video/field-1.webm', ThumbImagePath: 'photo/grape-2.jpg', seconds: 6 },
  text('teacher', '棚里湿度太大，早上拉开风口放半小时的湿气。'),
  { by: 'teacher', format: 'card', body: '' },
  text('farmer', '好的，我明天就去办，谢谢教授！')
]

/** The same conversation once a week, for four weeks. */
export const olderTurns: Line[] = Array.from({ length: 4 }, (_, week) =>
  turns.map((line, place) =>
    place === 0 && week ? { ...line, body: `教授，我又来了，第${week + 1}次打药后是这样的。` } : line
  )
).flat()

export const answers = [
  '收到，我看一下。您这块地上一次浇水是哪天？',
  '拍一张叶子背面的照片给我，越清楚越好。',
  '先停两天水，把下面的老叶打掉，通通风再看。',
  '这个季节要小心早晚温差，晚上记得关好风口。'
]
