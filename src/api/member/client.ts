import { action, repeatable } from '../action'

export interface DeviceInfo {
  DeviceBrand: string
  DeviceModel: string
  DeviceType: string
  Platform: string
  OsName: string
  OsVersion: string
}

export const bindClient = repeatable<
  { DeviceType: string; ClientSign: string; PushClientID: string; DeviceInfo: Partial<DeviceInfo> },
  { ClientID: number }
>('config/v4/client', 'tarvex.client.bind')
export const unbindClient = action<{ ClientSign: string; ClientID: number | string }>(
  'config/v4/client',
  'tarvex.client.unbind'
)

export interface AppVersionDetail {
  Version: string
  IsForceUpdate: 0 | 1
  DownloadUrl: string
}
export const getAppVersion = repeatable<{ PackageName: string }, { AppVersion: AppVersionDetail }>(
  'api/v1/application',
  'tarvex.application.version.get'
)
