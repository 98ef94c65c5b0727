import { getMassTips, getRunningPromotionTypes, getRunningTopics, type PromotionTopic } from '../src/api/promotion'
import { answer } from './host/answer'

const topic = (PromotionID: number, PromotionTypeID: number, TopicTitle: string, picture: string, MasterColor: string, more: Partial<PromotionTopic> = {}): PromotionTopic => ({
  PromotionID, PromotionTypeID, TopicTitle, MasterColor, MasterImagePath: `banner/${picture}-750x360.jpg`, IsRulePopup: 1,
  RuleDetailImagePath: 'static/rule_detail.png', RuleEntryImagePath: 'static/rule_entry.png', IsPopup: 0, ...more
})

/** The running campaigns of each kind. */
export const topics: Record<4 | 14 | 15, PromotionTopic[]> = {
  4: [topic(401, 4, '春耕满额送好礼', 'gift', '#E8463C', { IsPopup: 1, PopupImagePath: 'banner/gift-600x760.jpg' })],
  14: [topic(1401, 14, '农资大批发', 'mass', '#F07A1F'), topic(1402, 14, '春耕备货节', 'season', '#1E9E4A')],
  15: [topic(1501, 15, '新品体验', 'trial', '#2F8FE5')]
}

answer(getRunningTopics, () => ({
  ActivityList: [
    { PromotionTypeID: 4, PromotionTypeName: '满额赠礼', PromotionList: topics[4], ImgPath: 'topic_gift.png', TopicName: '满额送礼', color: '#D93A30' },
    { PromotionTypeID: 14, PromotionTypeName: '农资批发', PromotionList: topics[14], ImgPath: 'topic_mass.png', TopicName: '农资批发', color: '#B85A0B' },
    { PromotionTypeID: 15, PromotionTypeName: '新品体验', PromotionList: topics[15], ImgPath: 'topic_trial.png', TopicName: '新品体验', color: '#1F6DB5' },
    { PromotionTypeID: -2, PromotionTypeName: '积分商城', PromotionList: [], ImgPath: 'topic_points.png', TopicName: '积分商城', color: '#8A6100' },
    {
      PromotionTypeID: 0, PromotionTypeName: '', PromotionList: [], ShowCategoryID: '1101', CategoryName: '种子种苗',
      ImgPath: 'topic_category.png', TopicName: '种子种苗', color: '#157A38'
    }
  ]
}))
answer(getRunningPromotionTypes, () => ({ FullGift: 1 as const }))
answer(getMassTips, () => ({ Tips: '' }))
