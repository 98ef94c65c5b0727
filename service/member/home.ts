import { getIndexPosts, getMenuBadgeStat, getTaskInfo } from '../../src/api/member/home'
import { followedCrops } from '../farm/category'
import { answer } from '../host/answer'
import { positionSharers } from './location'
import { listedPosts, postFor } from '../posts/post'
import { warningCounts } from '../farm/weather'

answer(getMenuBadgeStat, (_params, { world, visitor }) => warningCounts(world, visitor?.MemberID))

answer(getTaskInfo, (_params, { world, visitor }) => {
  const open: Record<number, boolean> = visitor
    ? {
        1: visitor.MemberID !== 1002,
        2: !followedCrops(world, visitor.MemberID).length,
        3: !visitor.Nickname || !visitor.ImagePath,
        4: !positionSharers(world).has(visitor.MemberID)
      }
    : {}
  return {
    TaskList: Object.keys(open)
      .map(Number)
      .filter(type => open[type])
      .map(TaskTypeID => ({ TaskTypeID })),
    WeChatAccount: 'Verdaqo农技',
    OfficalAccountUrl: 'https://www.example.com/official-account'
  }
})

answer(getIndexPosts, (_params, visit) => ({
  List: listedPosts(visit, { ShareType: 'playback', RecommendType: 'all' })
    .slice(0, 5)
    .map(post => ({ PostContentList: postFor(visit, post).PostContentList }))
}))
