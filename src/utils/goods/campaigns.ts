import type { CampaignTopic } from '../../api/member/member'
import { getRunningTopics } from '../../api/operator-actions'
import type { ActivityEntry, PromotionTopic } from '../../api/goods/promotion'
import { open } from '../../platform/pages'
import type { Route } from '../../routes'
import { getStorage } from '../../platform/storage'
import { Toast } from '../dialog-helpers'
import { openForMember } from '../member/session'

/** Loads the running campaigns. */
export async function getTopicActivityFun(): Promise<ActivityEntry[]> {
  const { Data } = await getRunningTopics()
  return Data?.ActivityList ?? []
}

const topicRoutes: Record<number, Route | undefined> = {
  4: 'page-module/gift-topic/gift-topic',
  14: 'page-module/mass-topic/mass-topic',
  15: 'page-module/experience/experience-list'
}

/** Opens a campaign's topic. Does nothing for an unknown type. */
export function openTopic(topic: PromotionTopic): void {
  const route = topicRoutes[parseInt(String(topic.PromotionTypeID))]
  if (route) open(route, { pageParams: topic })
}

/** Handles a tap on a campaign's card: opens its topic, the list of its topics, or the points shop. */
export function activityChangeFun(entry: ActivityEntry): void {
  const type = parseInt(String(entry.PromotionTypeID)) || 0
  if (entry.ShowCategoryID && entry.ShowCategoryID !== '0') {
    open('page-module/plan-topic/plan-topic', {
      ShowCategoryID: entry.ShowCategoryID,
      CategoryName: entry.CategoryName
    })
    return
  }
  if (type === -2) return openForMember('page-person/redeem/redeem')
  const topics = entry.PromotionList ?? []
  const route = topicRoutes[type]
  if (!topics.length) Toast('暂无进行中的专题活动')
  else if (topics.length > 1)
    open('page-module/topic-list/topic-list', { PromotionTypeName: entry.PromotionTypeName, PromotionList: topics })
  else if (route) open(route, { pageParams: topics[0] })
}

/** Opens the topic with these ids if it is still running. */
export function openRunningTopic({
  PromotionTypeID,
  PromotionID
}: {
  PromotionTypeID: number | string
  PromotionID: number
}): void {
  const entry = getStorage<ActivityEntry[]>('currentActivityList')?.find(
    each => Number(each.PromotionTypeID) === Number(PromotionTypeID)
  )
  const topic = entry?.PromotionList?.findLast(each => Number(each.PromotionID) === Number(PromotionID))
  const route = topicRoutes[Number(topic?.PromotionTypeID)]
  if (route) open(route, { pageParams: topic })
}

/** Opens a gift campaign. Does nothing for an unknown type. */
export function openGiftCampaign({ CampaignTopicID, CampaignTypeID }: CampaignTopic): void {
  if (isGiftCampaign({ CampaignTypeID }))
    open('/page-gather/shirt-index/shirt-index', {
      CampaignTopicID,
      pageType: CampaignTypeID === 10 ? 'book' : undefined
    })
}
export const isGiftCampaign = ({ CampaignTypeID }: Pick<CampaignTopic, 'CampaignTypeID'>) =>
  CampaignTypeID === 7 || CampaignTypeID === 10
