import { repeatable } from '../action'

/** A notice to all members. Newer notices have greater ids. */
export interface SiteNotice {
  NoticeID: number
  Subject: string
  ViewCount: number
  AddTime: string
  /** HTML */
  Content: string
  /** 1: shown as a popup on the home tab */
  IsPopup?: 0 | 1
}
/** Returns an empty record if there is no notice. */
export const getNewestNotice = repeatable<object, Partial<SiteNotice>>(
  'sharemall/v1/message',
  'tarvex.newest.notice.get'
)
/** Returns the notice and increases its `ViewCount`. */
export const getNoticeDetail = repeatable<{ NoticeID: number | string }, { NoticeDetail: SiteNotice }>(
  'sharemall/v1/message',
  'tarvex.sitenotice.detail.get'
)
export const getNotices = repeatable<{ PageID: number }, { NoticeList: SiteNotice[] }>(
  'sharemall/v1/message',
  'tarvex.sitenotice.list.get'
)

/** A category of community notices, with its newest notice. */
export interface NoticeCategoryEntry {
  /** 5 likes, 6 favourites, 7 comments, 8 fans, 9 announcements */
  NoticeCategoryID: number
  CategoryName: string
  IconPath: string
  Summary: string
  ShowTime: string
  UnreadCount: number
}
/** A category of notices from the shop, with its newest notice. */
export interface TemplateCategoryEntry {
  TemplateCategoryID: number
  CategoryName: string
  /** relative to `staticMessageCenterImgeUrl` */
  IconPath: string
  /** `Count`: unread notices */
  Notice?: { Count: number; Content: string }
  AddDate: string
}
/** Each inner list is one block of the screen. */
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
  /** "account": the notice links to the points account */
  Jump?: string
}
/** Returns the notices of one category and marks them as read. */
export const getServiceNotices = repeatable<
  { TemplateCategoryID: number | string; PageID: number; PageSize: number },
  { MessageList?: ServiceNoticeRecord[] }
>('sharemall/v1/message', 'tarvex.templatedetail.list.get')
export const deleteServiceNotice = repeatable<{ SiteMessageNotifyRecordID: number }>(
  'sharemall/v1/message',
  'tarvex.sitemessage.notifyrecord.delete'
)

/** A comment on one of the member's posts, or a reply to one of the member's comments. */
export interface CommentNotice {
  MemberID: number
  ImagePath: string
  TeacherInfo?: { IconPath?: string }
  Nickname: string
  /** 0 comment on the post, otherwise reply; 2: the `Reply` fields contain the comment that it answers */
  ReplyLevelID: number
  CommentContent: string
  ShowTime: string
  PostID: number
  /** 2: the post is no longer available */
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
