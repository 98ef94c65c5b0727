/** The videos and recordings in the folder `media`. Durations are in seconds. */
export const media = {
  /** upright: a seedling is watered and bears tomatoes */
  'field-1.webm': { type: 'video/webm', duration: 6, width: 360, height: 640 },
  /** a tractor sows a field */
  'field-2.webm': { type: 'video/webm', duration: 6, width: 640, height: 360 },
  'voice-1.mp3': { type: 'audio/mpeg', duration: 5, words: '老师，番茄叶子发黄怎么办？' },
  'voice-2.mp3': {
    type: 'audio/mpeg',
    duration: 12,
    words: '老叶发黄，多半是缺氮。新叶发黄，多半是缺铁。先别浇水，拍张叶子背面的照片给我。'
  },
  /** the same sentences repeated, as long as a lesson */
  'lesson-1.mp3': { type: 'audio/mpeg', duration: 94, words: '老叶发黄，多半是缺氮。新叶发黄，多半是缺铁。' }
} as const

/** Videos that the app loads by a fixed name. */
export const fixedVideos: Record<string, keyof typeof media | undefined> = {
  'bingchonghai-upload.mp4': 'field-1.webm',
  'bingchonghai.mp4': 'field-2.webm',
  'bingchonghai-task.mp4': 'field-1.webm'
}

/** The invoice to download. `invoice_sheet` is its picture. */
export const documents = { 'invoice.pdf': { type: 'application/pdf' } } as const
