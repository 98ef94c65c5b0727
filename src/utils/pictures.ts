import { state } from '../store'

/** Addresses of pictures. Before the theme has arrived they are empty, and nothing is drawn. */
export const staticImage = (name: string) => state.staticImageUrl && state.staticImageUrl + name
export const themeImage = (name: string) => state.themeImageUrl && state.themeImageUrl + name
/** A file that the service names by its relative path. */
export const attachment = (path?: string | null) =>
  path && state.AttachmentDomainName ? state.AttachmentDomainName + path : ''

/** An icon of the weather or of a notice: their paths have an address of their own. */
export const noticeIcon = (path?: string) =>
  path && state.staticMessageCenterImgeUrl ? state.staticMessageCenterImgeUrl + path : ''

/** A member's picture, or the one that stands for a missing picture. */
export function ImgDefault(path?: string | null): string {
  return path ? attachment(path) : staticImage('user_default.jpg')
}

/** Whether a file that the service names is a video. */
export const isVideoPath = (path: string) => /\.(mp4|mov|webm)\b/i.test(path)
