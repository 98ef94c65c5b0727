import { changeFavorite, getGoodsAddition } from '../../api/goods/goods'
import { state } from '../../store'
import { toggle } from '../use-toggle'

/** An item on a screen. `FavoriteID` is missing until it has been loaded. */
interface FavoriteGoods {
  GoodsID: number | string
  FavoriteID?: number | string
}

export async function changeGoodsFavorite(goods: FavoriteGoods): Promise<boolean> {
  const { GoodsID } = goods
  const read = async () => (Number((await getGoodsAddition({ GoodsID })).Data?.FavoriteID) ? 1 : 0)
  if (state.MemberID) goods.FavoriteID ??= await read()
  return toggle({
    name: `goods ${GoodsID}`,
    isOn: () => Number(goods.FavoriteID),
    flip: () => {
      goods.FavoriteID = Number(goods.FavoriteID) ? 0 : 1
    },
    send: () => changeFavorite({ GoodsID }),
    read
  })
}
