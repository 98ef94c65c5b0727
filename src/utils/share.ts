import { showModal } from '../platform/dialogs'
import { share, type ShareRequest } from '../platform/share'
import { settings } from '../settings'
import { state } from '../store'
import { staticImage } from './pictures'

export type ShareInfo = Partial<Omit<ShareRequest, 'miniProgram'>> & { miniProgram?: { path?: string } }

/** Shares a card to the chat app. It opens the home tab unless it names another screen. */
export async function $appShare({
  provider = 'weixin',
  scene = 'WXSceneSession',
  type = 5,
  title = 'Verdaqo',
  summary = 'Verdaqo',
  imageUrl = '/static/logo.png',
  href,
  miniProgram
}: ShareInfo): Promise<void> {
  const card = {
    id: settings.miniProgramId,
    path: miniProgram?.path ?? '/pages/index/index',
    type: 0 as const,
    webUrl: '#'
  }
  if ((await share({ provider, scene, type, title, summary, imageUrl, href, miniProgram: card })) === 'fail') {
    await showModal({
      title: '提示',
      content: '请先安装微信APP',
      showCancel: false,
      confirmText: '我知道了',
      confirmColor: state.MasterColor
    })
  }
}

/** Returns the card of a screen, with the platform's title. */
export const platformCard = (path: string, imageUrl = staticImage('app_share_agricultural.jpg')) => ({
  title: `${state.platformTitle} - ${state.platformSlogon}`,
  imageUrl,
  path
})
