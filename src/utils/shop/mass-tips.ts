import { getMassTips } from '../../api/operator-actions'
import { showModal } from '../../platform/dialogs'
import { quietly } from '../../request'

/**
 * The bulk-purchase tip for goods just added to the cart, or for the whole cart; empty when none applies, or none can be
 * had: the goods is in the cart either way.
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
