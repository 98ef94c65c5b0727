import { getConsultCrops, getConsultVolume, getReportTotals } from '../../src/api/chat/report'
import { dateText } from '../../src/utils/dates'
import { answer, refuse, type Visit } from '../host/answer'

/** The numbers of consultations of teacher 2001 in the last months and weeks. Other teachers have none. */
const months = [18, 26, 41, 37, 29, 22]
const weeks = [9, 6, 8, 5, 7, 4, 6, 5]
const crops = { 番茄: 68, 黄瓜: 47, 辣椒: 25, 茄子: 18, 西瓜: 15 }

const sum = (counts: number[]) => counts.reduce((total, count) => total + count, 0)

function reportOf({ member }: Visit) {
  if (!member.TeacherInfo) throw refuse('仅老师可以查看统计报表')
  return member.MemberID === 2001
    ? { months, weeks, crops }
    : { months: months.map(() => 0), weeks: weeks.map(() => 0), crops: {} }
}

answer(getReportTotals, (_params, visit) => {
  const report = reportOf(visit)
  const total = sum(report.months)
  return [
    { StatContent: total, Unit: '次', StatName: '累计咨询' },
    { StatContent: Math.round(total * 0.6), Unit: '人', StatName: '服务农户' },
    { StatContent: report.months.at(-1)!, Unit: '次', StatName: '本月咨询' },
    { StatContent: total ? 98.5 : 0, Unit: '%', StatName: '好评率' },
    { StatContent: total ? 3 : 0, Unit: '分钟', StatName: '平均回复' },
    { StatContent: Object.keys(report.crops).length, Unit: '种', StatName: '咨询作物' }
  ]
})

answer(getConsultCrops, (_params, visit) => ({
  ConsultCropsList: Object.entries(reportOf(visit).crops).map(([CropsName, CropsConsultCount]) => ({
    CropsName,
    CropsConsultCount
  }))
}))

answer(getConsultVolume, ({ Granularity }, visit) => {
  const isWeekly = Granularity === 'week'
  const counts = reportOf(visit)[isWeekly ? 'weeks' : 'months']
  const now = new Date()
  return {
    ConsultStatTitle: isWeekly ? '近8周咨询量' : '近6个月咨询量',
    StatDateList: counts.map((_, index) => {
      const ago = counts.length - 1 - index
      return isWeekly
        ? dateText(new Date(now.getFullYear(), now.getMonth(), now.getDate() - ago * 7)).slice(5)
        : dateText(new Date(now.getFullYear(), now.getMonth() - ago, 1)).slice(0, 7)
    }),
    ConsultStatList: counts.map(ConsultCount => ({ ConsultCount }))
  }
})
