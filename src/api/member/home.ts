import { repeatable } from '../action'
import type { PostDetail } from '../posts/post'

/** Counts of weather warnings: `Extreme` from the weather bureaus, `Individual` by the member's own thresholds. */
export interface MenuBadgeStat {
  WeatherWarningCount: number
  ExtremeWarningCount: number
  IndividualWarningCount: number
}
export const getMenuBadgeStat = repeatable<object, MenuBadgeStat>('share/v1/index', 'tarvex.index.menubadgestat.get')

/** A step that a new member has not done yet. */
interface NoviceTask {
  /** 1 follow the official account, 2 follow crops, 3 set portrait and name, 4 share the position */
  TaskTypeID: number
}
export interface TaskInfo {
  TaskList?: NoviceTask[]
  WeChatAccount?: string
  OfficalAccountUrl?: string
}
export const getTaskInfo = repeatable<object, TaskInfo>('share/v1/index', 'tarvex.index.taskinfo.get')

/** A recommended video post. Its `PostID` is only in its contents. */
export type IndexPost = Pick<PostDetail, 'PostContentList'>
export const getIndexPosts = repeatable<object, { List?: IndexPost[] }>('share/v4/share', 'tarvex.indexpost.list.get')
