import { repeatable } from '../action'
import type { PostDetail } from '../posts/post'

/** Warnings that concern the member's fields: of extreme weather, and of the thresholds he has set. */
export interface MenuBadgeStat {
  WeatherWarningCount: number
  ExtremeWarningCount: number
  IndividualWarningCount: number
}
export const getMenuBadgeStat = repeatable<object, MenuBadgeStat>('share/v1/index', 'tarvex.index.menubadgestat.get')

/** What a newcomer has still to do. 1: follow the official account; 2: follow crops; 3: set portrait and name; 4: allow the position. */
interface NoviceTask {
  TaskTypeID: number
}
export interface TaskInfo {
  TaskList?: NoviceTask[]
  WeChatAccount?: string
  OfficalAccountUrl?: string
}
export const getTaskInfo = repeatable<object, TaskInfo>('share/v1/index', 'tarvex.index.taskinfo.get')

/** A post with a video that the editors have chosen. Only its contents say which one it is. */
export type IndexPost = Pick<PostDetail, 'PostContentList'>
export const getIndexPosts = repeatable<object, { List?: IndexPost[] }>('share/v4/share', 'tarvex.indexpost.list.get')
