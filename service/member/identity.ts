import { getFaceVerifyUrl, getIdentificationDetail, updateFaceVerify } from '../../src/api/member/identity'
import { answer, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { identityOf, profileOf } from './member'
import { faceResult } from './phone'

/** The name and identity card number that each member has submitted last. */
const identities = perWorld(
  () =>
    new Map([
      [1001, { RealName: '王大山', IDNumber: '370783197204180018' }],
      [2001, { RealName: '陈立文', IDNumber: '370102196809020032' }]
    ])
)

const isVerified = (world: World, MemberID: number) => profileOf(world, { MemberID }).IdentificationStatusID === 2

answer(getIdentificationDetail, (_params, { world, member }) => {
  const identity = identities(world).get(member.MemberID)
  if (!identity) return {}
  const { RealName, IDNumber } = identity
  return {
    IdentificationDetail: {
      IdentificationRankID: identityOf(world, member).IdentificationRankID,
      IdentificationStatusID: profileOf(world, member).IdentificationStatusID,
      IdentityName: RealName,
      EncIdentityName: RealName.replace(/(?<=^.)./, '*'),
      LicenseNumber: IDNumber,
      EncLicenseNumber: IDNumber.replace(/(?<=^.{4}).*(?=.{4}$)/, '**********'),
      VerifyMemo: ''
    }
  }
})

answer(getFaceVerifyUrl, ({ RealName, IDNumber }, { world, member: { MemberID } }) => {
  if (isVerified(world, MemberID)) throw refuse('您已完成实名认证，不能修改', '', 20001)
  const holder = [...identities(world)].find(
    ([id, identity]) => identity.IDNumber === IDNumber && isVerified(world, id)
  )
  if (holder) throw refuse('该身份证已被其他账号认证', '', 20001)
  identities(world).set(MemberID, { RealName, IDNumber })
})

answer(updateFaceVerify, ({ FaceVerifyResult, certifyId }, { world, member }) => {
  if (FaceVerifyResult !== 'SUCCESS') return
  const identity = identities(world).get(member.MemberID)
  if (!identity || !faceResult(world, certifyId)) throw refuse('刷脸认证未通过，请重新认证', '', 20001)
  Object.assign(profileOf(world, member), {
    RealName: identity.RealName,
    IdentificationID: member.MemberID,
    IdentificationStatusID: 2
  })
})

/** Submits an identity for review. It is approved or rejected after `reviewTime`. */
export function reviewIdentity(world: World, MemberID: number, identity: { RealName: string; IDNumber: string }): void {
  identities(world).set(MemberID, identity)
  const profile = profileOf(world, { MemberID })
  profile.IdentificationStatusID = 1
  setTimeout(() => {
    profile.IdentificationStatusID = isBelievable(identity.IDNumber) ? 2 : 3
  }, reviewTime).unref()
}
/** Duration of a review in milliseconds. */
export const reviewTime = 15000
export const isIDNumber = (text: string) => /^\d{17}[\dX]$/i.test(text)
export const isBelievable = (IDNumber: string) => !IDNumber.endsWith('0000')
