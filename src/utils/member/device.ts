import type { DeviceInfo } from '../../api/member/client'
import { getStorage } from '../../platform/storage'

/** The phone's record, which the start has stored. */
export const deviceInfo = (): Partial<DeviceInfo> => JSON.parse(getStorage<string>('DeviceInfo') ?? '{}')
