import { action, repeatable } from '../action'

/** The shop's adviser of a large customer. */
export interface SalesmanDetail {
  SalesmanID: number
  RealName: string
  MobileNumber: string
  PortraitPath: string
}
/** A list stands for nobody. */
export interface SalesmanReply {
  SalesmanDetail: SalesmanDetail | []
}

const binding = 'store/v2/salesmanmember'
/** The adviser to whom the member is bound. */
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
/** 1 to 5 stars; 0 while there is none */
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
