import { repeatable } from '../action'
import type { CropCategory } from '../farm/category'

export interface TeacherInfo {
  TeacherID: number
  IsWork: 0 | 1
  IsInWork: 0 | 1
  /** daily service hours, "09:00" */
  WorkStartMinute: string
  WorkEndMinute: string
  /** 1: the teacher can open and close the service and set its hours; 2: only set the hours; otherwise neither */
  ServiceTypeID: number
  ServiceRoleID: number
  /** badge beside the teacher's name */
  IconPath: string
  /** the crops that the teacher advises on, by family */
  ServeCategoryList: CropCategory[]
  ServeCategoryCount: number
}

/** The member's role in photo collection. */
export interface CollectorRolePrivilege {
  IsCollectorRequired: number
  CollectorID: number
  CollectorRoleName: string
  IdentityType: string
  IsShowCollectorPopup: number
  IsShowCollectorBanner: number
  IsShowCollectorTask: number
}

/** A gift campaign. CampaignTypeID 7: shirt; 10: book. */
export interface CampaignTopic {
  CampaignTopicID: number
  CampaignTypeID: number
  EntryImagePath: string
  PopupImagePath: string
}

/** The field whose weather the member has subscribed to. */
export interface GridWeatherSubscribeInfo {
  GridName: string
  Longitude: string
  Latitude: string
}

export interface MemberBasicInfo {
  /** 2 blocked, 3 closed: the app signs the member out */
  MemberStatusID: number
  IsOutLogin: number
  OutLoginHint: string
  CollectorRolePrivilege: Partial<CollectorRolePrivilege>
  PopupCampaignTopicList: CampaignTopic[]
  CampaignTopicList: CampaignTopic[]
  CurrentDate: string
  GridWeatherSubscribeInfo: Partial<GridWeatherSubscribeInfo>
  /** empty for a farmer */
  TeacherInfo?: Partial<TeacherInfo>
  ServiceRoleIDList: number[]
  /** 0 or absent if the member has never applied for real-name verification */
  IdentificationID?: number
  /** 2: with a face check */
  IdentificationRankID?: number
}
export const getMemberBasicInfo = repeatable<object, MemberBasicInfo>('share/v1/index', 'tarvex.index.basicinfo.get')

export interface MemberDetail {
  Nickname: string
  ImagePath: string
  RealName: string
  GenderID: number
  /** "1990-05-03"; empty or "0000-00-00" if not set */
  Birthday: string
  /** the region is 0 if not set */
  ProvinceID: number
  CityID: number
  CountyID: number
  ProvinceAliasName: string
  CityAliasName: string
  CountyAliasName: string
  /** 0 if the member has never applied for real-name verification */
  IdentificationID: number
  /** 2: verified */
  IdentificationStatusID: number
}
export interface MemberGender {
  GenderID: number
  GenderName: string
}
/** An additional profile field, defined by the operator. */
export interface MemberProperty {
  MemberPropertyID: number
  PropertyTitle: string
  /** 3: one line of text; 4: several lines */
  PropertyTypeID: number
  PropertyValue: string
  IsRequired: 0 | 1
}
interface MemberProfile {
  MemberDetail: MemberDetail
  MemberGenderOptions: MemberGender[]
  MemberPropertyList: MemberProperty[]
}
export const getProfileDetail = repeatable<object, MemberProfile>('share/v1/profile', 'tarvex.profile.detail.get')

export type ProfileChange = Pick<MemberDetail, 'Nickname' | 'ImagePath'> &
  Partial<
    Pick<MemberDetail, 'RealName' | 'GenderID' | 'Birthday' | 'ProvinceID' | 'CityID' | 'CountyID'> & {
      MemberPropertyList: MemberProperty[]
      OpenID: string
    }
  >
/** Fields that are not sent stay unchanged. */
export const editProfile = repeatable<ProfileChange>('share/v1/profile', 'tarvex.profile.detail.edit')

interface MemberStatics {
  ExpCount: number
  ScoreCount: number
  FollowCount: number
  FansCount: number
  LikeCount: number
  FavoriteCount: number
}
/** The member's data on the "my" tab. */
export interface ProfileSummary {
  MemberDetail: { ImagePath: string; Nickname: string; MobileNumber: string }
  MemberRank: { IconPath: string; RankMaxExpCount: number }
  MemberStatics: MemberStatics
  TotalMessageUnreadCount: number
  IsShowProfit: 0 | 1
  IsShowProfitAccount: 0 | 1
  /** 1: ask the member for a name and a portrait */
  IsForceNeedAuthorization: 0 | 1
}
export const getProfileSummary = repeatable<object, ProfileSummary>('share/v1/profile', 'tarvex.profile.basicinfo.get')
