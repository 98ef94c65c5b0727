import svgCaptcha from 'svg-captcha'
import {
  closeMember,
  confirmLogin,
  getAgreementNames,
  getIfImageCode,
  getImageCode,
  getLoginType,
  rapidLogin,
  sendAuthCode,
  type LoginResult
} from '../../src/api/member/login'
import {
  changeMobileNumber,
  checkOldMobileAuthCode,
  sendNewMobileAuthCode,
  sendOldMobileAuthCode
} from '../../src/api/operator-actions'
import { member as newMember, type Member } from '../content/members'
import { answer, refuse, type Visit } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { recordInvitation } from './invite'
import { accountOf } from '../chat/messaging'
import { carrierNumber } from './phone'
import { sendCode, takeCode, sentCodes } from './sms'

answer(getIfImageCode, () => ({ IsEnable: 0 }))
answer(getLoginType, () => ({ DefaultLoginPage: 0 }))
answer(getAgreementNames, () => ({
  MemberAgreement: '用户协议',
  PrivacyAgreement: '隐私政策',
  FaceVerifyAgreement: '人脸识别服务协议'
}))

/** The text of the newest captcha of each client. */
const captchas = perWorld(() => new Map<number, string>())

answer(getImageCode, (_params, { world, client }) => {
  if (!client) throw refuse('设备未登记')
  const { text, data } = svgCaptcha.create({
    ignoreChars: '0Oo1IilL',
    noise: 2,
    width: 120,
    height: 40,
    fontSize: 50,
    background: '#eef5ef'
  })
  captchas(world).set(client.ClientID, text)
  sentCodes(world).set('captcha', text)
  return { ImageAuthCode: `data:image/svg+xml;base64,${btoa(data)}` }
})

answer(sendAuthCode, ({ MobileNumber, ImageAuthCode }, { world, client }) => {
  const text = client && captchas(world).get(client.ClientID)
  if (text && text.toLowerCase() !== ImageAuthCode.trim().toLowerCase()) throw refuse('图形验证码错误')
  sendCode(world, 'sign in', MobileNumber)
})

answer(confirmLogin, ({ MobileNumber, Code, InviterMemberID }, visit) => {
  takeCode(visit.world, 'sign in', MobileNumber, Code)
  return signIn(visit, MobileNumber, InviterMemberID)
})

answer(rapidLogin, ({ MobileNumber, CarrierToken, CarrierOpenID, InviterMemberID }, visit) => {
  if (!MobileNumber || carrierNumber(visit.world, CarrierToken, CarrierOpenID) !== MobileNumber)
    throw refuse('本机号码校验失败，请使用验证码登录')
  return signIn(visit, MobileNumber, InviterMemberID)
})

const lastSignIns = perWorld(() => new Map<number, string>())
const closed = 3
/** Finds the member with this phone number. With `isClosed`, finds a closed account instead. */
const holderOf = (world: World, MobileNumber: string, isClosed = false) =>
  world.members.find(member => member.MobileNumber === MobileNumber && (member.MemberStatusID === closed) === isClosed)

/** Signs the member with this phone number in on the client. Reopens a closed account, and registers an unknown number. */
function signIn({ world, client }: Visit, MobileNumber: string, inviter?: number | string): LoginResult {
  if (!client) throw refuse('设备未登记')
  const existing = holderOf(world, MobileNumber) ?? holderOf(world, MobileNumber, true)
  const member = existing ?? register(world, MobileNumber, inviter)
  if (member.MemberStatusID === 2) throw refuse('该账号已停用，请联系客服')
  member.MemberStatusID = 1
  const { MemberID, ImPass, TeacherInfo } = member
  client.MemberID = MemberID
  const LastLoginTime = lastSignIns(world).get(MemberID) ?? ''
  lastSignIns(world).set(MemberID, new Date().toLocaleString('sv', { timeZone: 'Asia/Shanghai' }))
  return {
    MemberID,
    MobileNumber,
    ...accountOf(member),
    ImPass,
    IsTeacher: TeacherInfo ? 1 : 0,
    IsNewMember: existing ? 0 : 1,
    LastLoginTime,
    TeacherInfo: TeacherInfo ?? {},
    ServiceRoleIDList: [1]
  }
}

function register(world: World, MobileNumber: string, inviter?: number | string): Member {
  const MemberID = Math.max(...world.members.map(member => member.MemberID)) + 1
  const member = { ...newMember(MemberID, MobileNumber, `M${MemberID}`), ImagePath: '' }
  world.members.push(member)
  recordInvitation(world, Number(inviter), member)
  return member
}

answer(closeMember, (_params, { world, member }) => {
  member.MemberStatusID = closed
  for (const client of world.clients) if (client.MemberID === member.MemberID) client.MemberID = 0
})

/** Members who have confirmed their old phone number and may enter a new one. */
const confirmedMembers = perWorld(() => new Set<number>())

answer(sendOldMobileAuthCode, (_params, { world, member }) => sendCode(world, 'old number', member.MobileNumber))
answer(checkOldMobileAuthCode, ({ AuthCode }, { world, member }) => {
  takeCode(world, 'old number', member.MobileNumber, AuthCode)
  confirmedMembers(world).add(member.MemberID)
})

function checkNewNumber(world: World, { MemberID }: Member, MobileNumber: string): void {
  if (!confirmedMembers(world).has(MemberID)) throw refuse('请先验证原手机号')
  if (holderOf(world, MobileNumber)) throw refuse('该手机号已被使用')
}
answer(sendNewMobileAuthCode, ({ MobileNumber }, { world, member }) => {
  checkNewNumber(world, member, MobileNumber)
  sendCode(world, 'new number', MobileNumber)
})
answer(changeMobileNumber, ({ AuthCode, MobileNumber }, { world, member }) => {
  checkNewNumber(world, member, MobileNumber)
  takeCode(world, 'new number', MobileNumber, AuthCode)
  confirmedMembers(world).delete(member.MemberID)
  member.MobileNumber = MobileNumber
})
