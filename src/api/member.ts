import { action } from './action'

export interface TeacherInfo {
  TeacherID: number
  IsWork: 0 | 1
  IsInWork: 0 | 1
  WorkStartMinute: number
  WorkEndMinute: number
  ServiceTypeID: number
  ServiceRoleID: number
  /** badge beside the teacher's name */
  IconPath: string
  ServeCategoryList: { CategoryID: number; CategoryName: string }[]
}

/** What the member may do in photo collection. */
export interface CollectorRolePrivilege {
  IsCollectorRequired: number
  CollectorID: number
  CollectorRoleName: string
  IdentityType: string
  IsShowCollectorPopup: number
  IsShowCollectorBanner: number
  IsShowCollectorTask: number
}

/** A gift campaign shown as a banner or popup. CampaignTypeID 7: shirt; 10: book. */
export interface PopupCampaignTopic {
  CampaignTopicID: number
  CampaignTypeID: number
  TopicTitle: string
  ImagePath: string
}

export interface MemberBasicInfo {
  /** 1 in good standing; 2 and 3 sign the member out */
  MemberStatusID: number
  IsOutLogin: number
  OutLoginHint: string
  CollectorRolePrivilege: Partial<CollectorRolePrivilege>
  PopupCampaignTopicList: PopupCampaignTopic[]
  CampaignTopicList: PopupCampaignTopic[]
  /** empty for a farmer */
  TeacherInfo?: Partial<TeacherInfo>
  ServiceRoleIDList: number[]
}
export const getMemberBasicInfo = action<object, MemberBasicInfo>('share/v1/index', 'tarvex.index.basicinfo.get')

export interface MemberDetail { Nickname: string; ImagePath: string }
export const getProfileDetail = action<object, { MemberDetail: MemberDetail }>('share/v1/profile', 'tarvex.profile.detail.get')
