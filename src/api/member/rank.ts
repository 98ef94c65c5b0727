import { repeatable } from '../action'
import type { RewardRule } from '../money/points'

/** A rank, which a member reaches by collecting experience. */
export interface RankLevel {
  RankID: number
  RankName?: string
  /** 1 not reached, 2 current, 3 passed */
  LockStatusID?: number
  StartAmount: number
  EndAmount: number
  IsLast?: number
}
export interface RankReward extends RewardRule {
  ActionName: string
}
export const getRanks = repeatable<
  object,
  { RankList?: RankLevel[]; RewardConfigList?: RankReward[]; CurrentAmount?: number }
>('share/v1/rank', 'tarvex.rank.exp.list.get')
export const getRankRules = repeatable<object, { RankList?: RankLevel[]; RewardConfigList?: RankReward[] }>(
  'share/v1/rank',
  'tarvex.rank.exp.rule.get'
)
