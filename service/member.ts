import { getMemberBasicInfo, getProfileDetail } from '../src/api/member'
import { answer } from './host/answer'

answer(getMemberBasicInfo, (_params, { visitor }) => ({
  MemberStatusID: visitor?.MemberStatusID ?? 1,
  IsOutLogin: 0,
  OutLoginHint: '',
  CollectorRolePrivilege: {},
  PopupCampaignTopicList: [],
  CampaignTopicList: [],
  TeacherInfo: visitor?.TeacherInfo ?? {},
  ServiceRoleIDList: [1]
}))

answer(getProfileDetail, (_params, { member }) => ({ MemberDetail: { Nickname: member.Nickname, ImagePath: member.ImagePath } }))
