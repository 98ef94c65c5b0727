import { repeatable } from '../action'

/** The state of a member's real-name verification. */
export interface RealNameStatus {
  /** how thorough the verification is; 2: with a face check */
  IdentificationRankID: number
  /** 1 under review, 2 verified, 3 and 4 not passed */
  IdentificationStatusID: number
  /** in the fields with `Enc` the middle is masked */
  IdentityName: string
  EncIdentityName: string
  LicenseNumber: string
  EncLicenseNumber: string
  /** why the verification was not passed */
  VerifyMemo: string
}
export const getIdentificationDetail = repeatable<
  object,
  { /** absent if the member has never applied */ IdentificationDetail?: Partial<RealNameStatus> }
>('sharemall/v1/myaccount', 'tarvex.identification.detail.get')

/**
 * Asks whether the member may start a face check. The service refuses if he is already verified, or if another account
 * uses the number.
 */
export const getFaceVerifyUrl = repeatable<{ RealName: string; IDNumber: string }>(
  'sharemall/v2/myaccount',
  'tarvex.identification.faceverifyurl.get'
)
/** Reports the end of the face check `certifyId`. The service looks up the result itself. */
export const updateFaceVerify = repeatable<{ FaceVerifyResult: 'SUCCESS' | 'FAIL'; certifyId: string }>(
  'sharemall/v2/myaccount',
  'tarvex.identification.faceverify.update'
)
