import { state } from '../store'

// These functions return an empty address until the theme has been loaded.

export const staticImage = (name: string) => state.staticImageUrl && state.staticImageUrl + name
export const themeImage = (name: string) => state.themeImageUrl && state.themeImageUrl + name
/** Returns the address of a file that the service names by a relative path. */
export const attachment = (path?: string | null) =>
  path && state.AttachmentDomainName ? state.AttachmentDomainName + path : ''

/** Returns the address of a video that is shown as a picture. Web views and iPhones show none without a start time. */
export const videoPicture = (path: string) => attachment(`${path}#t=0.1`)

/** Returns the address of a weather or notice icon. These icons have a base address of their own. */
export const noticeIcon = (path?: string) =>
  path && state.staticMessageCenterImgeUrl ? state.staticMessageCenterImgeUrl + path : ''

/** Returns the address of a member's picture, or of the default picture. */
export function ImgDefault(path?: string | null): string {
  return path ? attachment(path) : staticImage('user_default.jpg')
}

export const isVideoPath = (path: string) => /\.(mp4|mov|webm)\b/i.test(path)
