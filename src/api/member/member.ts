import { repeatable } from '../action'
import type { CropCategory } from '../farm/category'

export interface TeacherInfo {
  TeacherID: number
  IsWork: 0 | 1
  IsInWork: 0 | 1
  /** daily service hours, "09:00" */
  WorkStartMinute: string
  WorkEndMinute: string
  /** 1: opens, closes and sets his hours himself; 2: sets his hours only; else neither */
  ServiceTypeID: number
  ServiceRoleID: number
  /** badge beside the teacher's name */
  IconPath: string
  /** the crops he advises on, by family, and how many they are */
  ServeCategoryList: CropCategory[]
  ServeCategoryCount: number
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

/** A gift campaign. CampaignTypeID 7: shirt; 10: book. */
export interface CampaignTopic {
  CampaignTopicID: number
  CampaignTypeID: number
  /** pictures of its tile and of its popup */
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
  /** 1 in good standing; 2 and 3 sign the member out */
  MemberStatusID: number
  IsOutLogin: number
  OutLoginHint: string
  CollectorRolePrivilege: Partial<CollectorRolePrivilege>
  PopupCampaignTopicList: CampaignTopic[]
  CampaignTopicList: CampaignTopic[]
  /** today, for display */
  CurrentDate: string
  /** empty when there is none */
  GridWeatherSubscribeInfo: Partial<GridWeatherSubscribeInfo>
  /** empty for a farmer */
  TeacherInfo?: Partial<TeacherInfo>
  ServiceRoleIDList: number[]
  /** his identity check, if any, and 2 when he has passed it */
  IdentificationID?: number
  IdentificationRankID?: number
}
export const getMemberBasicInfo = repeatable<object, MemberBasicInfo>('share/v1/index', 'tarvex.index.basicinfo.get')

export interface MemberDetail {
  Nickname: string
  ImagePath: string
  RealName: string
  GenderID: number
  /** "1990-05-03"; empty or "0000-00-00" while it is not set */
  Birthday: string
  /** 0 while the member has named no region */
  ProvinceID: number
  CityID: number
  CountyID: number
  ProvinceAliasName: string
  CityAliasName: string
  CountyAliasName: string
  /** his identity check, and 2 when he has passed it */
  IdentificationID: number
  IdentificationStatusID: number
}
export interface MemberGender {
  GenderID: number
  GenderName: string
}
/** A further line of the profile. PropertyTypeID 3: one line of text; 4: an introduction. */
export interface MemberProperty {
  MemberPropertyID: number
  PropertyTitle: string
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
/** Fields that are not sent stay as they are. */
export const editProfile = repeatable<ProfileChange>('share/v1/profile', 'tarvex.profile.detail.edit')

/** What a member has gathered. */
interface MemberStatics {
  ExpCount: number
  ScoreCount: number
  FollowCount: number
  FansCount: number
  LikeCount: number
  FavoriteCount: number
}
/** What the member sees of himself in his own tab. */
export interface ProfileSummary {
  MemberDetail: { ImagePath: string; Nickname: string; MobileNumber: string }
  MemberRank: { IconPath: string; RankMaxExpCount: number }
  MemberStatics: MemberStatics
  TotalMessageUnreadCount: number
  IsShowProfit: 0 | 1
  IsShowProfitAccount: 0 | 1
  /** 1: he is to give a name and a picture */
  IsForceNeedAuthorization: 0 | 1
}
export const getProfileSummary = repeatable<object, ProfileSummary>('share/v1/profile', 'tarvex.profile.basicinfo.get')
