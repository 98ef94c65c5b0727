import { getRankRules, getRanks, type RankLevel, type RankReward } from '../../src/api/member/rank'
import { answer } from '../host/answer'
import { ranks } from './member'
import { balanceOf } from '../money/wallet'

const names = ['萌芽', '新苗', '壮苗', '丰收', '能手', '状元']
const levels: RankLevel[] = names.map((RankName, place) => ({
  RankID: 1001 + place,
  RankName,
  StartAmount: place ? ranks[place - 1]! : 0,
  EndAmount: ranks[place]!,
  IsLast: place === names.length - 1 ? 1 : 0
}))
const rewards: RankReward[] = (
  [
    ['FollowOfficialAccount', '关注公众号', 20, '次'],
    ['FollowCategory', '关注作物', 10, '种'],
    ['CompleteProfile', '完善个人资料', 60, '次'],
    ['CreatePost', '发布农技分享', 20, '篇'],
    ['PostLiked', '分享获赞', 2, '次'],
    ['PostFavorited', '分享被收藏', 5, '次'],
    ['MemberFollowed', '获得粉丝', 5, '人'],
    ['CreateDiary', '写种植日记', 10, '天'],
    ['InviteMember', '邀请好友', 50, '位'],
    ['ConsultEvaluation', '评价咨询', 10, '次'],
    ['DailyAccess', '每日访问', 1, '天']
  ] as const
).map(([ActionName, ActionTitle, RewardCount, RewardUnit]) => ({
  ActionName,
  ActionTitle,
  RewardCount,
  RewardUnit: `/${RewardUnit}`
}))

answer(getRanks, (_params, { world, member }) => {
  const CurrentAmount = balanceOf(world, member.MemberID, 'experience')
  const own = ranks.findIndex(most => CurrentAmount < most)
  return {
    CurrentAmount,
    RewardConfigList: rewards,
    RankList: levels.map((level, place) => ({ ...level, LockStatusID: place === own ? 2 : place < own ? 3 : 1 }))
  }
})
answer(getRankRules, () => ({ RankList: levels, RewardConfigList: rewards }))
