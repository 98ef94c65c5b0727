import { getShareSystemConfig, type ShareSystemConfig } from '../../api/member/config'
import { setStorage } from '../../platform/storage'
import { setState } from '../../store'

/** Reads the settings of posts, diary and consultations, and keeps them for the screens that ask the phone for them. */
export async function loadShareConfig(): Promise<Partial<ShareSystemConfig>> {
  const { Data } = await getShareSystemConfig()
  setStorage('SystemConfigData', Data)
  setState('IsSharePrice', Data?.PostIsShowSharePostGoodsPrice === 1)
  return Data ?? {}
}
