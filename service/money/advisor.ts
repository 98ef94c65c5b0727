import {
  bindSalesman,
  evaluateSalesman,
  findSalesman,
  getMySalesman,
  getSalesmanEvaluateConfig,
  unbindSalesman,
  type SalesmanDetail
} from '../../src/api/money/advisor'
import { answer, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'

const salesmen: SalesmanDetail[] = [
  { SalesmanID: 71, RealName: '韩志远', MobileNumber: '13911112222', PortraitPath: 'avatar/36.jpg' },
  { SalesmanID: 72, RealName: '林晓燕', MobileNumber: '13933334444', PortraitPath: 'avatar/35.jpg' }
]

/** The advisor of each member: SalesmanID by MemberID. */
const bindings = perWorld(() => new Map<number, number>())

const reply = (found?: SalesmanDetail) => ({ SalesmanDetail: found ?? ([] as []) })

function checkBound(world: World, MemberID: number, SalesmanID: number): void {
  if (bindings(world).get(MemberID) !== Number(SalesmanID)) throw refuse('您还没有绑定该产品顾问')
}

answer(getMySalesman, (_params, { world, member }) =>
  reply(salesmen.find(({ SalesmanID }) => SalesmanID === bindings(world).get(member.MemberID)))
)
answer(findSalesman, ({ MobileNumber }) => reply(salesmen.find(salesman => salesman.MobileNumber === MobileNumber)))
answer(bindSalesman, ({ SalesmanID, RealName, ImagePath }, { world, member }) => {
  if (!salesmen.some(salesman => salesman.SalesmanID === Number(SalesmanID))) throw refuse('产品顾问不存在')
  if (bindings(world).has(member.MemberID)) throw refuse('您已绑定产品顾问，请先解绑')
  if (!RealName || !world.files.has(ImagePath)) throw refuse('请上传合影并填写真实姓名')
  bindings(world).set(member.MemberID, Number(SalesmanID))
})
answer(unbindSalesman, ({ SalesmanID }, { world, member }) => {
  checkBound(world, member.MemberID, SalesmanID)
  bindings(world).delete(member.MemberID)
})

answer(getSalesmanEvaluateConfig, () => ({
  EvaluateItemList: ['服务态度', '专业水平', '响应速度'].map(EvaluateItemName => ({ EvaluateItemName, Score: 0 }))
}))
answer(evaluateSalesman, ({ SalesmanID, EvaluateItemResult }, { world, member }) => {
  checkBound(world, member.MemberID, SalesmanID)
  if (EvaluateItemResult.some(({ Score }) => Score < 1 || Score > 5)) throw refuse('请对产品顾问进行打分')
})
