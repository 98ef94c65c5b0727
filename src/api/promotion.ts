import { action } from './action'

/** One running campaign page. Screens hand it on as JSON text. */
export interface PromotionTopic {
  PromotionID: number
  PromotionTypeID: number
  TopicTitle: string
  MasterColor: string
  MasterImagePath: string
  IsRulePopup: 0 | 1
  RuleDetailImagePath: string
  RuleEntryImagePath: string
  /** 1: announced in the mall's gift popup */
  IsPopup?: 0 | 1
  PopupImagePath?: string
  CategoryList?: { ShowCategoryID?: number; MassCategoryID?: number; CategoryName: string }[]
}

/** The running campaigns of one kind: 4 gifts, 14 bulk purchase, 15 trial purchase, -2 points shop, -1 none. */
export interface ActivityEntry {
  PromotionTypeID: number | string
  PromotionTypeName: string
  PromotionList: PromotionTopic[]
  /** set when the entry stands for a show category */
  ShowCategoryID?: number | string
  CategoryName?: string
  ImgPath?: string
  TopicName: string
  color: string
}
export const getRunningTopics = action<object, { ActivityList: ActivityEntry[] }>('sharemall/v1/promotion', 'tarvex.promotion.topic.ongoing.list.get')

/** FullGift 1: a full-amount gift is running. */
export const getRunningPromotionTypes = action<object, { FullGift?: 0 | 1 }>('sharemall/v1/promotion', 'tarvex.promotion.type.ongoing.get')

/** What is still missing for a bulk price; empty when nothing applies. */
export const getMassTips = action<{ ProductID: number | string; Source: string }, { Tips: string }>('sharemall/v1/promotion', 'tarvex.mass.tips.get')
