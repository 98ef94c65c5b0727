import { action, repeatable } from '../action'
import type { TeacherInfo } from './member'

export const getIfImageCode = repeatable<object, { IsEnable: number }>(
  'share/v1/login',
  'tarvex.mobilelogin.authcode.config.get'
)
export const getLoginType = repeatable<object, { DefaultLoginPage: number }>('share/v1/login', 'tarvex.loginway.get')

/** Titles of the agreements. */
export interface AgreementNames {
  MemberAgreement: string
  PrivacyAgreement: string
  FaceVerifyAgreement: string
}
export const getAgreementNames = repeatable<object, AgreementNames>('share/v1/login', 'tarvex.agreementname.get')

/** A picture with the text that has to be typed before an SMS code is sent. */
export const getImageCode = repeatable<{ ClientID: number | string }, { ImageAuthCode: string }>(
  'share/v1/login',
  'tarvex.mobilelogin.imageauthcode.get'
)
export const sendAuthCode = action<{ MobileNumber: string; ClientID: number | string; ImageAuthCode: string }>(
  'share/v1/login',
  'tarvex.mobilelogin.sendauthcode'
)

export interface LoginResult {
  MemberID: number
  MobileNumber: string
  ImDomain: string
  /** empty when the member has no messaging account */
  ImUser: string
  ImPass: string
  ImService: string
  IsTeacher: 0 | 1
  /** 1: this sign-in has registered him */
  IsNewMember: 0 | 1
  LastLoginTime: string
  /** empty for a farmer */
  TeacherInfo?: Partial<TeacherInfo>
  ServiceRoleIDList: number[]
}
/** What both ways of signing in tell besides the number. */
export interface SignInFields {
  ClientID: number | string
  OpenID: string
  UnionID: string
  InviterMemberID: number | ''
  ProvinceID: number | string
  CityID: number | string
  CountyID: number | string
}
export const confirmLogin = action<
  SignInFields & { MobileNumber: string; ImageAuthCode: string; Code: string },
  LoginResult
>('share/v1/login', 'tarvex.mobilelogin.confirm')
/**
 * The carrier's proof goes along, for a service that believes no number without it. Its names must differ from `OpenID`
 * in more than their case: not every service minds that.
 */
export const rapidLogin = action<
  SignInFields & { MobileNumber?: string; CarrierToken: string; CarrierOpenID: string },
  LoginResult
>('share/v1/login', 'tarvex.mobilelogin.rapidconfirm')

export const closeMember = action('share/v1/login', 'tarvex.member.close')
