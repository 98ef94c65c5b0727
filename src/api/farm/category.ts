import { action, repeatable } from '../action'

/** A crop, or a crop family with its crops in `ChildList`. */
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

/** Replaces the list of followed crops. */
export const followCategories = repeatable<{ CategoryIDList: number[] }>(
  'share/v1/category',
  'tarvex.category.follow.query'
)

/** Returns all crops by family. */
export const getAllCategories = repeatable<object, { AllCategoryList: CropCategory[] }>(
  'share/v1/category',
  'tarvex.category.allcategory.get'
)

/** Follows a crop, or unfollows a followed one. */
export const toggleCrop = action<{ CategoryID: number }>('share/v1/category', 'tarvex.category.memberfollow.query')
