import { repeatable } from '../action'
import type { CompanyRegistration, InvoiceProof } from './invoice'

const endpoint = 'sharemall/v1/proof'

export interface ProofDetail {
  /** 1: the company must also upload documents */
  IsNeedUploadProofFile?: 0 | 1
  Proof?: Partial<InvoiceProof>
  /** the last review, with the reason if it was rejected */
  ProofRecord?: { RejectMemo?: string }
  /** 1: can be deleted now */
  IsDel?: 0 | 1
  /** days after the approval during which it cannot be deleted */
  DelTime?: number
}
export const getProofDetail = repeatable<object, ProofDetail>(endpoint, 'tarvex.proof.detail.get')
/** Submits the qualification, also after a change. */
export const addProof = repeatable<CompanyRegistration>(endpoint, 'tarvex.proof.add')
export interface ProofImage {
  ProofName: string
  FilePath: string
  ProofKey: string
}
export const addProofImages = repeatable<{ ImgPaths: ProofImage[] }>(endpoint, 'tarvex.proofimage.add')
export const getProofImages = repeatable<object, Pick<ProofImage, 'ProofName' | 'FilePath'>[]>(
  endpoint,
  'tarvex.proofimage.get'
)
export const deleteProof = repeatable(endpoint, 'tarvex.proof.delete')
