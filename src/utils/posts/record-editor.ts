import type { CropCategory } from '../../api/farm/category'
import { open } from '../../platform/pages'

/** What the editor of posts and diary entries is opened with, as its `param`. The crop's fields stand beside the others. */
export interface EditorParam extends Partial<Pick<CropCategory, 'CategoryID' | 'CategoryName' | 'IconPath'>> {
  /** a new post or one of the member's own; a new diary entry, one to correct, or one to add to */
  type: 'share' | 'shareEdit' | 'note' | 'noteEdit' | 'append'
  title: string
  /** false or 0: without the date */
  showTime?: boolean | 0 | 1
  /** "mode-share": the new post was begun among the member's own */
  typeUrl?: string
  /** the day of a new entry, "2026-05-01" */
  dateTime?: string
  /** the record's place in the list that it was opened from */
  index?: number
  PostID?: number
  DiaryID?: number
  /** of an entry that was added to another: that one */
  ParentID?: number
}

/** What the screen below the editor offers in `defineExpose`, to hear of what has been written. */
export interface EditorOpener {
  /** a new post */
  shareRefresh?: () => unknown
  /** one of the member's own posts was changed */
  shareModify?: (post: { id: number; index: number }) => unknown
  /** a new diary entry */
  noteRefresh?: () => unknown
  /** an entry that was changed, or added to */
  noteModify?: (entry: { DiaryID: number }) => unknown
}

export const editRecord = (param: EditorParam) => open('/page-share/record-farming/record-farming', { param })
