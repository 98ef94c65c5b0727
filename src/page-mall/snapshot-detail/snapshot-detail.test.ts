import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('snapshot: shows an item and its parts as they were ordered, and leads to the current item', async () => {
  const app = await openApp('/page-mall/order-detail/order-detail?CoreOrderID=26120872', {
    as: 'farmer',
    answers: {
      'tarvex.snapshot.orderGoods.detail.get': {
        reply: {
          Data: {
            OrderGoodsDetail: {
              GoodsID: 50101,
              GoodsAliasName: '滴灌套装',
              GoodsAttribute: [{ AttributeValue: '标准套' }, { AttributeValue: '' }, { AttributeValue: '黑' }],
              GoodsCount: 2,
              PackingUnit: '套',
              SubGoodsList: [
                { SubGoodsID: 26120872100, GoodsID: 1, GoodsAliasName: '滴灌带', GoodsCount: 2 },
                { SubGoodsID: 2, GoodsID: 2, GoodsAliasName: '微喷管', GoodsCount: 3 }
              ]
            }
          }
        }
      },
      'tarvex.snapshot.subGoods.detail.get': {
        reply: { Data: { SubGoodsDetail: { GoodsID: 7, GoodsAliasName: '500米滴灌带' } } }
      }
    }
  })
  await app.screen.getByText('展开详细详情').last().click()
  await app.tap('发生交易争议时，可作为判断依据')
  await app.tap('海藻酸叶面肥 抗寒抗旱')
  expect(await app.at('page-mall/snapshot-detail/snapshot-detail')).toEqual({ GoodsID: '261208721', type: '1' })
  await app.see('标准套,黑,2 套')
  await app.tap('共 5 件')
  await app.tap('滴灌带')
  await app.see('500米滴灌带')
  expect(await app.sent('tarvex.snapshot.subGoods.detail.get')).toMatchObject({ SubGoodsID: '26120872100' })
  await app.tap('查看最新商品详情')
  expect(await app.at('page-module/product-detail/product-detail')).toEqual({ GoodsID: '7' })
})
