import { repeatable } from '../action'

/** What the service knows of who a member is by law. */
export interface RealNameStatus {
  /** 2: his face has been checked */
  IdentificationRankID: number
  /** 1 under review, 2 verified, 3 and 4 not passed */
  IdentificationStatusID: number
  /** the Enc fields hide the middle */
  IdentityName: string
  EncIdentityName: string
  LicenseNumber: string
  EncLicenseNumber: string
  /** why he has not passed */
  VerifyMemo: string
}
export const getIdentificationDetail = repeatable<
  object,
  { /** absent when he was never verified */ IdentificationDetail?: Partial<RealNameStatus> }
>('sharemall/v1/myaccount', 'tarvex.identification.detail.get')

/** Asks whether a face check may begin for this name and number. */
export const getFaceVerifyUrl = repeatable<{ RealName: string; IDNumber: string }>(
  'sharemall/v2/myaccount',
  'tarvex.identification.faceverifyurl.get'
)
/** Tells how the check went. The service asks for itself: `certifyId` names the check. */
export const updateFaceVerify = repeatable<{ FaceVerifyResult: 'SUCCESS' | 'FAIL'; certifyId: string }>(
  'sharemall/v2/myaccount',
  'tarvex.identification.faceverify.update'
)
