import { getNewestNotice, getNoticeDetail, getNotices, type SiteNotice } from '../src/api/notice'
import { answer, page, refuse } from './host/answer'
import { perWorld } from './host/world'

/** Notices to all members, newest first. */
export const notices = perWorld((): SiteNotice[] => [
  {
    NoticeID: 12, Subject: '低温寒潮来袭，请做好大棚保温', ViewCount: 1286, AddTime: '2026-12-21 09:00:00', IsPopup: 1,
    Content: '<p>气象部门预计 24 日起有一次强降温，最低气温下降 8 到 10 度。</p><p><b>请各位农友：</b></p><ul><li>及时加盖草帘、保温被，压好压膜线；</li><li>降温前浇一次小水，不要大水漫灌；</li><li>已受冻的果蔬先喷温水缓苗，再追叶面肥。</li></ul>'
  },
  {
    NoticeID: 11, Subject: '专家咨询服务时间调整', ViewCount: 842, AddTime: '2026-12-10 10:30:00',
    Content: '<p>冬季专家咨询的服务时间调整为每天 08:00 至 20:00，其余时间可以留言，老师上班后会尽快回复。</p>'
  },
  {
    NoticeID: 10, Subject: '病虫害照片采集活动开始了', ViewCount: 2310, AddTime: '2026-11-28 08:00:00',
    Content: '<p>把地里见到的病虫害拍下来传给我们，审核通过即可领取礼品。</p>'
  }
])

answer(getNewestNotice, (_params, { world }) => notices(world)[0] ?? {})
answer(getNoticeDetail, ({ NoticeID }, { world }) => {
  const notice = notices(world).find(known => known.NoticeID === Number(NoticeID))
  if (!notice) throw refuse('通知不存在')
  notice.ViewCount++
  return { NoticeDetail: notice }
})
answer(getNotices, ({ PageID }, { world }) => ({ NoticeList: page(notices(world), PageID) }))
