import { repeatable } from '../action'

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
export const getNewestNotice = repeatable<object, Partial<SiteNotice>>(
  'sharemall/v1/message',
  'tarvex.newest.notice.get'
)
/** The notice counts as viewed. */
export const getNoticeDetail = repeatable<{ NoticeID: number | string }, { NoticeDetail: SiteNotice }>(
  'sharemall/v1/message',
  'tarvex.sitenotice.detail.get'
)
export const getNotices = repeatable<{ PageID: number }, { NoticeList: SiteNotice[] }>(
  'sharemall/v1/message',
  'tarvex.sitenotice.list.get'
)

/** What others did with the member's posts, or announcements to all: a kind of notices, with its newest one. */
export interface NoticeCategoryEntry {
  /** 5 likes, 6 favourites, 7 comments, 8 fans, 9 announcements */
  NoticeCategoryID: number
  CategoryName: string
  IconPath: string
  Summary: string
  ShowTime: string
  UnreadCount: number
}
/** What the shop writes to the member: a kind of notices, with its newest one. */
export interface TemplateCategoryEntry {
  TemplateCategoryID: number
  CategoryName: string
  /** follows `staticMessageCenterImgeUrl` */
  IconPath: string
  /** `Count`: the unread ones */
  Notice?: { Count: number; Content: string }
  AddDate: string
}
/** In groups that belong together. */
export const getNoticeCategories = repeatable<object, { List?: NoticeCategoryEntry[][] }>(
  'share/v2/notice',
  'tarvex.notice.list.get'
)
export const getTemplateCategories = repeatable<object, { TemplateCategory?: TemplateCategoryEntry[] }>(
  'sharemall/v1/message',
  'tarvex.notice.list.get'
)

interface ServiceNoticeRecord {
  SiteMessageNotifyRecordID: number
  SendTime: string
  Subject: string
  Content: string
  /** "account": it leads to the points account */
  Jump?: string
}
/** The notices of one kind; they count as read then. */
export const getServiceNotices = repeatable<
  { TemplateCategoryID: number | string; PageID: number; PageSize: number },
  { MessageList?: ServiceNoticeRecord[] }
>('sharemall/v1/message', 'tarvex.templatedetail.list.get')
export const deleteServiceNotice = repeatable<{ SiteMessageNotifyRecordID: number }>(
  'sharemall/v1/message',
  'tarvex.sitemessage.notifyrecord.delete'
)

/** What another member wrote under a post of the member, or in answer to a comment of his. */
export interface CommentNotice {
  MemberID: number
  ImagePath: string
  TeacherInfo?: { IconPath?: string }
  Nickname: string
  /** 0: a comment on the post; otherwise a reply. 2: with the comment that it answers */
  ReplyLevelID: number
  CommentContent: string
  ShowTime: string
  PostID: number
  /** 2: the post can no longer be viewed */
  PostStatusID: number
  ReplyMemberID?: number
  ReplyImagePath?: string
  ReplyNickname?: string
  ReplyCommentContent?: string
  ReplyShowTime?: string
}
export const getCommentNotices = repeatable<
  { PageID: number; PageSize: number },
  { ReplyCount?: number | string; ReplyList?: CommentNotice[] }
>('share/v1/my', 'tarvex.mypostcomment.list.get')
