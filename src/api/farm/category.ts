import { action, repeatable } from '../action'

/** A crop, or a family of crops with its `ChildList`. */
export interface CropCategory {
  CategoryID: number
  CategoryName: string
  IconPath: string
  ChildList?: CropCategory[]
}

export interface SelectableCategories {
  FollowedCategoryList: CropCategory[]
  /** the other crops, by family */
  NotFollowedCategoryList: CropCategory[]
}
export const getSelectableCategories = repeatable<{ Keyword: string }, SelectableCategories>(
  'share/v1/category',
  'tarvex.category.selectable.get'
)

/** These are all the crops that the member follows from now on. */
export const followCategories = repeatable<{ CategoryIDList: number[] }>(
  'share/v1/category',
  'tarvex.category.follow.query'
)

/** Every crop, by its family. */
export const getAllCategories = repeatable<object, { AllCategoryList: CropCategory[] }>(
  'share/v1/category',
  'tarvex.category.allcategory.get'
)

/** Follows a crop, or stops following it. */
export const toggleCrop = action<{ CategoryID: number }>('share/v1/category', 'tarvex.category.memberfollow.query')
