/*
 * Builds the catalogue of crops from a compact table of families, names and picture names.
 * `cropFamilies` is the tree with ids and picture paths, `crops` is its flat list, and `cropOf`
 * and `familiesWith` search them.
 */
import type { CropCategory } from '../../src/api/farm/category'

/**
 * Order matters: a crop's id is the family id plus its position, so 葡萄, second under 200, is 202.
 * New crops go at the end of a family, at most 99 in each, or ids shift or collide. The first crop
 * also lends the family its picture, so no family may be empty.
 */
const families: [CategoryID: number, CategoryName: string, crops: [CategoryName: string, picture: string][]][] = [
  [
    100,
    '蔬菜',
    [
      ['番茄', 'tomato'],
      ['黄瓜', 'cucumber'],
      ['辣椒', 'pepper'],
      ['茄子', 'eggplant'],
      ['白菜', 'cabbage'],
      ['马铃薯', 'potato'],
      ['胡萝卜', 'carrot'],
      ['大蒜', 'garlic'],
      ['洋葱', 'onion'],
      ['生姜', 'ginger'],
      ['食用菌', 'mushroom']
    ]
  ],
  [
    200,
    '果树',
    [
      ['苹果', 'apple'],
      ['葡萄', 'grape'],
      ['柑橘', 'citrus'],
      ['桃', 'peach'],
      ['梨', 'pear'],
      ['樱桃', 'cherry'],
      ['猕猴桃', 'kiwi'],
      ['香蕉', 'banana'],
      ['芒果', 'mango']
    ]
  ],
  [
    300,
    '瓜果',
    [
      ['草莓', 'strawberry'],
      ['西瓜', 'watermelon'],
      ['甜瓜', 'melon']
    ]
  ],
  [
    400,
    '粮食',
    [
      ['小麦', 'wheat'],
      ['水稻', 'rice'],
      ['玉米', 'corn']
    ]
  ],
  [
    500,
    '油料和经济作物',
    [
      ['花生', 'peanut'],
      ['大豆', 'soybean'],
      ['棉花', 'cotton'],
      ['茶叶', 'tea']
    ]
  ]
]

/** Crops by family. The ids of a family's crops follow its own id: 100 vegetables, 101 tomatoes. */
export const cropFamilies: Required<CropCategory>[] = families.map(([CategoryID, CategoryName, names]) => ({
  CategoryID,
  CategoryName,
  IconPath: `crop/${names[0]![1]}.png`,
  ChildList: names.map(([name, picture], index) => ({
    CategoryID: CategoryID + index + 1,
    CategoryName: name,
    IconPath: `crop/${picture}.png`
  }))
}))

/**
 * Families are not in this list, so `cropOf(100)` finds nothing.
 */
export const crops: CropCategory[] = cropFamilies.flatMap(({ ChildList }) => ChildList)

export const cropOf = (CategoryID: number | string): CropCategory | undefined =>
  crops.find(crop => crop.CategoryID === Number(CategoryID))

/** Returns the families with the crops for which `passes` is true. Families without such a crop are left out. */
export function familiesWith(passes: (crop: CropCategory) => boolean): Required<CropCategory>[] {
  // The spread makes new family objects, so the shared `cropFamilies` keeps its full lists.
  return cropFamilies
    .map(family => ({ ...family, ChildList: family.ChildList.filter(passes) }))
    .filter(({ ChildList }) => ChildList.length)
}
