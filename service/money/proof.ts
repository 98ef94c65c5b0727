import type { InvoiceProof } from '../../src/api/money/invoice'
import {
  addProof,
  addProofImages,
  deleteProof,
  getProofDetail,
  getProofImages,
  type ProofImage
} from '../../src/api/money/proof'
import { companies, cooperative } from '../content/companies'
import { answer, refuse } from '../host/answer'
import { minutesAgo } from '../host/times'
import { perWorld, type World } from '../host/world'
import { isDone } from './invoice-desk'

/** The documents with which a company qualifies for special invoices. They are reviewed automatically. */
interface BookedProof extends Omit<InvoiceProof, 'ProofStatusID'> {
  images: ProofImage[]
  handedInAt?: number
}

const proofs = perWorld((): Record<number, BookedProof | undefined> => ({
  1001: {
    ...cooperative,
    handedInAt: minutesAgo(70 * 24 * 60),
    images: [
      { ProofKey: 'BusinessLicense', ProofName: '营业执照', FilePath: 'static/business_license.png' },
      { ProofKey: 'BankPermit', ProofName: '开户许可证', FilePath: 'static/bank_permit.png' }
    ]
  }
}))

/** Returns why the review rejects a proof, or an empty text. The taxpayer code must match the register of companies. */
function refusalOf({ CompanyName, TaxpayerCode }: BookedProof): string {
  const registered = companies.find(company => company.CompanyName === CompanyName)
  return registered && registered.TaxpayerCode !== TaxpayerCode ? '纳税人识别号与营业执照不一致，请核对后重新提交' : ''
}

/** Returns a member's proof with its status: 1 no documents, 2 under review, 3 approved, 4 rejected. */
export function proofOf(world: World, MemberID: number): InvoiceProof | undefined {
  const proof = proofs(world)[MemberID]
  if (!proof) return undefined
  const { images: _images, handedInAt, ...company } = proof
  return { ...company, ProofStatusID: !handedInAt ? 1 : !isDone(world, handedInAt) ? 2 : refusalOf(proof) ? 4 : 3 }
}
/** The fields that tell the app whether the member can apply for special invoices. */
export const optionsFor = (world: World, MemberID: number) => ({
  ProofData: proofOf(world, MemberID) ?? {},
  SpecialCanApply: 1 as const,
  IsNeedVerifyProof: 1 as const
})

const lockedDays = 30
answer(getProofDetail, (_params, { world, member: { MemberID } }) => {
  const proof = proofs(world)[MemberID]
  const Proof = proofOf(world, MemberID)
  const isLocked = Proof?.ProofStatusID === 3 && proof!.handedInAt! > minutesAgo(lockedDays * 24 * 60)
  return {
    IsNeedUploadProofFile: 1 as const,
    Proof,
    ProofRecord: Proof?.ProofStatusID === 4 ? { RejectMemo: refusalOf(proof!) } : {},
    IsDel: isLocked ? (0 as const) : (1 as const),
    DelTime: lockedDays
  }
})
answer(
  addProof,
  (
    { CompanyName, TaxpayerCode, RegisterAddress, PhoneNumber, BankName, AccountNumber },
    { world, member: { MemberID } }
  ) => {
    if (!/^[0-9A-Z]{15,20}$/i.test(TaxpayerCode)) throw refuse('请填写正确的纳税人识别号')
    proofs(world)[MemberID] = {
      CompanyName,
      TaxpayerCode,
      RegisterAddress,
      PhoneNumber,
      BankName,
      AccountNumber,
      images: proofs(world)[MemberID]?.images ?? []
    }
  }
)
answer(addProofImages, ({ ImgPaths }, { world, member }) => {
  const proof = proofs(world)[member.MemberID]
  if (!proof || !ImgPaths.length || ImgPaths.some(({ FilePath }) => !FilePath)) throw refuse('请先上传相关资质文件')
  Object.assign(proof, { images: ImgPaths, handedInAt: Date.now() })
})
answer(getProofImages, (_params, { world, member }) => proofs(world)[member.MemberID]?.images ?? [])
answer(deleteProof, (_params, { world, member }) => {
  delete proofs(world)[member.MemberID]
})
