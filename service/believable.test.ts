import { expect, test } from 'vitest'
import type { Action } from '../src/api/action'
import { getShowCategoryGoodsList } from '../src/api/goods/goods'
import { submitHolderIdentity } from '../src/api/money/balance'
import { addCartGoods } from '../src/api/orders/cart'
import { endConsult, getMyConsults, getOrCreateConsult } from '../src/api/chat/consult'
import { getMessageList } from '../src/api/chat/message'
import { onShelves } from './content/goods'
import { campaignsOf, goodsNamed } from './content/promotions'
import { topics } from './goods/promotion'
import { answerKey, answers } from './host/answer'
import { World } from './host/world'
import './money/balance'
import './orders/cart'
import './chat/message'

/** Returns a function that sends actions as the farmer 1001, in a new world. */
function farmer() {
  const world = new World('test', '')
  const member = world.members.find(({ MemberID }) => MemberID === 1001)!
  return <Params extends object, Data>(action: Action<Params, Data>, params: Params) =>
    answers.get(answerKey(action.endpoint, action.action))!(params as Record<string, unknown>, {
      world,
      member,
      visitor: member
    }) as Data
}

test('shop: combined items are cheaper than their parts, and the gift campaign lists only items with gifts', () => {
  for (const product of onShelves.filter(({ parts }) => parts))
    expect(campaignsOf(product), product.name).toContainEqual(expect.stringMatching(/^套餐立省\d+元$/))
  const { PromotionID } = topics[4][0]!
  const { GoodsList } = farmer()(getShowCategoryGoodsList, { PromotionID, PageID: 1, PageSize: 99 })
  expect(GoodsList.length).toBeGreaterThan(0)
  for (const { CampaignList } of GoodsList) expect(CampaignList).toContain('满赠')
})

test('cart: a flash sale refuses more pieces than its limit', () => {
  const { GoodsID } = goodsNamed('0.01%芸苔素').goods
  const buy = (Count: number) => farmer()(addCartGoods, { GoodsID, Count, BuyNow: 1, SourceName: 'Goods' } as never)
  expect(buy(5)).toMatchObject({ CartGoodsIDList: [expect.any(Number)] })
  expect(() => buy(6)).toThrow('每单限购5件')
})

test('consultations: a new one about the same crop adds no second entry to the lists', () => {
  const ask = farmer()
  const crops = () => [
    ask(getMyConsults, { StatusID: 0, PageID: 1, PageSize: 99 }).map(({ CategoryID }) => CategoryID),
    ask(getMessageList, { MessageTypeID: 1, Keywords: '' } as never).List!.map(({ CategoryID }) => CategoryID)
  ]
  const before = crops()
  ask(endConsult, { CategoryID: 202, ConsultMemberID: 1001, EndTypeID: 1 })
  ask(getOrCreateConsult, { CategoryID: 202 })
  expect(crops().map(list => list.toSorted())).toEqual(before.map(list => list.toSorted()))
})

test('account holder: an identity card number with nine digits is refused', () => {
  const holder = { MemberTypeID: 1, IdentityName: '王大山', LicenseNumber: '123456789' }
  expect(() => farmer()(submitHolderIdentity, holder)).toThrow('身份证号格式错误')
})
