import {
  isOn,
  readWarning,
  type GridWeatherSubscribeDetail,
  type WarningNotice,
  type WeatherDetail
} from '../../api/farm/weather'
import { state } from '../../store'
import { hexToRgb } from '../colours'
import { weatherKinds } from './weather-kinds'

/** What the weather's screens have in common. */

/** Today's lowest and highest temperature. */
export const temperatureRange = ({ MinTemperatureText, MaxTemperatureText }: Partial<WeatherDetail>) =>
  (MinTemperatureText ? `${MinTemperatureText} ~ ` : '') + (MaxTemperatureText ?? '')

export function weatherLine(detail: Partial<WeatherDetail>): string {
  const temperatures = temperatureRange(detail)
  return temperatures && `${temperatures} / ${detail.WindDirection ?? ''}${detail.WindScaleText ?? ''}`
}

/** Where the member is, in words. The service names nothing where it knows no place. */
export function ownPlace(): string {
  const { Address = '', CityName = '', CountyName = '' } = state.PositionData ?? {}
  return state.MemberID && state.IsPositioning ? Address : CityName + CountyName
}

export const periodText = ({ StartMonth = '', EndMonth = '', IsNextYear }: Partial<GridWeatherSubscribeDetail>) =>
  `当年${StartMonth}月 - ${isOn(IsNextYear) ? '次年' : '当年'}${EndMonth}月`

const severities: Record<string, string> = {
  Red: '#ED2246',
  Orange: '#FF9518',
  Yellow: '#FFD700',
  Blue: '#00A3FF',
  Gray: '#D3D3D3'
}
/** The colour of a warning's icon; none for a severity that is not known. */
export const severityColour = (severity = '') =>
  severities[severity] ?? weatherKinds.find(({ colour }) => colour === String(severity).toUpperCase())?.colour ?? ''
/** How the band of a warning's title is drawn. */
export function severityBand(severity?: string): { color?: string; background?: string } {
  const colour = severityColour(severity)
  return colour ? { color: severity === 'Yellow' ? '#D5B401' : colour, background: hexToRgb(colour, 0.15) } : {}
}

/** The first name in a JSON list of names; what is no such list stands as it is. */
export function sourceName(source = ''): string {
  try {
    const names: unknown = JSON.parse(source)
    return Array.isArray(names) ? String(names[0] ?? '') : source
  } catch {
    return source
  }
}

/** What a notice says, or with `quoted` the warning that it refers to. */
export function warningOf(notice: WarningNotice, quoted = false) {
  const extreme = quoted ? notice.QuoteExtremeWarningDetail : notice.ExtremeWarningDetail
  const individual = quoted ? notice.QuoteIndividualWarningDetail : notice.IndividualWarningDetail
  return { ...(isOn(notice.WarningTypeID) ? extreme : individual) } as Partial<
    NonNullable<typeof extreme> & NonNullable<typeof individual>
  >
}

export async function markRead(notice: WarningNotice): Promise<void> {
  const { Status } = await readWarning({ WarningNoticeID: notice.WarningNoticeID })
  if (Status === 'Success') notice.WarningNoticeStatusID = 2
}

/** What the weather page offers the list of places, in which the person picks one of them. */
export interface PicksPlace {
  pointIndex: (GridWeatherSubscribeID: number | string) => void
}
