import { action, repeatable } from '../action'

/** Photo collection: members photograph crop diseases. */

const tasks = 'share/v1/collecttask'
const collectors = 'share/v1/collector'
const applications = 'share/v1/collectorapply'

/** The state of a task for the member. */
export type TaskStatus = 'Pending' | 'Full' | 'Waitlisted' | 'InProgress' | 'UnderReview' | 'Completed' | 'Cancelled'
export interface CollectTask {
  CollectTaskID: number
  StatusType: TaskStatus
  CategoryName: string
  CategoryIconPath: string
  NeedImageCount: number
  NeedCollectorCount: number
  RealCollectorCount: number
  /** members on its waiting list */
  AlternateCollectorCount: number
  StartDate: string
  EndDate: string
}
export const getTasks = repeatable<
  { PageID: number; Keywords: string; StatusType: TaskStatus | '' },
  { CollectTaskList?: CollectTask[] }
>(tasks, 'tarvex.collect.task.list.get')

export interface TaskDetail extends Omit<CollectTask, 'AlternateCollectorCount'> {
  CategoryID: number
  CollectImageCount: number
  AdoptImageCount: number
}
/** A disease at one collection point, which is a part of the plant. The list is sorted by disease. */
export interface TaskTag {
  TagID: number
  TagName: string
  CollectPointName: string
  NeedImageCount: number
  TargetImageCount: number
  CollectImageCount: number
  CanUploadImageCount: number
  AdoptImageCount: number
}
export const getTaskDetail = repeatable<TaskRef, { TaskDetail?: TaskDetail; TaskTagList?: TaskTag[] }>(
  tasks,
  'tarvex.collect.task.detail.get'
)

export interface TaskRef {
  CollectTaskID: number | string
}
/** Accepts a task. The first one gives the member a `CollectorID`. */
export const acceptTask = action<TaskRef, { CollectorID?: number }>(tasks, 'tarvex.collect.task.accept')
export const joinWaitingList = action<TaskRef, { CollectorID?: number }>(tasks, 'tarvex.collect.task.backup.accept')
export const cancelTask = repeatable<TaskRef>(tasks, 'tarvex.collect.task.cancel')
export const leaveWaitingList = repeatable<TaskRef>(tasks, 'tarvex.collect.task.backup.cancel')

export interface CollectorInfoData {
  /** 1 under review, 3 rejected, 4 open to a new application */
  CollectorApplyDetail?: { CollectorApplyStatusID: number }
  /** `HasRewardGoods` 1: there are gifts to claim; `CoreOrderID`: the order of the claim, or 0 */
  MemberIdentity?: { HasRewardGoods: number; CoreOrderID: number }
}
export const getCollectorInfo = repeatable<object, CollectorInfoData>(collectors, 'tarvex.collector.info.get')

/** Requests about photos contain the member's `CollectorID`, if there is one yet. */
interface AsCollector {
  CollectorID?: number
}

export interface DiseaseTag {
  TagID: number
  TagName: string
}
export interface CollectPoint {
  TaskTagID: number
  CollectPointName: string
  CanUploadImageCount: number
  CollectImageCount: number
}
export interface DiseaseGroup<Point = CollectPoint> {
  TagInfo: DiseaseTag
  CollectPointList?: { CollectPointInfo: Point }[]
}
export interface TaskPhotoData {
  CollectTaskDetail?: { IconPath: string; CategoryName: string }
  TagList?: DiseaseTag[]
  List?: DiseaseGroup[]
}
export const getTaskPoints = repeatable<AsCollector & TaskRef & { Keyword?: string }, TaskPhotoData>(
  collectors,
  'tarvex.collect.taskimages.select'
)

/** Returns the hashes of photos that the service already has. Hashes are MD5 in hexadecimal. */
export const findRepeated = repeatable<{ OriginalImageHashList: string[] }, { RepeatedImageHashList?: string[] }>(
  collectors,
  'tarvex.collect.taskimages.verify'
)
export interface StoredPhoto {
  ThumbImagePath: string
  OriginalImagePath: string
  OriginalImageHash: string
}
export const addTaskPhotos = action<
  AsCollector & TaskRef & { ImageList: { TaskTagID: number; ImageList: StoredPhoto[] }[] }
