import {
  deleteServiceNotice,
  getCommentNotices,
  getNewestNotice,
  getNoticeCategories,
  getNoticeDetail,
  getNotices,
  getServiceNotices,
  getTemplateCategories,
  type CommentNotice,
  type NoticeCategoryEntry,
  type SiteNotice
} from '../../src/api/chat/notice'
import { $formatDateTimeS } from '../../src/utils/dates'
import { follows } from '../member/follow'
import { answer, page, refuse, type Visit } from '../host/answer'
import { hoursAgo, showTime } from '../host/times'
import { perWorld } from '../host/world'
import { favorites, likes, seenLists } from './my-list'
import { commentFor, comments, posts } from '../posts/post'
import { movements } from '../money/wallet'

/** Notices to all members, newest first. */
export const notices = perWorld((): SiteNotice[] => [
  {
    NoticeID: 12,
    Subject: '低温寒潮来袭，请做好大棚保温',
    ViewCount: 1286,
    AddTime: '2026-12-21 09:00:00',
    IsPopup: 1,
    Content:
      '<p>气象部门预计 24 日起有一次强降温，最低气温下降 8 到 10 度。</p><p><b>请各位农友：</b></p><ul><li>及时加盖草帘、保温被，压好压膜线；</li><li>降温前浇一次小水，不要大水漫灌；</li><li>已受冻的果蔬先喷温水缓苗，再追叶面肥。</li></ul>'
  },
  {
    NoticeID: 11,
    Subject: '专家咨询服务时间调整',
    ViewCount: 842,
    AddTime: '2026-12-10 10:30:00',
    Content: '<p>冬季专家咨询的服务时间调整为每天 08:00 至 20:00，其余时间可以留言，老师上班后会尽快回复。</p>'
  },
  {
    NoticeID: 10,
    Subject: '病虫害照片采集活动开始了',
    ViewCount: 2310,
    AddTime: '2026-11-28 08:00:00',
    Content: '<p>把地里见到的病虫害拍下来传给我们，审核通过即可领取礼品。</p>'
  }
])

answer(getNewestNotice, (_params, { world }) => notices(world)[0] ?? {})
answer(getNoticeDetail, ({ NoticeID }, { world }) => {
  const notice = notices(world).find(each => each.NoticeID === Number(NoticeID))
  if (!notice) throw refuse('通知不存在')
  notice.ViewCount++
  return { NoticeDetail: notice }
})
answer(getNotices, ({ PageID }, { world, visitor }) => {
  if (visitor) seenLists(world).add(`notice ${visitor.MemberID}`)
  return { NoticeList: page(notices(world), PageID) }
})

/** The kinds of notices that the shop sends to its customers. */
const serviceKinds = [
  [1, '订单通知', '/notice_order.png'],
  [2, '物流通知', '/notice_logistics.png'],
  [3, '优惠通知', '/notice_coupon.png'],
  [4, '账户通知', '/notice_account.png'],
  [5, '平台通知', '/notice_platform.png']
] as const
interface ServiceNotice {
  id: number
  kind: number
  time: number
  Subject: string
  Content: string
  Jump?: string
  isNew?: boolean
}

const parcels = ['复合肥', '滴灌带', '大棚膜', '番茄种子', '叶面肥', '黄板']
/** The notices of the farmer 1001; those of each kind are newest first. */
const serviceNotices = perWorld(world =>
  [
    {
      kind: 2,
      time: hoursAgo(2),
      Subject: '商品已发货',
      Content: '您购买的复合肥已发货，预计明天送到村口。',
      isNew: true
    },
    {
      kind: 3,
      time: hoursAgo(5),
      Subject: '优惠券到账',
      Content: '一张满100元减10元的优惠券已放入您的账户，请在有效期内使用。',
      isNew: true
    },
    { kind: 1, time: hoursAgo(26), Subject: '订单支付成功', Content: '您的订单已支付成功，我们会尽快为您发货。' },
    { kind: 1, time: hoursAgo(50), Subject: '订单即将取消', Content: '您有一笔订单还没有付款，超过24小时将自动取消。' },
    { kind: 5, time: hoursAgo(120), Subject: '实名认证通过', Content: '您的实名认证已通过，可以使用账户余额支付了。' },
    ...movements(world, 1001, 'points').map(({ time, amount, title }) => ({
      kind: 4,
      time,
      Subject: '积分变动',
      Content: `${title}，积分${amount > 0 ? '增加' : '减少'}${Math.abs(amount)}分。`,
      Jump: 'account'
    })),
    ...Array.from({ length: 23 }, (_, index) => ({
      kind: 2,
      time: hoursAgo(90 + index * 130),
      Subject: '商品已签收',
      Content: `您购买的${parcels[index % 6]}已签收，感谢您的支持。`
    }))
  ].map((notice, index): ServiceNotice => ({ id: 9001 + index, ...notice }))
)
const serviceNoticesTo = ({ world, member }: Visit) => (member.MemberID === 1001 ? serviceNotices(world) : [])

/** The kinds of notices that the member has received, with the newest of each. */
export const serviceNoticeKinds = (visit: Visit) =>
  serviceKinds.flatMap(([TemplateCategoryID, CategoryName, IconPath]) => {
    const all = serviceNoticesTo(visit).filter(({ kind }) => kind === TemplateCategoryID)
    return all[0]
      ? [
          {
            TemplateCategoryID,
            CategoryName,
            IconPath,
            newest: all[0],
            unread: all.filter(({ isNew }) => isNew).length
          }
        ]
      : []
  })
