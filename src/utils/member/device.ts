import type { DeviceInfo } from '../../api/member/client'
import { getStorage } from '../../platform/storage'

/** Returns the data of this phone, which are stored at each start. */
export const deviceInfo = (): Partial<DeviceInfo> => JSON.parse(getStorage<string>('DeviceInfo') ?? '{}')
