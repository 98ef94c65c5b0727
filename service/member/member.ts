import {
  editProfile,
  getMemberBasicInfo,
  getProfileDetail,
  getProfileSummary,
  type MemberDetail,
  type MemberProperty
} from '../../src/api/member/member'
import { members, type Member } from '../content/members'
import { regionName } from '../content/regions'
import { follows } from './follow'
import { collectorRights } from '../farm/gather'
import { answer, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { unreadNotices } from '../chat/notice'
import { attentionFor } from '../posts/post'
import { balanceOf } from '../money/wallet'
import { homeField } from '../farm/weather'

/** False for new members, who see the popup of a gift campaign. */
const hasSeenCampaign = ({ MemberID }: Member) => MemberID !== 1003 && members.some(each => each.MemberID === MemberID)
const giftCampaigns = (
  [
    [7, 'shirt'],
    [10, 'book']
  ] as const
).map(([CampaignTypeID, name], index) => ({
  CampaignTopicID: index + 1,
  CampaignTypeID,
  EntryImagePath: `banner/${name}-702x360.jpg`,
  PopupImagePath: `banner/${name}-600x760.jpg`
}))

answer(getMemberBasicInfo, (params: { MemberID?: number | string }, { world, visitor }) => ({
  // Use the requested id: if the account has been closed, the member is signed out, but the app must still learn the
  // status.
  MemberStatusID: world.members.find(({ MemberID }) => MemberID === Number(params.MemberID))?.MemberStatusID ?? 1,
  IsOutLogin: 0,
  OutLoginHint: '',
  CollectorRolePrivilege: visitor && !visitor.TeacherInfo ? collectorRights(world, visitor.MemberID) : {},
  PopupCampaignTopicList: visitor && !hasSeenCampaign(visitor) ? giftCampaigns.slice(0, 1) : [],
  CampaignTopicList: giftCampaigns,
  CurrentDate: new Date().toLocaleDateString('zh-CN', {
    timeZone: 'Asia/Shanghai',
    month: 'long',
    day: 'numeric',
    weekday: 'long'
  }),
  GridWeatherSubscribeInfo: homeField(world, visitor?.MemberID) ?? {},
  TeacherInfo: visitor?.TeacherInfo ?? {},
  ServiceRoleIDList: [1],
  ...(visitor && identityOf(world, visitor))
}))

/** The profile of a member, without nickname and picture. */
interface Profile extends Omit<MemberDetail, 'Nickname' | 'ImagePath' | `${string}AliasName`> {
  properties: Record<number, string>
}
const emptyProfile: Profile = {
  RealName: '',
  GenderID: 0,
  Birthday: '0000-00-00',
  ProvinceID: 0,
  CityID: 0,
  CountyID: 0,
  IdentificationID: 0,
  IdentificationStatusID: 0,
  properties: {}
}
const initialProfiles: Record<number, Partial<Profile> | undefined> = {
  1001: {
    RealName: '王大山',
    GenderID: 1,
    Birthday: '1972-04-18',
    ProvinceID: 370000,
    CityID: 370700,
    CountyID: 370783,
    IdentificationID: 31,
    IdentificationStatusID: 2,
    properties: { 1: '12', 2: '种了二十年大棚番茄，愿意和大家交流。' }
  },
  1002: { GenderID: 2, properties: { 1: '5' } },
  2001: {
    RealName: '陈立文',
    GenderID: 1,
    Birthday: '1968-09-02',
    ProvinceID: 370000,
    CityID: 370100,
    CountyID: 370102,
    IdentificationID: 32,
    IdentificationStatusID: 2
  }
}
const profiles = perWorld((): Record<number, Profile | undefined> => ({}))
export const profileOf = (world: World, { MemberID }: Pick<Member, 'MemberID'>): Profile =>
  (profiles(world)[MemberID] ??= structuredClone({ ...emptyProfile, ...initialProfiles[MemberID] }))

export function identityOf(world: World, member: Member) {
  const { IdentificationID, IdentificationStatusID } = profileOf(world, member)
  return { IdentificationID, IdentificationRankID: IdentificationStatusID === 2 ? 2 : 1 }
}

/** Additional questions of the profile form. Teachers are not asked the first. */
const properties: Omit<MemberProperty, 'PropertyValue'>[] = [
  { MemberPropertyID: 1, PropertyTitle: '种植面积（亩）', PropertyTypeID: 3, IsRequired: 1 },
  { MemberPropertyID: 2, PropertyTitle: '个人介绍', PropertyTypeID: 4, IsRequired: 0 }
]

answer(getProfileDetail, (_params, { world, member }) => {
  const { properties: values, ...profile } = profileOf(world, member)
  return {
    MemberDetail: {
      Nickname: member.Nickname,
      ImagePath: member.ImagePath,
      ...profile,
      ProvinceAliasName: regionName(profile.ProvinceID),
      CityAliasName: regionName(profile.CityID),
      CountyAliasName: regionName(profile.CountyID)
    },
    MemberGenderOptions: [
      { GenderID: 1, GenderName: '男' },
      { GenderID: 2, GenderName: '女' }
    ],
    MemberPropertyList: properties
      .slice(member.TeacherInfo ? 1 : 0)
      .map(property => ({ ...property, PropertyValue: values[property.MemberPropertyID] ?? '' }))
  }
})

answer(
  editProfile,
  (
    { Nickname, ImagePath, MemberPropertyList = [], RealName, GenderID, Birthday, ProvinceID, CityID, CountyID },
    { world, member }
  ) => {
    const profile = profileOf(world, member)
    if (/客服|官方|管理员/.test(Nickname)) throw refuse('昵称不能使用平台名义', '', 20001)
    if (profile.IdentificationStatusID === 2 && RealName !== undefined && RealName !== profile.RealName)
      throw refuse('已实名认证，姓名不可修改', '', 20001)
    Object.assign(member, { Nickname, ImagePath })
    const changed = { RealName, GenderID, Birthday: Birthday?.trim(), ProvinceID, CityID, CountyID }
    Object.assign(profile, Object.fromEntries(Object.entries(changed).filter(([, value]) => value !== undefined)))
    for (const { MemberPropertyID, PropertyValue } of MemberPropertyList)
      profile.properties[MemberPropertyID] = PropertyValue
  }
)

/** The experience at which each rank ends. */
export const ranks = [200, 1000, 3000, 8000, 20000, 50000]

answer(getProfileSummary, (_params, visit) => {
  const { world, member } = visit
  const { MemberID, ImagePath, Nickname, MobileNumber } = member
  const [ExpCount, ScoreCount] = [balanceOf(world, MemberID, 'experience'), balanceOf(world, MemberID, 'points')]
  const rank = ranks.findIndex(most => ExpCount < most)
  const { likes, favorites } = attentionFor(world, MemberID)
  const sells = MemberID === 1001 || member.TeacherInfo ? 1 : 0
  return {
    MemberDetail: { ImagePath, Nickname, MobileNumber: MobileNumber.replace(/^(\d{3})\d{4}/, '$1****') },
    MemberRank: { IconPath: `static/rank_badge${rank + 1}.png`, RankMaxExpCount: ranks[rank]! },
    MemberStatics: {
      ExpCount,
      ScoreCount,
      LikeCount: likes,
      FavoriteCount: favorites,
      FollowCount: follows(world).filter(follow => follow.MemberID === MemberID).length,
      FansCount: follows(world).filter(follow => follow.FollowMemberID === MemberID).length
    },
    TotalMessageUnreadCount: unreadNotices(visit),
    IsShowProfit: sells,
    IsShowProfitAccount: sells,
    IsForceNeedAuthorization: !ImagePath || /^M\d+$/.test(Nickname) ? 1 : 0
  }
})
