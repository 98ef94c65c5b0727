import { action, repeatable } from '../action'

export interface Position {
  Longitude: string
  Latitude: string
}

/** The province, city and county of a position. */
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
/** Reports the member's position, despite the action's name. */
export const reportMemberLocation = repeatable<Position>('share/v1/member', 'tarvex.memberlocation.get')
/** Reports the position for the new member's task of sharing it. Both texts are empty until the member allows it. */
export const reportTaskLocation = action<Position>('share/v1/novicetask', 'tarvex.novicetask.location.modify')