>(collectors, 'tarvex.collect.taskimages.add')

/** `TaskImageStatusID` 2 accepted, 3 rejected, otherwise under review */
export interface TaskImage {
  TaskImageID: number
  ThumbImagePath: string
  OriginalImagePath: string
  TaskImageStatusID: number
}
/** `CollectTaskStatusID` 2 in progress, 4 and 5 completed */
export interface CollectRecord {
  CollectTaskID: number
  CollectTaskStatusID: number
  CollectTaskStatus: string
  StartDate: string
  IconPath: string
  CategoryName: string
  CollectImageCount: number
  AdoptImageCount: number
  TaskImageList?: TaskImage[]
}
/** `ShowCollectTaskStatusID` 0 all, 1 in progress, 2 completed. `Detail` counts all photos of the member. */
export const getRecords = repeatable<
  AsCollector & { PageID: number; Keywords: string; ShowCollectTaskStatusID: number },
  { Detail?: { AllCount: number; VerifyCount: number }; List?: CollectRecord[] }
>(collectors, 'tarvex.collect.record.list.get')

interface PhotoCounts {
  AllCount: number
  /** accepted photos */
  VerifyCount: number
}
interface RecordTask
  extends
    PhotoCounts,
    Pick<CollectRecord, 'CollectTaskID' | 'CollectTaskStatusID' | 'IconPath' | 'CategoryName' | 'StartDate'> {
  CategoryID: number
  NeedImageCount: number
}
export interface RecordPoint extends CollectPoint, PhotoCounts {
  TaskImageList?: TaskImage[]
}
export interface RecordDetail {
  CollectTaskDetail?: RecordTask
  List?: DiseaseGroup<RecordPoint>[]
}
export const getRecordDetail = repeatable<AsCollector & TaskRef, RecordDetail>(
  collectors,
  'tarvex.collect.record.detail.get'
)

export interface PointPhotos {
  TaskTagInfo?: DiseaseTag & {
    CollectPointName: string
    AllImageCount: number
    WaitImageCount: number
    AdoptImageCount: number
    RejectImageCount: number
  }
  CollectTaskInfo?: Pick<CollectRecord, 'CollectTaskID' | 'CollectTaskStatusID'>
  List?: TaskImage[]
}
/** `TaskImageStatusID` 0 all, 1 under review, 2 accepted, 3 rejected */
export const getPointPhotos = repeatable<
  AsCollector & { TaskTagID: number | string; TaskImageStatusID: number },
  PointPhotos
>(collectors, 'tarvex.collect.taskimages.get')
export const deletePhotos = repeatable<AsCollector & { TaskImageIDList: number[] }, boolean>(
  collectors,
  'tarvex.taskimge.delete'
)

/** Suggests a disease that is missing in a task. */
export const proposeDisease = action<{ CategoryID: number | string; TagName: string }>(collectors, 'tarvex.tag.apply')

/** Returns the hashes of sample photos that the service already has. */
export const findRepeatedSamples = repeatable<
  { MemberID?: number; OriginalImageHashList: string[] },
  { RepeatedImageHashList?: string[] }
>(applications, 'tarvex.apply.image.hash.verify')
export const applyAsCollector = action<{
  DevicePlatform: string
  DeviceModel: string
  DeviceBrand: string | number
  ApplyImageList: StoredPhoto[]
}>(applications, 'tarvex.collector.apply.add')
export interface Application {
  ApplyDetail?: { CollectorApplyStatusID: number; Reason?: string }
  ApplyImageList?: Pick<StoredPhoto, 'ThumbImagePath' | 'OriginalImagePath'>[]
}
export const getApplication = repeatable<object, Application>(applications, 'tarvex.collector.apply.detail.get')
export const cancelApplication = repeatable(applications, 'tarvex.collector.apply.cancel')
