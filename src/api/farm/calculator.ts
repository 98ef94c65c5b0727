import { repeatable } from '../action'

/** Percentages of nitrogen, phosphorus and potassium, as typed. */
type Contents = (number | string)[]
export interface BlendPart {
  MaterialName: string
  /** kilograms */
  Weight: number | string
}
export const solveBlend = repeatable<
  { TargetContentList: Contents; MaterialList: { MaterialName: string; ContentList: Contents }[] },
  { MaterialList?: BlendPart[] }
>('sharemall/v1/calculator', 'tarvex.formula.calculator')

export interface BlendPoster {
  ImagePath: string
}
export const getBlendPoster = repeatable<
  { Nitrogen: string; Phosphorus: string; Potassium: string; RawList: { RawKey: string; RawVal: number | string }[] },
  BlendPoster
>('sharemall/v1/calculator', 'tarvex.calculator.snapshot')
