import {
  getProfitDetail,
  getProfitRecords,
  getProfitRecordStat,
  getProfitRules,
  type ProfitRecord
} from '../../src/api/money/income'
import { $formatDateTimeS, dateText } from '../../src/utils/dates'
import { answer, page } from '../host/answer'

/** Returns the time of an event some days ago. Today's events must not be in the future: they move to midnight. */
const day = (ago: number, time: string) => {
  const isAhead = !ago && `${dateText(new Date())} ${time}` > $formatDateTimeS(Date.now())
  return `${dateText(new Date(Date.now() - ago * 86400000))} ${isAhead ? '00:00:00' : time}`
}

/** An order with the member's income from it. `ordered` and `confirmed` are days ago. */
type Row = [ordered: number, amount: number, confirmed?: number, end?: 'canceled' | 'postSales']
const rows: Row[] = [
  [0, 12.6],
  [0, 8.4],
  [0, 36, 0],
  [2, 22.5],
  [3, 15.8, undefined, 'postSales'],
  [5, 48],
  [9, 6.9, 2],
  [12, 31.2, 4],
  [15, 0, 15, 'canceled'],
  [21, 18.5, 13],
  [26, 72, 18],
  [33, 9.9, 25],
  [41, 27.3, 33]
]
/** The confirmed income as the profit account books it, with amounts in cents. */
export const confirmedIncome = rows.flatMap(([, amount, confirmed]): [days: number, amount: number, title: string][] =>
  confirmed !== undefined && amount ? [[confirmed, Math.round(amount * 100), '分享成交奖励']] : []
)

/** Members with income from shared sales. */
const sellers = [1001, 2001]
const recordsOf = (MemberID = 0): ProfitRecord[] =>
  !sellers.includes(MemberID)
    ? []
    : rows.map(([ordered, amount, confirmed, end], index) => ({
        CoreOrderID: 880126 - index * 37,
        ProfitRecordStatusID: confirmed === undefined ? 1 : 2,
        PendingAmount: amount.toFixed(2),
        ConfirmedAmount: confirmed === undefined ? '0.00' : amount.toFixed(2),
        AddTime: day(ordered, '06:26:18'),
        ConfirmTime: confirmed === undefined ? '' : day(confirmed, '07:10:05'),
        IsOrderCanceled: end === 'canceled' ? 1 : 0,
        IsOrderPostSales: end === 'postSales' ? 1 : 0
      }))

function sums(records: ProfitRecord[]) {
  const sum = (isWaiting: boolean) =>
    records
      .filter(record => (record.ProfitRecordStatusID === 1) === isWaiting)
      .reduce((total, record) => total + Number(record.PendingAmount), 0)
  return {
    ConfirmedAmount: sum(false).toFixed(2),
    PendingAmount: sum(true).toFixed(2),
    TotalAmount: (sum(false) + sum(true)).toFixed(2)
  }
}

answer(getProfitDetail, (_params, { visitor }) => ({ ProfitDetail: sums(recordsOf(visitor?.MemberID)) }))

answer(getProfitRecordStat, (_params, { visitor }) => {
  const today = recordsOf(visitor?.MemberID).filter(({ AddTime }) => AddTime.startsWith(dateText(new Date())))
  return { ProfitRecordStat: { ...sums(today), CoreOrderCount: today.length } }
})

const isWithin = (time: string, start = '', end = '') =>
  (!start || time.slice(0, 10) >= start.trim()) && (!end || (time !== '' && time.slice(0, 10) <= end.trim()))

answer(
  getProfitRecords,
  ({ StatusID, PageID, PageSize, AddStartDate, AddEndDate, ConfirmedStartDate, ConfirmedEndDate }, { visitor }) => ({
    ProfitRecordList: page(
      recordsOf(visitor?.MemberID).filter(
        record =>
          (!Number(StatusID) || record.ProfitRecordStatusID === Number(StatusID)) &&
          isWithin(record.AddTime, AddStartDate, AddEndDate) &&
          isWithin(record.ConfirmTime, ConfirmedStartDate, ConfirmedEndDate)
      ),
      PageID,
      PageSize
    )
  })
)

answer(getProfitRules, () => [
  '1、您分享的商品被其他农户购买后，即可获得相应收益。',
  '2、订单完成且超过售后期，收益由“待确认”变为“已确认”。',
  '3、订单取消或申请售后的，按实际成交金额重新计算收益。',
  '4、已确认的收益计入您的账户，可在“我的账户”中提现。'
])
