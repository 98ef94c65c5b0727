import { repeatable } from '../action'
import { reportEndpoint } from '../operator-actions'

/** Statistics of a teacher's consultations. */

export interface ReportTotal {
  StatContent: string | number
  Unit: string
  StatName: string
}
export const getReportTotals = repeatable<object, ReportTotal[]>(reportEndpoint, 'tarvex.report.total.get')

// The tab characters at the end are part of the names of the next two actions.
export interface ConsultCrop {
  CropsName: string
  CropsConsultCount: number
}
export const getConsultCrops = repeatable<object, { ConsultCropsList: ConsultCrop[] }>(
  reportEndpoint,
  'tarvex.report.consultingcrops.get\t'
)

export interface ConsultVolume {
  ConsultStatTitle: string
  /** names of the periods, one for each entry of `ConsultStatList` */
  StatDateList: string[]
  ConsultStatList: { ConsultCount: number }[]
}
export const getConsultVolume = repeatable<{ Granularity: 'month' | 'week' }, ConsultVolume>(
  reportEndpoint,
  'tarvex.report.consultationvolume.get\t'
)
