import type { PostContentItem, PostDetail } from '../../api/posts/post'
import { state } from '../../store'
import { attachment } from '../../utils/pictures'

export const isFilm = ({ ContentTypeID }: PostContentItem) => Number(ContentTypeID) === 4
export const isLesson = ({ PostTypeID }: PostDetail) => Number(PostTypeID) === 3

export const textOf = ({ PostContentList }: PostDetail) =>
  PostContentList?.find(({ ContentTypeID }) => Number(ContentTypeID) === 1)?.PostContent ?? ''

export const filmUrl = (post: PostDetail, { MediaPath }: PostContentItem) =>
  isLesson(post) && MediaPath ? state.OssDomainName + MediaPath : attachment(MediaPath)