answer(getTemplateCategories, (_params, visit) => ({
  TemplateCategory: serviceNoticeKinds(visit).map(({ newest, unread, ...kind }) => ({
    ...kind,
    Notice: { Count: unread, Content: newest.Content },
    AddDate: showTime(newest.time)
  }))
}))
answer(getServiceNotices, ({ TemplateCategoryID, PageID, PageSize }, visit) => {
  const all = serviceNoticesTo(visit).filter(({ kind }) => kind === Number(TemplateCategoryID))
  for (const notice of all) notice.isNew = false
  return {
    MessageList: page(all, PageID, PageSize).map(({ id, time, Subject, Content, Jump }) => ({
      SiteMessageNotifyRecordID: id,
      SendTime: $formatDateTimeS(time),
      Subject,
      Content,
      Jump
    }))
  }
})
answer(deleteServiceNotice, ({ SiteMessageNotifyRecordID }, visit) => {
  const all = serviceNoticesTo(visit)
  const place = all.findIndex(({ id }) => id === Number(SiteMessageNotifyRecordID))
  if (place < 0) throw refuse('通知不存在')
  all.splice(place, 1)
})

/** A comment under a post that the farmer 1001 has deleted. */
const commentOnDeletedPost = {
  PostCommentID: 2990001,
  PostID: 2990,
  MemberID: 1206,
  CommentContent: '去年这个品种的苗还有吗？',
  likes: 0,
  RootID: 0,
  ParentPostCommentID: 0,
  time: hoursAgo(700)
}
/** The comments of others on a member's posts and comments, newest first. */
function commentNotices(visit: Visit): (CommentNotice & { time: number })[] {
  const {
    world,
    member: { MemberID }
  } = visit
  const written: (CommentNotice & { time: number })[] = comments(world)
    .filter(comment => comment.MemberID !== MemberID)
    .flatMap(comment => {
      const answered = comments(world).find(({ PostCommentID }) => PostCommentID === comment.ParentPostCommentID)
      const post = posts(world).find(({ PostID }) => PostID === comment.PostID)
      if ((answered ?? post)?.MemberID !== MemberID) return []
      const {
        MemberID: ReplyMemberID,
        ImagePath: ReplyImagePath,
        Nickname: ReplyNickname,
        CommentContent: ReplyCommentContent,
        ShowTime: ReplyShowTime
      } = answered ? commentFor(visit, answered) : {}
      return [
        {
          ...commentFor(visit, comment),
          time: comment.time,
          PostStatusID: post?.PostStatusID === 2 ? 1 : 2,
          ReplyLevelID: answered ? 2 : 0,
          ReplyMemberID,
          ReplyImagePath,
          ReplyNickname,
          ReplyCommentContent,
          ReplyShowTime
        }
      ]
    })
  if (MemberID === 1001)
    written.push({
      ...commentFor(visit, commentOnDeletedPost),
      time: commentOnDeletedPost.time,
      PostStatusID: 2,
      ReplyLevelID: 0
    })
  return written.sort((a, b) => b.time - a.time)
}
answer(getCommentNotices, ({ PageID, PageSize }, visit) => {
  seenLists(visit.world).add(`comment ${visit.member.MemberID}`)
  const all = commentNotices(visit)
  return { ReplyCount: all.length, ReplyList: page(all, PageID, PageSize) }
})

/** The message centre: reactions of others to the member's posts, and announcements. */
function contentKinds(visit: Visit): NoticeCategoryEntry[][] {
  const {
    world,
    member: { MemberID }
  } = visit
  const nameOf = (id: number) => world.members.find(member => member.MemberID === id)!.Nickname
  const [comment] = commentNotices(visit)
  const fan = follows(world).find(({ FollowMemberID }) => FollowMemberID === MemberID)
  const kind = (
    NoticeCategoryID: number,
    CategoryName: string,
    icon: string,
    list: string,
    isNew: number,
    Summary: string,
    ShowTime: string
  ): NoticeCategoryEntry => ({
    NoticeCategoryID,
    CategoryName,
    IconPath: `static/notice_${icon}.png`,
    Summary,
    ShowTime,
    UnreadCount: seenLists(world).has(`${list} ${MemberID}`) ? 0 : isNew
  })
  const [like, favorite] = [likes[MemberID]?.[0], favorites[MemberID]?.[0]]
  const [announcement] = notices(world)
  return [
    [
      ...(like ? [kind(5, '点赞', 'like', 'likes', 2, `${nameOf(like[0])}点赞了你的农技分享`, like[1])] : []),
      ...(favorite
        ? [kind(6, '收藏', 'collect', 'collect', 1, `${nameOf(favorite[0])}收藏了你的农技分享`, favorite[1])]
        : []),
      ...(comment
        ? [kind(7, '评论', 'comment', 'comment', 1, `${comment.Nickname}：${comment.CommentContent}`, comment.ShowTime)]
        : []),
      ...(fan ? [kind(8, '新增粉丝', 'fans', 'fans', 1, `${nameOf(fan.MemberID)}关注了你`, fan.time)] : [])
    ],
    announcement
      ? [kind(9, '平台公告', 'platform', 'notice', 1, announcement.Subject, announcement.AddTime.slice(0, 10))]
      : []
  ].filter(({ length }) => length)
}
answer(getNoticeCategories, (_params, visit) => ({ List: contentKinds(visit) }))

export const unreadNotices = (visit: Visit) =>
  [
    ...contentKinds(visit)
      .flat()
      .map(({ UnreadCount }) => Number(UnreadCount)),
    ...serviceNoticeKinds(visit).map(({ unread }) => unread)
  ].reduce((sum, count) => sum + count, 0)
