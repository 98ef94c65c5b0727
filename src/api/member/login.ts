import { action, repeatable } from '../action'
import type { TeacherInfo } from './member'

export const getIfImageCode = repeatable<object, { IsEnable: number }>(
  'share/v1/login',
  'tarvex.mobilelogin.authcode.config.get'
)
export const getLoginType = repeatable<object, { DefaultLoginPage: number }>('share/v1/login', 'tarvex.loginway.get')

/** Titles of the agreements. `getAgreementContent` loads an agreement by the name of its field, not by its title. */
export interface AgreementNames {
  MemberAgreement: string
  PrivacyAgreement: string
  FaceVerifyAgreement: string
}
export const getAgreementNames = repeatable<object, AgreementNames>('share/v1/login', 'tarvex.agreementname.get')

/** Returns a captcha. If `getIfImageCode` returns 1, an SMS code is only sent with the text in the picture. */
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
  /** 1: this sign-in has created the account */
  IsNewMember: 0 | 1
  LastLoginTime: string
  /** empty for a farmer */
  TeacherInfo?: Partial<TeacherInfo>
  ServiceRoleIDList: number[]
}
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
 * Signs in with the phone number that the carrier has confirmed. The two `Carrier` fields let the service check it.
 * Their names must differ from `OpenID` in more than the case, because some services ignore the case.
 */
export const rapidLogin = action<
  SignInFields & { MobileNumber?: string; CarrierToken: string; CarrierOpenID: string },
  LoginResult
>('share/v1/login', 'tarvex.mobilelogin.rapidconfirm')

export const closeMember = action('share/v1/login', 'tarvex.member.close')
