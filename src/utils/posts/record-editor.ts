import type { CropCategory } from '../../api/farm/category'
import { open } from '../../platform/pages'

/** The `param` in the query of the editor for posts and diary entries. */
export interface EditorParam extends Partial<Pick<CropCategory, 'CategoryID' | 'CategoryName' | 'IconPath'>> {
  /** a new or an existing post; a new diary entry, an existing one, or an addition to one */
  type: 'share' | 'shareEdit' | 'note' | 'noteEdit' | 'append'
  title: string
  /** false or 0: without the date */
  showTime?: boolean | 0 | 1
  /** "mode-share": the editor was opened from the member's own posts */
  typeUrl?: string
  /** the day of a new entry, "2026-05-01" */
  dateTime?: string
  /** the record's position in the list that it was opened from */
  index?: number
  PostID?: number
  DiaryID?: number
  /** the entry to which this one was added */
  ParentID?: number
}

/** Functions that the screen below the editor exposes. The editor calls them after saving. */
export interface EditorOpener {
  /** a new post */
  shareRefresh?: () => unknown
  /** a changed post of the member */
  shareModify?: (post: { id: number; index: number }) => unknown
  /** a new diary entry */
  noteRefresh?: () => unknown
  /** an entry that was changed or extended */
  noteModify?: (entry: { DiaryID: number }) => unknown
}

export const editRecord = (param: EditorParam) => open('/page-share/record-farming/record-farming', { param })
