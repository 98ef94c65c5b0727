import { action, repeatable } from '../action'

export interface Position {
  Longitude: string
  Latitude: string
}

/** Where a position lies: the names and ids of its province, city and county. */
export interface PositionData {
  ProvinceID: number
  ProvinceName: string
  CityID: number
  CityName: string
  CountyID: number
  CountyName: string
  Address?: string
}
export const getIpLocation = repeatable<object, { Longitude: number; Latitude: number }>(
  'api/v3/location',
  'tarvex.location.ip.get'
)
export const getRegeo = repeatable<Position, PositionData>('api/v3/location', 'tarvex.location.regeo.get')
/** Tells the service where the member is. */
export const reportMemberLocation = repeatable<Position>('share/v1/member', 'tarvex.memberlocation.get')
/** The same for the newcomers' task; empty texts when the member does not tell. */
export const reportTaskLocation = action<Position>('share/v1/novicetask', 'tarvex.novicetask.location.modify')
