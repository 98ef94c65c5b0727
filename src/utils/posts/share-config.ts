import { getShareSystemConfig, type ShareSystemConfig } from '../../api/member/config'
import { setStorage } from '../../platform/storage'
import { setState } from '../../store'

/** Loads the settings for posts, diary and consultations, and stores them for other screens. */
export async function loadShareConfig(): Promise<Partial<ShareSystemConfig>> {
  const { Data } = await getShareSystemConfig()
  setStorage('SystemConfigData', Data)
  setState('IsSharePrice', Data?.PostIsShowSharePostGoodsPrice === 1)
  return Data ?? {}
}
