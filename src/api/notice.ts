import { action } from './action'

/** A notice to all members. A newer one has a greater id. */
export interface SiteNotice {
  NoticeID: number
  Subject: string
  ViewCount: number
  AddTime: string
  /** HTML */
  Content: string
  /** 1: it pops up on the home tab */
  IsPopup?: 0 | 1
}
/** An empty record when there is none. */
export const getNewestNotice = action<object, Partial<SiteNotice>>('sharemall/v1/message', 'tarvex.newest.notice.get')
/** The notice counts as viewed. */
export const getNoticeDetail = action<{ NoticeID: number | string }, { NoticeDetail: SiteNotice }>('sharemall/v1/message', 'tarvex.sitenotice.detail.get')
export const getNotices = action<{ PageID: number }, { NoticeList: SiteNotice[] }>('sharemall/v1/message', 'tarvex.sitenotice.list.get')
