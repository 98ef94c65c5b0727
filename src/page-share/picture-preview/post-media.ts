import type { PostContentItem, PostDetail } from '../../api/posts/post'
import { state } from '../../store'
import { attachment } from '../../utils/pictures'
import { slidesOf } from '../../utils/posts/open-post'

export const isVideo = ({ ContentTypeID }: PostContentItem) => ContentTypeID === 4
export const isLesson = ({ PostTypeID }: PostDetail) => PostTypeID === 3

/** Returns the object that stores how far a slide has played: the post for its first video, the video itself for others. */
export const positionOf = (post: PostDetail, index: number): { MediaPlayPosition: number } =>
  slidesOf(post).slice(0, index).some(isVideo) ? slidesOf(post)[index]! : post

export const textOf = ({ PostContentList }: PostDetail) =>
  PostContentList?.find(({ ContentTypeID }) => ContentTypeID === 1)?.PostContent ?? ''

export const videoUrl = (post: PostDetail, { MediaPath }: PostContentItem) =>
  isLesson(post) && MediaPath ? state.OssDomainName + MediaPath : attachment(MediaPath)
