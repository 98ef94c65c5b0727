/*
 * Answers the requests of a photo-collection scheme in which members apply as collectors, take on
 * crop tasks and upload pictures of diseased plants. The task list is built once at loading,
 * whereas statuses, photos and applications are kept for a World and change with the requests.
 * Review results are not stored but worked out from the sending time whenever a request needs
 * them. A member other than 1001 must apply, be approved and accept a task before adding photos to
 * it.
 */
import type { CollectorRolePrivilege } from '../../src/api/member/member'
import {
  acceptTask,
  addTaskPhotos,
  applyAsCollector,
  cancelApplication,
  cancelTask,
  deletePhotos,
  findRepeated,
  findRepeatedSamples,
  getApplication,
  getCollectorInfo,
  getPointPhotos,
  getRecordDetail,
  getRecords,
  getTaskDetail,
  getTaskPoints,
  getTasks,
  joinWaitingList,
  leaveWaitingList,
  proposeDisease,
  type StoredPhoto,
  type TaskImage,
  type TaskStatus
} from '../../src/api/farm/gather'
import { dateText } from '../../src/utils/dates'
import { cropOf } from '../content/crops'
import { collectorClaim } from './gifts'
import { answer, page, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'

/** The diseases of each crop, and the parts of the plant to photograph. */
const diseases: Record<number, [TagName: string, points: string][]> = {
  101: [
    ['番茄早疫病', '叶片 果实 茎秆'],
    ['番茄灰霉病', '叶片 果实'],
    ['番茄青枯病', '整株']
  ],
  102: [
    ['黄瓜霜霉病', '叶片正面 叶片背面'],
    ['黄瓜白粉病', '叶片']
  ],
  103: [
    ['辣椒炭疽病', '果实 叶片'],
    ['辣椒疫病', '茎基部 叶片 果实']
  ],
  201: [
    ['苹果腐烂病', '枝干'],
    ['苹果斑点落叶病', '叶片 果实']
  ],
  301: [
    ['草莓根腐病', '根部 叶片 整株'],
    ['草莓灰霉病', '果实 花']
  ],
  303: [['甜瓜细菌性叶斑病', '叶片 幼果']],
  401: [
    ['小麦条锈病', '叶片'],
    ['小麦赤霉病', '穗部 籽粒']
  ],
  402: [['稻瘟病', '叶片 穗颈 茎节']]
}
/**
 * A disease's position here gives its TagID, so inserting one shifts the IDs behind it.
 * Object.values takes integer keys in ascending order: 黄瓜霜霉病 follows the three tomato diseases at
 * index 3 and gets TagID 504.
 */
const tagNames = Object.values(diseases)
  .flat()
  .map(([TagName]) => TagName)
const target = 20

/** The tasks: crop, collectors needed, collectors found, length of the waiting list, and days until the end. */
const tasks = (
  [
    [101, 5, 2, 0, 6],
    [301, 4, 1, 0, 0],
    [303, 3, 3, 2, 9],
    [102, 6, 5, 0, 1],
    [101, 4, 3, 0, -20],
    [201, 3, 1, 0, -4],
    [103, 5, 1, 0, 12],
    [401, 8, 3, 0, 15],
    [402, 2, 2, 1, 10],
    [102, 5, 0, 0, 20],
    [201, 6, 2, 0, 18],
    [303, 4, 1, 0, 14],
    [301, 5, 2, 0, 25],
    [103, 3, 0, 0, 22],
    [401, 6, 4, 0, 30],
    [402, 5, 1, 0, 28],
    [101, 8, 6, 0, 16],
    [102, 3, 1, 0, 24]
  ] as const
).map(([CategoryID, NeedCollectorCount, collectors, waiting, daysLeft], index) => {
  // The seeded statuses and photos below refer to these IDs, so inserting a row before the end
  // would attach them to other tasks.
  const CollectTaskID = 3001 + index
  const tags = diseases[CategoryID]!.map(([TagName, places]) => ({
    TagID: 501 + tagNames.indexOf(TagName),
    TagName,
    places: places.split(' ')
  }))
  // Numbers the points of a task across its diseases. Task 3001 has 3 + 2 + 1 points, so its
  // TaskTagIDs run from 300100 to 300105 and NeedImageCount is 6 * 20 = 120. Code below divides by
  // 100 to get back to the task, which holds up to 100 points.
  const points = tags
    .flatMap(({ places, ...tag }) => places.map(CollectPointName => ({ ...tag, CollectPointName })))
    .map((point, at) => ({ ...point, TaskTagID: CollectTaskID * 100 + at }))
  return {
    CollectTaskID,
    crop: cropOf(CategoryID)!,
    NeedCollectorCount,
    collectors,
    waiting,
    daysLeft,
    tags,
    points,
    NeedImageCount: points.length * target
  }
})
type Task = (typeof tasks)[number]
/**
 * Counted from the present moment on each call, so the periods move with the calendar and a task
 * comes no nearer to its end.
 */
const day = (fromNow: number) => dateText(new Date(Date.now() + fromNow * 86400000))
const periodOf = ({ daysLeft }: Task) => ({ StartDate: day(daysLeft - 30), EndDate: day(daysLeft) })
const taskOf = (id: number | string) => {
  const task = tasks.find(({ CollectTaskID }) => CollectTaskID === Number(id))
  if (!task) throw refuse('任务不存在')
  return task
}

/** The status of tasks for the members who have joined them. A key consists of `MemberID` and `CollectTaskID`. */
const statuses = perWorld(
  () =>
    new Map<string, TaskStatus>([
      ['1001 3001', 'InProgress'],
      ['1001 3002', 'InProgress'],
      ['1001 3003', 'Waitlisted'],
      ['1001 3004', 'UnderReview'],
      ['1001 3005', 'Completed'],
      ['1001 3006', 'Cancelled']
    ])
)
/**
 * Without a MemberID the key begins with 0, which no seeded status has, so statusOf then goes by
 * the number of collectors.
 */
const keyOf = (MemberID: number | undefined, { CollectTaskID }: Task) => `${MemberID ?? 0} ${CollectTaskID}`
const countMembers = (world: World, task: Task, status: TaskStatus) =>
  [...statuses(world)].filter(([key, held]) => held === status && key.endsWith(` ${task.CollectTaskID}`)).length
const collectorCount = (world: World, task: Task) => task.collectors + countMembers(world, task, 'InProgress')
/**
 * A member's stored status wins; otherwise the free places decide. Task 3003 has 3 of 3
 * collectors, so it is Full for members without a status there, while 1001 sees Waitlisted. A task
 * filled by members turns Pending again when one of them cancels.
 */
const statusOf = (world: World, task: Task, MemberID?: number): TaskStatus =>
  statuses(world).get(keyOf(MemberID, task)) ??
  (collectorCount(world, task) < task.NeedCollectorCount ? 'Pending' : 'Full')
/**
 * An empty or missing keyword matches every task, because any string includes the empty one.
 */
const hasKeyword = ({ CollectTaskID, crop, tags }: Task, Keywords = '') =>
  [CollectTaskID, crop.CategoryName, ...tags.map(({ TagName }) => TagName)].some(text =>
    String(text).includes(Keywords)
  )

/** How long the review of a photo or an application takes, in milliseconds. */
const reviewWithin = 4000
/**
 * No timer runs; the result changes by itself once the time has passed. A sentAt of 0, as in the
 * seeded photos, counts as reviewed from the start.
 */
const isReviewed = ({ sentAt }: { sentAt: number }) => Date.now() >= sentAt + reviewWithin

interface Photo extends StoredPhoto {
  TaskImageID: number
  MemberID: number
  TaskTagID: number
  sentAt: number
}
/** Returns 1 for a photo under review, 2 for an accepted and 3 for a rejected one. Every fourth photo is rejected. */
const reviewOf = (photo: Photo) => (!isReviewed(photo) ? 1 : photo.TaskImageID % 4 === 0 ? 3 : 2)
/**
 * Seeds photos 1 to 27 for member 1001. The list must stay in ascending order of TaskImageID,
 * because addTaskPhotos numbers new photos from the last entry. The picture follows from the
 * point: 300101 % 50 is 1, so its three photos use specimens 1 to 3.
 */
const photos = perWorld(() =>
  (
    [
      [300100, 5],
      [300101, 3],
      [300103, 1],
      [300400, 6],
      [300500, 8],
      [300502, 4]
    ] as const
  )
    .flatMap(([TaskTagID, count]) =>
      Array.from({ length: count }, (_, index) => ({ TaskTagID, n: (TaskTagID % 50) + index }))
    )
    .map(({ TaskTagID, n }, index): Photo => ({
      TaskImageID: 1 + index,
      MemberID: 1001,
      TaskTagID,
      sentAt: 0,
      OriginalImageHash: `sample-${index}`,
      ThumbImagePath: `photo/specimen-${n}-300x300.jpg`,
      OriginalImagePath: `photo/specimen-${n}-1200x1200.jpg`
    }))
)
const asImage = (photo: Photo): TaskImage => ({
  TaskImageID: photo.TaskImageID,
  ThumbImagePath: photo.ThumbImagePath,
  OriginalImagePath: photo.OriginalImagePath,
  TaskImageStatusID: reviewOf(photo)
})
/**
 * Returns a new array with the stored objects themselves, which drop relies on. An undefined
 * MemberID matches no photo, so the result is empty.
 */
const photosOf = (world: World, MemberID: number | undefined, isWanted: (photo: Photo) => boolean = () => true) =>
  photos(world).filter(photo => photo.MemberID === MemberID && isWanted(photo))
const isOf =
  ({ CollectTaskID }: Task) =>
  ({ TaskTagID }: Photo) =>
    Math.floor(TaskTagID / 100) === CollectTaskID
const countAdopted = (list: Photo[]) => list.filter(photo => reviewOf(photo) === 2).length

/**
 * Sums up one point for one member, and addTaskPhotos takes its limit from here. One member may
 * send half of the target, and rejected photos free their place: at 300100 member 1001 starts with
 * photos 1 to 5, of which 4 is rejected, so 10 - 4 = 6 more may follow.
 */
function pointInfo(
  world: World,
  MemberID: number | undefined,
  { TaskTagID, CollectPointName }: Task['points'][number]
) {
  const sent = photosOf(world, MemberID, photo => photo.TaskTagID === TaskTagID)
  return {
    TaskTagID,
    CollectPointName,
    CollectImageCount: sent.length,
    AllCount: sent.length,
    VerifyCount: countAdopted(sent),
    TaskImageList: sent.map(asImage),
    CanUploadImageCount: Math.max(0, target / 2 - sent.filter(photo => reviewOf(photo) !== 3).length)
  }
}
const groupsOf = (world: World, MemberID: number, { tags, points }: Task) =>
  tags.map(({ TagID, TagName }) => ({
    TagInfo: { TagID, TagName },
    CollectPointList: points
      .filter(point => point.TagID === TagID)
      .map(point => ({ CollectPointInfo: pointInfo(world, MemberID, point) }))
  }))

interface Sent {
  pictures: StoredPhoto[]
  sentAt: number
  isCancelled?: boolean
}
const applications = perWorld(() => new Map<number, Sent>())
/**
 * Returns 1 for an application under review, 2 if approved, 3 if rejected, 4 if cancelled. Approval needs six photos.
 */
const applicationStatus = (sent: Sent) =>
  sent.isCancelled ? 4 : !isReviewed(sent) ? 1 : sent.pictures.length < 6 ? 3 : 2
/**
 * Returns 0 for a member who is not a collector, which callers test as false. Member 1001 needs no
 * application; an approved applicant such as 1002 gets 5000 + 1002 = 6002 as soon as the review
 * time is over.
 */
function collectorOf(world: World, MemberID: number): number {
  const sent = applications(world).get(MemberID)
  return MemberID === 1001 ? 61 : sent && applicationStatus(sent) === 2 ? 5000 + MemberID : 0
}
/** What a member may do in the photo collection. The farmer 1001 is a collector; the others get a popup that invites them. */
export function collectorRights(world: World, MemberID: number): Partial<CollectorRolePrivilege> {
  const CollectorID = collectorOf(world, MemberID)
  return {
    IsCollectorRequired: 1,
    IsShowCollectorBanner: 1,
    IsShowCollectorTask: 1,
    ...(CollectorID
      ? { CollectorID, CollectorRoleName: '采集员', IsShowCollectorPopup: 0 }
      : { IsShowCollectorPopup: 1 })
  }
}

answer(getCollectorInfo, (_params, { world, visitor }) => {
  const sent = visitor && applications(world).get(visitor.MemberID)
  return {
    ...(sent && { CollectorApplyDetail: { CollectorApplyStatusID: applicationStatus(sent) } }),
    MemberIdentity:
      visitor && collectorOf(world, visitor.MemberID)
        ? { HasRewardGoods: 1, CoreOrderID: collectorClaim(world, visitor.MemberID) }
        : { HasRewardGoods: 0, CoreOrderID: 0 }
  }
})

/**
 * StatusType is one member's view, while the counts add this world's members to the fixed numbers:
 * task 3003 starts with 2 + 1 = 3 waiting.
 */
const asTask = (world: World, task: Task, MemberID?: number) => ({
  CollectTaskID: task.CollectTaskID,
  StatusType: statusOf(world, task, MemberID),
  CategoryName: task.crop.CategoryName,
  CategoryIconPath: task.crop.IconPath,
  NeedImageCount: task.NeedImageCount,
  NeedCollectorCount: task.NeedCollectorCount,
  RealCollectorCount: collectorCount(world, task),
  AlternateCollectorCount: task.waiting + countMembers(world, task, 'Waitlisted'),
  ...periodOf(task)
})
answer(getTasks, ({ PageID, Keywords, StatusType }, { world, visitor }) => {
  // The status must be worked out for the member before it can be filtered, and paging comes last
  // so that pages are cut from the filtered list.
  const found = tasks.filter(task => hasKeyword(task, Keywords)).map(task => asTask(world, task, visitor?.MemberID))
  return {
    CollectTaskList: page(
      found.filter(task => !StatusType || task.StatusType === StatusType),
      PageID
    )
  }
})
answer(getTaskDetail, ({ CollectTaskID }, { world, visitor }) => {
  const task = taskOf(CollectTaskID)
  const sent = photosOf(world, visitor?.MemberID, isOf(task))
  return {
    TaskDetail: {
      ...asTask(world, task, visitor?.MemberID),
      CategoryID: task.crop.CategoryID,
      CollectImageCount: sent.length,
      AdoptImageCount: countAdopted(sent)
    },
    TaskTagList: task.points.map(point => {
      const { CollectImageCount, CanUploadImageCount, VerifyCount } = pointInfo(world, visitor?.MemberID, point)
      return {
        TagID: point.TagID,
        TagName: point.TagName,
        CollectPointName: point.CollectPointName,
        NeedImageCount: target,
        TargetImageCount: target / 2,
        CollectImageCount,
        CanUploadImageCount,
        AdoptImageCount: VerifyCount
      }
    })
  }
})

/** Adds a collector to a task or to its waiting list. Refuses members who are not collectors. */
function joinTask(
  world: World,
  MemberID: number,
  CollectTaskID: number | string,
  status: TaskStatus
): { CollectorID: number } {
  const task = taskOf(CollectTaskID)
  const no = (text: string, Reason = '') => refuse(text, Reason, 20001)
  const CollectorID = collectorOf(world, MemberID)
  // Members who have applied get a different reason from those who never did, even if their
  // application was rejected or cancelled.
  if (!CollectorID)
    throw applications(world).has(MemberID)
      ? no('申请尚未通过', 'CollectorApplyStatus_Is_NotPass')
      : no('请先申请成为采集员', 'MustCollectorCanReceiveTask_Is_Open')
  const current = statusOf(world, task, MemberID)
  // Must precede the general check below, which would also catch a full task but without this
  // specific reason.
  if (status === 'InProgress' && current === 'Full') throw no('接单人数已满', 'TaskRealCollector_Is_Full')
  // Accepting needs Pending and queueing needs Full. A stored status is neither, so a task cannot
  // be accepted twice, a cancelled one cannot be taken up again, and a waiting member must leave
  // the list before accepting.
  if (current !== (status === 'InProgress' ? 'Pending' : 'Full')) throw no('该任务的状态已变化，请刷新后重试')
  // Affects other members too: task 3004 starts with 5 of 6 collectors, so once a member accepts
  // it, those without a status there see Full.
  statuses(world).set(keyOf(MemberID, task), status)
  return { CollectorID }
}
answer(acceptTask, ({ CollectTaskID }, { world, member }) =>
  joinTask(world, member.MemberID, CollectTaskID, 'InProgress')
)
answer(joinWaitingList, ({ CollectTaskID }, { world, member }) =>
  joinTask(world, member.MemberID, CollectTaskID, 'Waitlisted')
)
answer(cancelTask, ({ CollectTaskID }, { world, member }) => {
  const task = taskOf(CollectTaskID)
  if (statusOf(world, task, member.MemberID) !== 'InProgress') throw refuse('该任务不能取消')
  // Kept as Cancelled instead of being deleted, so joinTask refuses a second attempt. The member
  // no longer counts as a collector, which frees the place.
  statuses(world).set(keyOf(member.MemberID, task), 'Cancelled')
  drop(world, photosOf(world, member.MemberID, isOf(task)))
})
answer(leaveWaitingList, ({ CollectTaskID }, { world, member }) => {
  const task = taskOf(CollectTaskID)
  if (statusOf(world, task, member.MemberID) !== 'Waitlisted') throw refuse('您不在候补名单中')
  // Without an entry statusOf falls back to Pending or Full, so the member may accept or queue
  // again.
  statuses(world).delete(keyOf(member.MemberID, task))
})

answer(getTaskPoints, ({ CollectTaskID, Keyword = '' }, { world, member }) => {
  const task = taskOf(CollectTaskID)
  const List = groupsOf(world, member.MemberID, task)
  return {
    CollectTaskDetail: { IconPath: task.crop.IconPath, CategoryName: task.crop.CategoryName },
    TagList: List.map(({ TagInfo }) => TagInfo).filter(({ TagName }) => TagName.includes(Keyword)),
    List
  }
})
const repeatedOf = (known: StoredPhoto[], digests: string[]) =>
  digests.filter(digest => known.some(({ OriginalImageHash }) => OriginalImageHash === digest))
answer(findRepeated, ({ OriginalImageHashList }, { world, member }) => ({
  RepeatedImageHashList: repeatedOf(photosOf(world, member.MemberID), OriginalImageHashList)
}))
answer(addTaskPhotos, ({ CollectTaskID, ImageList }, { world, member: { MemberID } }) => {
  const task = taskOf(CollectTaskID)
  if (statusOf(world, task, MemberID) !== 'InProgress') throw refuse('任务已结束，不能再上传照片')
  // Checks the whole request before the second loop stores anything, so a refusal leaves the
  // photos as they were. A point of another task is refused with the same message.
  for (const { TaskTagID, ImageList: added } of ImageList) {
    const point = task.points.find(each => each.TaskTagID === Number(TaskTagID))
    if (!point || added.length > pointInfo(world, MemberID, point).CanUploadImageCount)
      throw refuse('照片数量超出剩余可传数量')
  }
  const all = photos(world)
  // The new ID is one above that of the last entry, or 1 in an empty list. The first upload after
  // the 27 seeded photos gets 28, and as 28 % 4 is 0, its review ends in rejection.
  for (const { TaskTagID, ImageList: added } of ImageList)
    for (const photo of added)
      all.push({ ...photo, TaskTagID, MemberID, sentAt: Date.now(), TaskImageID: (all.at(-1)?.TaskImageID ?? 0) + 1 })
})

const statusNames = { InProgress: [2, '执行中'], UnderReview: [3, '审核中'], Completed: [4, '已完成'] } as const
/**
 * Returns one record or an empty array for a status without an entry in statusNames, such as
 * Waitlisted or Cancelled. This lets flatMap skip those tasks and single-task handlers test the
 * first element.
 */
const recordOf = (world: World, task: Task, MemberID: number) => {
  const status = statusOf(world, task, MemberID)
  if (!(status in statusNames)) return []
  const [CollectTaskStatusID, CollectTaskStatus] = statusNames[status as keyof typeof statusNames]
  const sent = photosOf(world, MemberID, isOf(task))
  return [
    {
      CollectTaskID: task.CollectTaskID,
      CollectTaskStatusID,
      CollectTaskStatus,
      IconPath: task.crop.IconPath,
      CategoryName: task.crop.CategoryName,
      StartDate: periodOf(task).StartDate,
      CollectImageCount: sent.length,
      AdoptImageCount: countAdopted(sent),
      TaskImageList: sent.map(asImage)
    }
  ]
}
answer(getRecords, ({ PageID, Keywords, ShowCollectTaskStatusID }, { world, member: { MemberID } }) => {
  // Translates the chosen filter into a status: 1 becomes 2 for tasks in progress and 2 becomes 4
  // for completed ones. With 0 or a missing value, wanted is falsy and the records stay
  // unfiltered.
  const wanted = [0, 2, 4][Number(ShowCollectTaskStatusID)]
  const sent = photosOf(world, MemberID)
  return {
    Detail: { AllCount: sent.length, VerifyCount: countAdopted(sent) },
    List: page(
      tasks
        .filter(task => hasKeyword(task, Keywords))
        .flatMap(task => recordOf(world, task, MemberID))
        .filter(({ CollectTaskStatusID }) => !wanted || CollectTaskStatusID === wanted),
      PageID
    )
  }
})
answer(getRecordDetail, ({ CollectTaskID }, { world, member: { MemberID } }) => {
  const task = taskOf(CollectTaskID)
  const [record] = recordOf(world, task, MemberID)
  if (!record) throw refuse('您没有接过该任务')
  const {
    CollectTaskStatusID,
    IconPath,
    CategoryName,
    StartDate,
    CollectImageCount: AllCount,
    AdoptImageCount: VerifyCount
  } = record
  // Lists only diseases with at least one photo. For member 1001, task 3001 starts with two of its
  // three groups, as 番茄青枯病 has none.
  return {
    CollectTaskDetail: {
      CollectTaskID: task.CollectTaskID,
      CollectTaskStatusID,
      IconPath,
      CategoryName,
      StartDate,
      CategoryID: task.crop.CategoryID,
      NeedImageCount: task.NeedImageCount,
      AllCount,
      VerifyCount
    },
    List: groupsOf(world, MemberID, task).filter(({ CollectPointList }) =>
      CollectPointList.some(({ CollectPointInfo }) => CollectPointInfo.AllCount)
    )
  }
})

answer(getPointPhotos, ({ TaskTagID, TaskImageStatusID }, { world, member: { MemberID } }) => {
  // The request names only the point, so the task is read from its ID: 300103 leads to 3001.
  const task = taskOf(Math.floor(Number(TaskTagID) / 100))
  const point = task.points.find(each => each.TaskTagID === Number(TaskTagID))
  const [record] = recordOf(world, task, MemberID)
  if (!point || !record) throw refuse('您没有接过该任务')
  const List = pointInfo(world, MemberID, point).TaskImageList
  // Status 0 counts the whole list, the others one review result each. Point 300100 starts with 5,
  // 0, 4 and 1. The requested status limits only List below.
  const [AllImageCount, WaitImageCount, AdoptImageCount, RejectImageCount] = [0, 1, 2, 3].map(
    status => List.filter(photo => !status || photo.TaskImageStatusID === status).length
  ) as [number, number, number, number]
  return {
    TaskTagInfo: {
      TagID: point.TagID,
      TagName: point.TagName,
      CollectPointName: point.CollectPointName,
      AllImageCount,
      WaitImageCount,
      AdoptImageCount,
      RejectImageCount
    },
    CollectTaskInfo: { CollectTaskID: task.CollectTaskID, CollectTaskStatusID: record.CollectTaskStatusID },
    List: List.filter(photo => !Number(TaskImageStatusID) || photo.TaskImageStatusID === Number(TaskImageStatusID))
  }
})
/**
 * Changes the world's array in place, since photos(world) must go on returning it. The argument
 * has to hold the stored objects, as photosOf returns them: indexOf compares by identity, and for
 * a copy its -1 would make splice remove the last photo.
 */
function drop(world: World, removed: Photo[]): void {
  const all = photos(world)
  for (const photo of removed) all.splice(all.indexOf(photo), 1)
}
answer(deletePhotos, ({ TaskImageIDList }, { world, member }) => {
  const removed = photosOf(world, member.MemberID, photo => TaskImageIDList.map(Number).includes(photo.TaskImageID))
  // One accepted photo refuses the whole request, and nothing has been removed by then.
  if (removed.some(photo => reviewOf(photo) === 2)) throw refuse('已通过的照片不能删除')
  drop(world, removed)
  return true
})
answer(proposeDisease, ({ CategoryID, TagName }) => {
  if (!cropOf(CategoryID) || !TagName) throw refuse('请输入遇到的病虫害名称')
})

answer(findRepeatedSamples, ({ OriginalImageHashList }, { world, member }) => ({
  RepeatedImageHashList: repeatedOf(
    [...photosOf(world, member.MemberID), ...(applications(world).get(member.MemberID)?.pictures ?? [])],
    OriginalImageHashList
  )
}))
answer(applyAsCollector, ({ ApplyImageList }, { world, member }) => {
  const earlier = applications(world).get(member.MemberID)
  // Below 3 means under review or approved. After a rejection or cancellation a new application
  // replaces the earlier one and starts its own review.
  if (earlier && applicationStatus(earlier) < 3) throw refuse('您已提交过申请，请勿重复提交')
  applications(world).set(member.MemberID, { pictures: ApplyImageList, sentAt: Date.now() })
})
answer(getApplication, (_params, { world, member }) => {
  const sent = applications(world).get(member.MemberID)
  if (!sent) return {}
  // Computed once, so that status and reason agree even if the review ends in between.
  const CollectorApplyStatusID = applicationStatus(sent)
  return {
    ApplyDetail: {
      CollectorApplyStatusID,
      Reason: CollectorApplyStatusID === 3 ? '样片太少，看不清病斑。请补拍叶片正面和背面' : ''
    },
    ApplyImageList: sent.pictures
  }
})
answer(cancelApplication, (_params, { world, member }) => {
  const sent = applications(world).get(member.MemberID)
  if (!sent || applicationStatus(sent) !== 1) throw refuse('申请已审核，不能取消')
  // Changes the object held in the map, so it need not be set again. Its pictures stay there and
  // still count for findRepeatedSamples.
  sent.isCancelled = true
})
