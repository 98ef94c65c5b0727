import { getMassTips } from '../../api/operator-actions'
import { showModal } from '../../platform/dialogs'
import { quietly } from '../../request'

/**
 * Returns the bulk-purchase tip for a product just added to the cart, or for the whole cart. Returns an empty text if there
 * is none or if the request fails.
 */
export async function getIsSatisfyMassTips(ProductID: number | string, source = ''): Promise<string> {
  const { Data } = await quietly(() => getMassTips({ ProductID, Source: source })).catch(() => ({ Data: undefined }))
  return Data?.Tips ?? ''
}

export async function publicMassTipsFun(tip: string, then?: () => void): Promise<void> {
  await showModal({ title: '提示', content: tip, showCancel: false, confirmText: '我知道了' })
  then?.()
}

export async function tellMassTips(...goods: Parameters<typeof getIsSatisfyMassTips>): Promise<void> {
  const tip = await getIsSatisfyMassTips(...goods)
  if (tip) await publicMassTipsFun(tip)
}
