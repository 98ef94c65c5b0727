/*
 * Lets members choose the crops they follow and lists the crops to choose from. Each choice is
 * stored as an ordered list of ids per member; visitors who are not logged in get an empty one.
 * Following through the full list also joins chat groups, while toggling a single crop does not.
 */
import { followCategories, getAllCategories, getSelectableCategories, toggleCrop } from '../../src/api/farm/category'
import { joinGroupsAbout } from '../chat/chatgroup'
import { cropFamilies, cropOf, familiesWith } from '../content/crops'
import { answer, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'

/** The crops that each member follows, in the order that the member has chosen. */
const follows = perWorld(
  () =>
    new Map<number, number[]>([
      [1001, [101, 102, 302]],
      [1002, [101, 301]],
      [2001, [101, 102]],
      [2002, [201, 202]]
    ])
)

export const followedCrops = (world: World, MemberID?: number): number[] => follows(world).get(MemberID ?? 0) ?? []

answer(getSelectableCategories, ({ Keyword = '' }, { world, visitor }) => {
  const followed = followedCrops(world, visitor?.MemberID)
  const fits = ({ CategoryName }: { CategoryName: string }) => CategoryName.includes(Keyword)
  // A followed crop that does not match the keyword appears in neither list.
  return {
    FollowedCategoryList: followed.map(id => cropOf(id)!).filter(fits),
    NotFollowedCategoryList: familiesWith(crop => fits(crop) && !followed.includes(crop.CategoryID))
  }
})

answer(followCategories, ({ CategoryIDList }, { world, member }) => {
  if (!CategoryIDList.every(id => cropOf(id))) throw refuse('作物不存在')
  const chosen = [...new Set(CategoryIDList.map(Number))]
  // Read before the list is replaced, so that groups are joined just for added crops: going from
  // 101, 102 to 102, 201 passes on 201.
  const before = followedCrops(world, member.MemberID)
  joinGroupsAbout(
    world,
    member,
    chosen.filter(id => !before.includes(id))
  )
  follows(world).set(member.MemberID, chosen)
})

answer(getAllCategories, () => ({ AllCategoryList: cropFamilies }))

answer(toggleCrop, ({ CategoryID }, { world, member }) => {
  const [crop, before] = [Number(CategoryID), followedCrops(world, member.MemberID)]
  if (!cropOf(crop)) throw refuse('作物不存在')
  // A new crop goes to the end, which keeps the chosen order.
  follows(world).set(member.MemberID, before.includes(crop) ? before.filter(id => id !== crop) : [...before, crop])
})
