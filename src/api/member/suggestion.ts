import { action, repeatable } from '../action'

const endpoint = 'promotion/v1/suggestion'

export interface SuggestionCategory {
  SuggestionCategoryID: number
  CategoryName: string
}
/** The first category is for suggestions, the second for complaints. */
export const getSuggestionCategories = repeatable<object, { List: SuggestionCategory[] }>(
  endpoint,
  'tarvex.suggestioncategory.list.get'
)
export const submitSuggestion = action<{
  SuggestionCategoryID: number | ''
  SuggestionContent: string
  ImageList: string[]
}>(endpoint, 'tarvex.suggestion.submit')
