interface CountChange {
  count: number
  message?: string
}

/** Changes the number of pieces in an application, from 1 to `surplus`. */
export const applyCount = {
  minus: (count: number): CountChange =>
    count < 2 ? { count: 1, message: '申请数量已降至最少' } : { count: count - 1 },
  plus: (count: number, surplus: number): CountChange =>
    count > Math.max(0, surplus - 1) ? { count, message: '不能超过最多申请数量' } : { count: count + 1 },
  typed(text: string, surplus: number): CountChange {
    const typed = Math.trunc(Number(text))
    if (typed > surplus) return { count: surplus, message: '不能超过最多申请数量' }
    if (!text.trim() || Number.isNaN(typed)) return { count: surplus, message: '申请数量不能为空' }
    if (typed < 0) return { count: 1, message: '申请数量已降至最少' }
    return typed ? { count: typed } : { count: surplus, message: '申请数量不能为0' }
  }
}
