import { readWarning, type WarningNotice } from '../../api/farm/own-weather'
import { isOn } from '../../api/farm/weather'
import { hexToRgb } from '../colours'
import { weatherKinds } from './weather-kinds'

const severities: Record<string, string> = {
  Red: '#ED2246',
  Orange: '#FF9518',
  Yellow: '#FFD700',
  Blue: '#00A3FF',
  Gray: '#D3D3D3'
}
/** Returns the colour of a warning's icon, or an empty text for an unknown severity. */
export const severityColour = (severity = '') =>
  severities[severity] ?? weatherKinds.find(({ colour }) => colour === String(severity).toUpperCase())?.colour ?? ''
/** Returns the style of a warning's title. */
export function severityBand(severity?: string): { color?: string; background?: string } {
  const colour = severityColour(severity)
  return colour ? { color: severity === 'Yellow' ? '#D5B401' : colour, background: hexToRgb(colour, 0.15) } : {}
}

/** Returns the first name in a JSON list of names. Other texts are returned unchanged. */
export function sourceName(source = ''): string {
  try {
    const names: unknown = JSON.parse(source)
    return Array.isArray(names) ? String(names[0] ?? '') : source
  } catch {
    return source
  }
}

/** Returns the warning in a notice, or with `quoted` the earlier warning that it refers to. */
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
