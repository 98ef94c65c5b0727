import { getSuggestionCategories, submitSuggestion } from '../../src/api/member/suggestion'
import { answer, refuse } from '../host/answer'

const categories = ['意见建议', '投诉举报', '商品问题', '服务问题'].map((CategoryName, index) => ({
  SuggestionCategoryID: index + 1,
  CategoryName
}))

answer(getSuggestionCategories, () => ({ List: categories }))
answer(submitSuggestion, ({ SuggestionCategoryID, SuggestionContent, ImageList }, { world }) => {
  if (!categories.some(each => each.SuggestionCategoryID === Number(SuggestionCategoryID))) throw refuse('请选择类型')
  if (!SuggestionContent.trim()) throw refuse('请输入内容')
  if (ImageList.some(path => !world.files.has(path))) throw refuse('图片不存在，请重新上传')
})
