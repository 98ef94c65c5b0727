import { expect, test } from 'vitest'
import { readNumbers } from './numbers'

test.each([
  [
    'flags become numbers',
    { IsChecked: '1', CanDelivery: '0', IsScoreOrder: 'true' },
    { IsChecked: 1, CanDelivery: 0, IsScoreOrder: 'true' }
  ],
  [
    'flags whose names do not begin with Is, Can or Has become numbers',
    { ReachStandard: '1', SpecialCanApply: '0', fullGiftNeedSelectGift: '0', DiaryIsOpenGoodsRecord: '1' },
    { ReachStandard: 1, SpecialCanApply: 0, fullGiftNeedSelectGift: 0, DiaryIsOpenGoodsRecord: 1 }
  ],
  [
    'a flag with more than two values becomes a number',
    { IsOpenfireCustomerService: '2' },
    { IsOpenfireCustomerService: 2 }
  ],
  [
    'remaining times, scores and measures become numbers',
    { LeftTimeArr: { LeftDays: '0', LeftleftHour: '23', LeftMinute: '40' }, GoodsScore: '5', MediaWidth: '1080' },
    { LeftTimeArr: { LeftDays: 0, LeftleftHour: 23, LeftMinute: 40 }, GoodsScore: 5, MediaWidth: 1080 }
  ],
  [
    'identifiers, types and counts become numbers unless they contain other characters',
    { GoodsID: '12', PromotionTypeID: '-2', typeid: '1', StockCount: '0', ReadCount: '1.2万' },
    { GoodsID: 12, PromotionTypeID: -2, typeid: 1, StockCount: 0, ReadCount: '1.2万' }
  ],
  [
    'nested fields, list entries and the values of a flag become numbers',
    { List: [{ Head: { GoodsID: '1' } }], GoodsIDList: ['1', 2], IsClick: { 红: '0' } },
    { List: [{ Head: { GoodsID: 1 } }], GoodsIDList: [1, 2], IsClick: { 红: 0 } }
  ],
  [
    'long identifiers, leading zeros and empty texts stay texts',
    { TransactionID: '4200001234202612230000000001', WaybillID: '0012', OpenID: 'oX1', CityID: '' },
    undefined
  ],
  [
    'fields that are sent back to the service stay unchanged',
    {
      ShowCategoryID: '1101',
      IsSubscribeExtreme: '0',
      StrongWind: { IndividualSubscribeStatusID: '2', ForecastRangeID: '3' },
      MemberPropertyList: [{ MemberPropertyID: '7', IsRequired: '1' }]
    },
    undefined
  ],
  [
    'other texts stay unchanged',
    { Price: '12', MobileNumber: '13800000001', CanWithdrawAmount: '12', Memo: null, List: ['1'] },
    undefined
  ]
])('numbers in replies: %s', (_case, sent, read: object = sent) => {
  expect(readNumbers(structuredClone(sent))).toEqual(read)
})
