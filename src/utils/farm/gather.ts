import type { CollectorRolePrivilege, MemberBasicInfo } from '../../api/member/member'
import { open } from '../../platform/pages'
import { getStorage } from '../../platform/storage'
import { setState, state } from '../../store'

const introduction = '/page-gather/gather-index/gather-index'

/** Opens the tasks of photo collection, or their introduction until the member has chosen not to see it again. */
export function openGather(pageType: 'mine' | 'gatherIndex'): void {
  if (getStorage<unknown[]>('checkGather')?.length) open('/page-gather/gather-list/gather-list', { pageType })
  else open(introduction)
}

/** Opens photo collection from a popup or banner. The introduction tells rejected members that they cannot take part. */
export function goGather(entry: 'IsShowCollectorPopup' | 'IsShowCollectorBanner'): void {
  if (state.CollectorRolePrivilege[entry] && state.CollectorRolePrivilege.IdentityType === 'RejectedUser')
    open(introduction)
  else openGather('mine')
}

/** True if only collectors may take tasks. */
export const isCollectorRequired = () => Boolean(state.CollectorRolePrivilege.IsCollectorRequired)
/** Returns the member's number as a collector, if he has one. Requests about the member's photos contain it. */
export const collectorNumber = () => state.CollectorRolePrivilege.CollectorID || undefined

/** Adds the member's number to rights that lack it: they were requested before he became a collector. */
export const withCollectorNumber = (rights: Partial<CollectorRolePrivilege>) => ({
  ...rights,
  CollectorID: rights.CollectorID ?? collectorNumber()
})

export function keepCollectorRights({ CollectorRolePrivilege }: Partial<MemberBasicInfo>): void {
  if (CollectorRolePrivilege) setState('CollectorRolePrivilege', withCollectorNumber(CollectorRolePrivilege))
}
