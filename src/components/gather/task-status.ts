import type { DiseaseGroup, TaskStatus } from '../../api/farm/gather'

/** Names and colours, in the order of the list's tabs. */
export const taskStatuses: Record<TaskStatus, [name: string, colour: string]> = {
  Pending: ['待接单', '#FF5252'],
  Full: ['已满员', '#888'],
  Waitlisted: ['候补中', '#F4851A'],
  InProgress: ['执行中', '#F4851A'],
  UnderReview: ['审核中', '#F4851A'],
  Completed: ['已完成', '#32B16C'],
  Cancelled: ['已取消', '#888']
}
export const taskStatus = (StatusType?: TaskStatus) => taskStatuses[StatusType!] ?? ['', '#333']

/** Returns the collection points of a disease, without incomplete records. */
export const pointsOf = <Point>(group?: DiseaseGroup<Point>): Point[] =>
  (group?.CollectPointList ?? []).flatMap(entry => entry?.CollectPointInfo ?? [])

// The records of collectors have numbers instead of the names above.
export const isInProgress = (CollectTaskStatusID?: number | string) => CollectTaskStatusID === 2
export const isCompleted = (CollectTaskStatusID?: number | string) => [4, 5].includes(Number(CollectTaskStatusID))
