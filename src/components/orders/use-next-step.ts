import { useWayBack } from '../../composables/use-way-back'
import { openPages, relaunch } from '../../platform/pages'
import { setState } from '../../store'

/**
 * Where a person goes on after an order: back to the chat in which it began, or else through the shop. One who has
 * looked at other goods since has left that chat behind.
 */
export function useNextStep(goOn: () => unknown = () => relaunch('/pages/mall/mall')) {
  setState('isCreatedRecord', false)
  const { openChat, backToChat } = useWayBack()
  const isBack =
    openChat && openPages().filter(({ route }) => route === 'page-module/product-detail/product-detail').length <= 1
  return isBack ? { backText: openChat.name, backFun: backToChat } : { backText: '再逛逛', backFun: goOn }
}
