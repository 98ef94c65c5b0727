import { useWayBack } from '../../composables/use-way-back'
import { openPages, relaunch } from '../../platform/pages'
import { setState } from '../../store'

/**
 * Returns text and action of the button that follows an order: back to the chat below, or else to the shop. With more than
 * one detail screen open the user has browsed the shop since, and does not return to the chat.
 */
export function useNextStep(openShop: () => unknown = () => relaunch('/pages/mall/mall')) {
  setState('isCreatedRecord', false)
  const { openChat, backToChat } = useWayBack()
  const leadsToChat =
    openChat && openPages().filter(({ route }) => route === 'page-module/product-detail/product-detail').length <= 1
  return leadsToChat ? { backText: openChat.name, backFun: backToChat } : { backText: '再逛逛', backFun: openShop }
}
