import { getInvitedFriends, getInvitePosters } from '../../src/api/member/invite'
import type { Member } from '../content/members'
import { answer, page } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { contentPicture } from '../pictures'
import { ink, svg, text } from '../pictures/draw'
import { code } from '../goods/poster'
import { addMovement } from '../money/wallet'

/** A member who has registered through an invitation, and the points that the inviter got for it. */
interface Friend {
  inviter: number
  MemberID: number
  score: number
}
const friends = perWorld<Friend[]>(() => [{ inviter: 1001, MemberID: 1002, score: 300 }])

/** Records that a new member was invited, and rewards the inviter. */
export function recordInvitation(world: World, inviter: number, { MemberID }: Member): void {
  if (!world.members.some(member => member.MemberID === inviter)) return
  friends(world).unshift({ inviter, MemberID, score: 300 })
  addMovement(world, inviter, 'points', 300, '邀请好友')
  addMovement(world, inviter, 'experience', 50, '邀请好友')
}

answer(getInvitedFriends, ({ PageID, PageSize }, { world, member }) => {
  const own = friends(world).filter(({ inviter }) => inviter === member.MemberID)
  return {
    InviteRecordList: page(own, PageID, PageSize).map(({ MemberID, score }) => {
      const { ImagePath, Nickname } = world.members.find(each => each.MemberID === MemberID)!
      return { MemberID, ImagePath, Nickname, Score: score }
    }),
    InviteRecordCount: own.length,
    InviteScore: own.reduce((sum, { score }) => sum + score, 0)
  }
})

const posters = [
  ['番茄不裂果，老师有办法', 'photo/tomato-2-750x900.jpg'],
  ['加群聊种地，邻居都在', 'photo/pepper-1-750x900.jpg'],
  ['种植日记，一天一记', 'photo/cucumber-1-750x900.jpg']
] as const
answer(getInvitePosters, (_params, { world, member: { MemberID, Nickname } }) => ({
  PosterList: posters.map(([line, photo], place) => {
    const ImagePath = `poster/invite-${MemberID}-${place}.jpg`
    const address = new URL(`/#/pages/index/index?MemberID=${MemberID}`, world.base).href
    world.files.set(ImagePath, {
      type: 'image/svg+xml',
      bytes: new TextEncoder().encode(
        svg(
          750,
          1200,
          `<rect width="750" height="1200" fill="#fff"/>${contentPicture(photo)!.replace('<svg ', '<svg ')}${text(line, 40, 980, 42, ink, 'start')}${text(
            `${Nickname.replace(/[<&]/g, '')}邀您一起种好田`,
            40,
            1050,
            30,
            ink,
            'start',
            400
          )}${code(address, 520, 960, 190)}`
        )
      )
    })
    return { ImagePath }
  })
}))
