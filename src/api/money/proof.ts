import { repeatable } from '../action'
import type { CompanyRegistration, InvoiceProof } from './invoice'

const endpoint = 'sharemall/v1/proof'

export interface ProofDetail {
  /** 1: the company's documents are asked for too */
  IsNeedUploadProofFile?: 0 | 1
  Proof?: Partial<InvoiceProof>
  /** the last review; the reason when it was refused */
  ProofRecord?: { RejectMemo?: string }
  /** 1: it may be deleted now, otherwise only so many days after its approval */
  IsDel?: 0 | 1
  DelTime?: number
}
export const getProofDetail = repeatable<object, ProofDetail>(endpoint, 'tarvex.proof.detail.get')
/** Hands it in, and hands it in again. */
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
