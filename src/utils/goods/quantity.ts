/**
 * The limits of a count. How "+", "-" and typed text change the count, and which messages appear, differs between screens:
 * each kind has a `QuantityPolicy`.
 */
export interface QuantityLimits {
  min: number
  step: number
  stock: number
  /** how many pieces the member's points pay for, if the price is in points */
  affordable?: number
  /** how many pieces the member may still buy at this price */
  allowed?: number
}
interface QuantityChange {
  count: number
  message?: string
}
export interface QuantityPolicy {
  plus: (count: number, limits: QuantityLimits) => QuantityChange
  minus: (count: number, limits: QuantityLimits) => QuantityChange
  /** `count`: the previous count */
  typed: (text: string, limits: QuantityLimits, count?: number) => number
}

/** Returns the limits of an item. The service sends them as numbers or as text. */
export function limitsOf(
  goods: { MinimumCount?: number | string; StepCount?: number | string },
  stock: number | string | undefined
): QuantityLimits {
  return { min: whole(goods.MinimumCount) || 1, step: Math.max(1, whole(goods.StepCount)), stock: whole(stock) }
}

const whole = (value: number | string | undefined) => parseInt(String(value)) || 0

/** Returns the highest count of the series min, min + step, … that stock and points allow, or 0 if there is none. */
function highest({ min, step, stock, affordable = Infinity }: QuantityLimits): number {
  const most = Math.min(stock, affordable)
  return most < min ? 0 : min + step * Math.floor((most - min) / step)
}

/** Returns a message if the points do not pay for `count`. */
export const pointsTip = (count: number, { stock, affordable = Infinity }: QuantityLimits) =>
  count <= stock && count > affordable ? `当前账户积分最多兑换${affordable}件` : undefined

const minusToMinimum: QuantityPolicy['minus'] = (count, { min, step }) => ({ count: count <= min ? min : count - step })
const plusWithinStock: QuantityPolicy['plus'] = (count, { step, stock }) => ({
  count: count + step > stock ? count : count + step
})

/** For popups that have all items of the product: only the counts min, min + step, … are possible. */
export const gridQuantity: QuantityPolicy = {
  minus: (count, limits) => ({ count: Math.min(Math.max(limits.min, count - limits.step), highest(limits)) }),
  plus(count, limits) {
    const raised = count + limits.step
    if (raised > limits.stock) return { count, message: limits.affordable === undefined ? undefined : '超过最大库存量' }
    const message = pointsTip(raised, limits)
    return { count: message ? highest(limits) : raised, message }
  },
  typed(text, limits) {
    const { min, step } = limits
    return Math.min(min + step * Math.max(0, Math.ceil((whole(text) - min) / step)), highest(limits))
  }
}

/** For the mall and topic pages: like `gridQuantity`, but shows a message as soon as no further step is possible. */
export const mallQuantity: QuantityPolicy = {
  ...gridQuantity,
  plus(count, limits) {
    const raised = plusWithinStock(count, limits).count
    return { count: raised, message: raised + limits.step > limits.stock ? '超过最大库存量' : undefined }
  }
}

/**
 * For popups that reload the item at each tap: typed counts are rounded up to a multiple of the step. The stock may still
 * be that of the previous item, so it never reduces a count below the minimum.
 */
export const reloadingQuantity: QuantityPolicy = {
  minus: minusToMinimum,
  plus: plusWithinStock,
  typed(text, limits) {
    const { min, step, stock } = limits
    const count = whole(text)
    const raised = count < min ? min : Math.ceil(count / step) * step
    return raised > stock ? highest(limits) || min : raised
  }
}

/** For the parts of a combined item: any count from 0 to the stock. */
export const partQuantity: QuantityPolicy = {
  minus: count => ({ count: Math.max(0, count - 1) }),
  plus: (count, { stock }) => (count < stock ? { count: count + 1 } : { count, message: '超过最大库存量' }),
  typed: (text, { stock }) => Math.min(Math.max(0, whole(text)), Math.max(0, stock))
}

/** For trials: each member may order up to `allowed` pieces. */
export const trialQuantity: QuantityPolicy = {
  minus: minusToMinimum,
  plus(count, { step, stock, allowed = Infinity }) {
    if (count + step > stock) return { count, message: '暂无库存' }
    return count + step > allowed ? { count, message: '已达购买上限' } : { count: count + step }
  },
  typed(text, { min, step, stock, allowed = Infinity }) {
    const most = Math.min(stock, allowed)
    const count = Math.max(min, whole(text))
    return min + step * Math.max(0, count > most ? Math.floor((most - min) / step) : Math.ceil((count - min) / step))
  }
}

/** For the cart: the step is also the minimum. A typed count is only limited by the stock, and other text is ignored. */
export const cartQuantity: QuantityPolicy = {
  minus: (count, { step }) => (count > step ? { count: count - step } : { count, message: `购买数量不能小于${step}` }),
  plus(count, { step, stock }) {
    if (!stock) return { count, message: '商品暂无库存' }
    return count + step > stock ? { count, message: '商品库存不足' } : { count: count + step }
  },
  typed: (text, { stock }, count = 0) => (parseInt(text) >= 0 ? Math.min(parseInt(text), stock) : count)
}

/**
 * For gifts: `allowed` is the number of pieces that a member may claim. A typed count is checked against it and then against
 * the stock; with `isSelection`, if the member selects from several gifts, the other way round.
 */
export function giftQuantity(isSelection: boolean) {
  const overLimit = isSelection ? '超出限领数量' : '超出限领件数'
  const overStock = '超出最大库存量'
  return {
    minus: (count: number, { min, step }: QuantityLimits): QuantityChange => ({ count: Math.max(min, count - step) }),
    plus(count: number, { step, stock, allowed = Infinity }: QuantityLimits): QuantityChange {
      if (count + step > allowed) return { count, message: overLimit }
      return count + step > stock ? { count, message: overStock } : { count: count + step }
    },
    typed(text: string, limits: QuantityLimits): QuantityChange {
      const { min, allowed = Infinity } = limits
      const typed = parseInt(text)
      const change: QuantityChange = Number.isNaN(typed)
        ? { count: min, message: '请输入数字' }
        : { count: Math.max(min, typed) }
      const byLimit = () => {
        if (change.count > allowed) Object.assign(change, { count: allowed, message: overLimit })
      }
      const byStock = () => {
        if (change.count > limits.stock) Object.assign(change, { count: highest(limits), message: overStock })
      }
      for (const hold of isSelection ? [byStock, byLimit] : [byLimit, byStock]) hold()
      return change
    }
  }
}
