import { getFollowedTeachers, toggleFollow } from '../../src/api/member/follow'
import { dateText } from '../../src/utils/dates'
import { answer, page, refuse } from '../host/answer'
import { perWorld } from '../host/world'

/** All follows; those of each member are newest first. `MemberID` follows `FollowMemberID`. */
export const follows = perWorld(() => [
  { MemberID: 1001, FollowMemberID: 2001, time: '2026-11-02' },
  { MemberID: 1001, FollowMemberID: 2002, time: '2026-10-18' },
  { MemberID: 1001, FollowMemberID: 1002, time: '2026-09-30' },
  { MemberID: 1002, FollowMemberID: 1001, time: '2026-12-19' },
  ...Array.from({ length: 12 }, (_, index) => ({
    MemberID: 1201 + index,
    FollowMemberID: 1001,
    time: `2026-11-${28 - index}`
  }))
])

answer(getFollowedTeachers, ({ PageID, PageSize }, { world, member }) => {
  const teachers = follows(world)
    .filter(follow => follow.MemberID === member.MemberID)
    .flatMap(({ FollowMemberID, time }) => {
      const followed = world.members.find(({ MemberID }) => MemberID === FollowMemberID)
      if (!followed?.TeacherInfo) return []
      return [
        {
          FollowMemberID,
          Nickname: followed.Nickname,
          ImagePath: followed.ImagePath,
          ServiceRoleIconPath: followed.TeacherInfo.IconPath,
          RankIconPath: '',
          ProvinceName: followed.ProvinceName,
          ShowFollowTime: `${time} 关注`,
          IsFollowed: 1 as const
        }
      ]
    })
  return { List: page(teachers, PageID, PageSize), Count: teachers.length }
})

answer(toggleFollow, ({ FollowMemberID }, { world, member }) => {
  if (!world.members.some(({ MemberID }) => MemberID === Number(FollowMemberID))) throw refuse('用户不存在')
  const all = follows(world)
  const place = all.findIndex(
    follow => follow.MemberID === member.MemberID && follow.FollowMemberID === Number(FollowMemberID)
  )
  if (place < 0)
    all.unshift({ MemberID: member.MemberID, FollowMemberID: Number(FollowMemberID), time: dateText(new Date()) })
  else all.splice(place, 1)
})
