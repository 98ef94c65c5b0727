/**
 * How many pieces a person may choose. Every kind of place has its own policy: it says what "+", "-" and a typed
 * text make of the count, and what the person is told.
 */
export interface QuantityLimits {
  min: number
  step: number
  stock: number
  /** what the member's points pay for, where goods cost points */
  affordable?: number
  /** what the member may still buy at this price */
  allowed?: number
}
interface QuantityChange {
  count: number
  message?: string
}
export interface QuantityPolicy {
  plus: (count: number, limits: QuantityLimits) => QuantityChange
  minus: (count: number, limits: QuantityLimits) => QuantityChange
  /** `count` is the one that stood there before */
  typed: (text: string, limits: QuantityLimits, count?: number) => number
}

/** The limits of a goods, which arrive as numbers or as text. */
export function limitsOf(
  goods: { MinimumCount?: number | string; StepCount?: number | string },
  stock: number | string | undefined
): QuantityLimits {
  return { min: whole(goods.MinimumCount) || 1, step: Math.max(1, whole(goods.StepCount)), stock: whole(stock) }
}

const whole = (value: number | string | undefined) => parseInt(String(value)) || 0

/** The highest count of the grid min, min + step, … that stock and points allow; 0 when there is none. */
function highest({ min, step, stock, affordable = Infinity }: QuantityLimits): number {
  const most = Math.min(stock, affordable)
  return most < min ? 0 : min + step * Math.floor((most - min) / step)
}

/** Said of a count that the points do not pay for. */
export const pointsTip = (count: number, { stock, affordable = Infinity }: QuantityLimits) =>
  count <= stock && count > affordable ? `当前账户积分最多兑换${affordable}件` : undefined

const minusToMinimum: QuantityPolicy['minus'] = (count, { min, step }) => ({ count: count <= min ? min : count - step })
const plusWithinStock: QuantityPolicy['plus'] = (count, { step, stock }) => ({
  count: count + step > stock ? count : count + step
})

/** The choice of a goods on a list already loaded: counts keep to the grid that begins at the minimum. */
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

/** The same in the mall and on topic pages, which also say when no further step fits. */
export const mallQuantity: QuantityPolicy = {
  ...gridQuantity,
  plus(count, limits) {
    const raised = plusWithinStock(count, limits).count
    return { count: raised, message: raised + limits.step > limits.stock ? '超过最大库存量' : undefined }
  }
}

/**
 * The choice that reloads its goods at each tap: typed counts are raised to a multiple of the step itself. The stock may
 * still be that of the goods before, so a count is never below the minimum for its sake.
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

/** The goods of a group: single pieces from none up to the stock. */
export const groupQuantity: QuantityPolicy = {
  minus: count => ({ count: Math.max(0, count - 1) }),
  plus: (count, { stock }) => (count < stock ? { count: count + 1 } : { count, message: '超过最大库存量' }),
  typed: (text, { stock }) => Math.min(Math.max(0, whole(text)), Math.max(0, stock))
}

/** A trial: each member may have so many pieces. */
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

/** A line of the cart: the step is the lowest count, and a typed count is only held to the stock. What is no count changes nothing. */
export const cartQuantity: QuantityPolicy = {
  minus: (count, { step }) => (count > step ? { count: count - step } : { count, message: `购买数量不能小于${step}` }),
  plus(count, { step, stock }) {
    if (!stock) return { count, message: '商品暂无库存' }
    return count + step > stock ? { count, message: '商品库存不足' } : { count: count + step }
  },
  typed: (text, { stock }, count = 0) => (parseInt(text) >= 0 ? Math.min(parseInt(text), stock) : count)
}

/**
 * Gifts: `allowed` is how many a member may claim in all. A typed count is held to that and to the stock; where gifts
 * are selected from several, to the stock first.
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
