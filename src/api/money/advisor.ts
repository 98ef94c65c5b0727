import { action, repeatable } from '../action'

/** A product advisor of the shop. */
export interface SalesmanDetail {
  SalesmanID: number
  RealName: string
  MobileNumber: string
  PortraitPath: string
}
/** An empty list means that there is no such advisor. */
export interface SalesmanReply {
  SalesmanDetail: SalesmanDetail | []
}

const binding = 'store/v2/salesmanmember'
/** Returns the advisor that the member is bound to. */
export const getMySalesman = repeatable<object, SalesmanReply>(binding, 'quelmora.salesmanmemberapply.detail.get')
export const findSalesman = repeatable<{ MobileNumber: string }, SalesmanReply>(
  binding,
  'quelmora.salesman.detail.getbymobile'
)
export const bindSalesman = action<{ SalesmanID: number; RealName: string; ImagePath: string }>(
  binding,
  'quelmora.salesmanmember.bind.apply'
)
export const unbindSalesman = repeatable<{ SalesmanID: number }>(binding, 'quelmora.salesmanmemberapply.unbind')

const evaluation = 'store/v2/serviceevaluate'
/** `Score` is 1 to 5 stars; 0: not rated */
export interface EvaluateItem {
  EvaluateItemName: string
  Score: number
}
export const getSalesmanEvaluateConfig = repeatable<object, { EvaluateItemList: EvaluateItem[] }>(
  evaluation,
  'quelmora.evaluate.config.get'
)
export const evaluateSalesman = action<{
  SalesmanID: number
  EvaluateItemResult: EvaluateItem[]
  EvaluateContent: string
}>(evaluation, 'quelmora.salesman.evaluate.add')
