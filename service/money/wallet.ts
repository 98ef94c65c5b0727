import { perWorld, type World } from '../host/world'
import { confirmedIncome } from './income'

/**
 * A member's accounts: points, experience, the recharged "balance", and the "profit" from shared sales. The last two
 * are in cents.
 */
type Purse = 'points' | 'experience' | 'balance' | 'profit'
/** A change of one of these accounts. */
interface Movement {
  time: number
  amount: number
  title: string
  CoreOrderID?: number
}

const daysAgo = (days: number) => Date.now() - days * 86400000
const initialMovements: Record<
  number,
  Partial<Record<Purse, [days: number, amount: number, title: string][]>> | undefined
> = {
  1001: {
    points: [
      [3, 20, '每日签到'],
      [9, -150, '兑换商品'],
      [16, 156, '购物赠送'],
      [40, 300, '邀请好友']
    ],
    experience: [
      [2, 60, '发布农事记录'],
      [12, 300, '发布帖子'],
      [200, 1500, '咨询老师']
    ],
    balance: [
      [6, -1580, '订单支付'],
      [9, -2000, '申请提现'],
      [20, 20000, '账户充值']
    ],
    profit: [[12, -3000, '申请提现'], ...confirmedIncome]
  },
  1002: { experience: [[30, 120, '完善资料']] },
  2001: { points: [[60, 1280, '在线服务']], experience: [[60, 5200, '在线服务']], profit: confirmedIncome }
}

const purses = perWorld(() => new Map<string, Movement[]>())

/** The changes of an account, newest first. */
export function movements(world: World, MemberID: number, purse: Purse): Movement[] {
  const key = `${MemberID} ${purse}`
  const all = purses(world)
  if (!all.has(key))
    all.set(
      key,
      (initialMovements[MemberID]?.[purse] ?? [])
        .map(([days, amount, title]) => ({ time: daysAgo(days), amount, title }))
        .sort((a, b) => b.time - a.time)
    )
  return all.get(key)!
}

export const balanceOf = (world: World, MemberID: number, purse: Purse) =>
  movements(world, MemberID, purse).reduce((sum, { amount }) => sum + amount, 0)

export function addMovement(
  world: World,
  MemberID: number,
  purse: Purse,
  amount: number,
  title: string,
  CoreOrderID?: number
): void {
  if (amount) movements(world, MemberID, purse).unshift({ time: Date.now(), amount, title, CoreOrderID })
}
