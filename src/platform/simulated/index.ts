import { phoneKind, type DeviceFacts, type Outcome } from '../phone'
import type { PushPayload } from '../push'
import type { ShareRequest } from '../share'
import { getSystemInfo } from '../system'
import { ask } from './ask'
import { pay } from './wallet'

// Simulates an installed app in a browser, and asks the developer for results.

export { operatorServices } from './operator-services'

export const describe = async (): Promise<DeviceFacts> =>
  phoneKind === 'ios'
    ? { DeviceBrand: 'apple', DeviceModel: 'iPhone 15', OsVersion: '17.2' }
    : { DeviceBrand: 'huawei', DeviceModel: 'P60', OsVersion: '14' }

export const payWithWechat = (order: unknown) => pay('微信支付', JSON.stringify(order))

export async function share({ scene, title, imageUrl, miniProgram, href }: ShareRequest): Promise<Outcome> {
  const { choice } = await ask<Outcome>(
    {
      title: scene === 'WXSceneTimeline' ? '分享到朋友圈' : '发送给微信好友',
      lines: [title, href || miniProgram.path],
      picture: imageUrl
    },
    { 发送: 'success', 取消: 'cancel', 没有安装微信: 'fail' }
  )
  return choice
}

export async function call(number: string): Promise<boolean> {
  return (await ask({ title: '拨打电话', lines: [number] }, { 拨打: true, 取消: false })).choice
}

export const getPushClientId = async () => `push-${getSystemInfo().deviceId}`

/**
 * To simulate a tap on a push message, enter this in the browser's console:
 * dispatchEvent(new CustomEvent('push', { detail: { PagePath: '/pages/my/my' } }))
 */
export function onPushTap(run: (payload: PushPayload) => void): void {
  addEventListener('push', event => run((event as CustomEvent<PushPayload>).detail))
}
