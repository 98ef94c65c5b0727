import { CapacitorWechat } from '@capgo/capacitor-wechat'
import { showLoading, showToast } from '../dialogs'
import { readPicture } from '../files'
import type { Outcome } from '../phone'
import { addressOf, type ShareRequest } from '../share'
import { keepPlace } from './place'

// Starts WeChat's SDK. It collects data about the phone, so capacitor.config.ts must not contain these settings: the plugin
// would start the SDK before the user has agreed. The plugin stores them, because Android may end the app during a payment.
void CapacitorWechat.initialize({
  appId: import.meta.env.VITE_WECHAT_APP_ID,
  universalLink: import.meta.env.VITE_WECHAT_UNIVERSAL_LINK
})

/** A payment order with the names that WeChat uses for apps. */
interface WechatOrder {
  partnerid: string
  prepayid: string
  noncestr: string
  timestamp: number | string
  package: string
  sign: string
}

async function outcomeOf(answer: Promise<void>): Promise<Outcome> {
  try {
    await answer
    return 'success'
  } catch (error) {
    // The plugin has error codes only on Android. "superseded": the user has returned from WeChat without an answer, and has
    // now started something else.
    return /cancel|superseded/i.test((error as Error).message) ? 'cancel' : 'fail'
  }
}

/** Resolves when the user has returned to the app, after a moment in which WeChat's answer would arrive. */
function returned(): Promise<void> {
  return new Promise(resolve => {
    document.addEventListener('visibilitychange', function follow() {
      if (document.visibilityState === 'hidden') return
      document.removeEventListener('visibilitychange', follow)
      setTimeout(resolve, 1500)
    })
  })
}

export async function payWithWechat(order: unknown): Promise<Outcome> {
  if (!(await CapacitorWechat.isInstalled()).installed) {
    showToast('请先安装微信APP')
    return 'fail'
  }
  const { partnerid, prepayid, noncestr, timestamp, package: packageText, sign } = order as WechatOrder
  const answer = CapacitorWechat.sendPaymentRequest({
    partnerId: partnerid,
    prepayId: prepayid,
    nonceStr: noncestr,
    timeStamp: String(timestamp),
    package: packageText,
    sign
  })
  // WeChat does not answer if the user switches back to the app himself. Like a cancelled payment, this leads to the order,
  // which shows whether it has been paid.
  return Promise.race([outcomeOf(answer), returned().then(() => 'cancel' as const)])
}

/** Returns a picture as a JPEG file in text form. WeChat cannot load the app's own pictures, and refuses large ones. */
async function pictureOf(address: string, longestSide: number): Promise<string> {
  const mask = showLoading()
  try {
    return await readPicture(address, longestSide)
  } finally {
    mask.hide()
  }
}

export async function share(card: ShareRequest): Promise<Outcome> {
  keepPlace()
  const { type, title, summary, imageUrl, miniProgram } = card
  const scene = card.scene === 'WXSceneTimeline' ? 1 : 0
  if (type === 2) {
    const picture = await pictureOf(imageUrl, 1280).catch(() => showToast('图片加载失败，请检查网络'))
    return picture ? outcomeOf(CapacitorWechat.share({ scene, type: 'image', imageUrl: picture })) : 'cancel'
  }
  const small = await pictureOf(imageUrl, 400).catch(() => pictureOf('static/logo.png', 400))
  const words = { scene, title, description: summary }
  return outcomeOf(
    CapacitorWechat.share(
      type === 0 || !miniProgram.id
        ? { ...words, type: 'link', link: addressOf(card), thumbUrl: small }
        : {
            ...words,
            type: 'miniprogram',
            imageUrl: small,
            miniProgramUsername: miniProgram.id,
            miniProgramPath: miniProgram.path,
            miniProgramType: miniProgram.type,
            miniProgramWebPageUrl: miniProgram.webUrl
          }
    )
  )
}
