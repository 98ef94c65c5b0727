import { repeatable } from '../action'
import { reportEndpoint } from '../operator-actions'

/** A teacher's consultations in figures. */

export interface ReportTotal {
  StatContent: string | number
  Unit: string
  StatName: string
}
export const getReportTotals = repeatable<object, ReportTotal[]>(reportEndpoint, 'tarvex.report.total.get')

// The service knows these two by names that end in a tab.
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
  /** the periods, one for each count */
  StatDateList: string[]
  ConsultStatList: { ConsultCount: number }[]
}
export const getConsultVolume = repeatable<{ Granularity: 'month' | 'week' }, ConsultVolume>(
  reportEndpoint,
  'tarvex.report.consultationvolume.get\t'
)
