import type { CollectorRolePrivilege, MemberBasicInfo } from '../../api/member/member'
import { open } from '../../platform/pages'
import { getStorage } from '../../platform/storage'
import { setState, state } from '../../store'

const introduction = '/page-gather/gather-index/gather-index'

/** Leads to the tasks of photo collection, or first to its introduction until the member has asked to be spared that. */
export function openGather(pageType: 'mine' | 'gatherIndex'): void {
  if (getStorage<unknown[]>('checkGather')?.length) open('/page-gather/gather-list/gather-list', { pageType })
  else open(introduction)
}

/** Leads into photo collection. Whom the service has refused learns so in the introduction. `entry` is the sign that he came by. */
export function goGather(entry: 'IsShowCollectorPopup' | 'IsShowCollectorBanner'): void {
  if (state.CollectorRolePrivilege[entry] && state.CollectorRolePrivilege.IdentityType === 'RejectedUser')
    open(introduction)
  else openGather('mine')
}

/** Whether only collectors may take tasks. */
export const isCollectorRequired = () => Boolean(state.CollectorRolePrivilege.IsCollectorRequired)
/** The member's number as a collector, if he has one: every request about photos names it. */
export const collectorNumber = () => state.CollectorRolePrivilege.CollectorID || undefined

/** Returns the rights of a reply. One without `CollectorID` was requested before the member became a collector: it keeps his number. */
export const withCollectorNumber = (rights: Partial<CollectorRolePrivilege>) => ({
  ...rights,
  CollectorID: rights.CollectorID ?? collectorNumber()
})

export function keepCollectorRights({ CollectorRolePrivilege }: Partial<MemberBasicInfo>): void {
  if (CollectorRolePrivilege) setState('CollectorRolePrivilege', withCollectorNumber(CollectorRolePrivilege))
}
