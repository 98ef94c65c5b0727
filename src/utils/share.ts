export interface ShareInfo {
  provider?: string
  scene?: 'WXSceneSession' | 'WXSceneTimeline'
  type?: number
  title?: string
  summary?: string
  imageUrl?: string
  href?: string
  miniProgram?: { path?: string }
}
export function $appShare(_info: ShareInfo): void {}
