import { showLoading, showModal, showToast } from '../platform/dialogs'

const confirmColor = '#ff9328'

/** Covers the screen with a mask until `work` has settled. For forms, use `useSubmission`. */
export async function Loading<Result>(work: Promise<Result>, text?: string): Promise<Result> {
  const mask = showLoading(text)
  try {
    return await work
  } finally {
    mask.hide()
  }
}

/** Shows a toast. Kind 1 has the success icon. */
export function Toast(text: string, kind?: unknown, duration = 2000): void {
  showToast(text, { icon: kind === 1 ? 'success' : null, duration })
}

/** Shows a dialog with one button. Title 0 or '' shows none. */
export function Alert(
  content: string,
  title?: string | 0 | null,
  confirmText = '确定',
  color = confirmColor
): Promise<boolean> {
  return showModal({
    title: title === undefined || title === null ? '提示' : title || '',
    content,
    showCancel: false,
    confirmText,
    confirmColor: color
  })
}

/** Shows a dialog with two buttons. Returns true if the user confirms. */
export function Confirm(content = '', title = '', confirmText = '确定', color = confirmColor): Promise<boolean> {
  return showModal({ title, content, confirmText, confirmColor: color, cancelColor: '#000000' })
}

/** Asks a question. Returns true if the user confirms. The default colour is the theme's. */
export const ask = (content: string, confirmText = '确定', confirmColor?: string) =>
  showModal({ title: '提示', content, confirmText, confirmColor })

/** Shows a message with one button. */
export const tell = (content: string, confirmText = '我知道了') =>
  showModal({ title: '提示', content, showCancel: false, confirmText })

export interface FormRule {
  required?: boolean
  pattern?: RegExp
  type?: 'mobile' | 'email' | 'Idcard'
  message?: string
}

const types = {
  mobile: {
    pattern: /^1(3[0-9]|4[01456879]|5[0-35-9]|6[2567]|7[0-8]|8[0-9]|9[0-35-9])\d{8}$/,
    message: '手机号格式错误'
  },
  email: { pattern: /^\w+((-\w+)|(\.\w+))*@[A-Za-z0-9]+((\.|-)[A-Za-z0-9]+)*\.[A-Za-z0-9]+$/, message: '邮箱格式错误' },
  Idcard: {
    pattern: /^\d{6}(18|19|20)?\d{2}(0[1-9]|1[012])(0[1-9]|[12]\d|3[01])\d{3}(\d|X)$/i,
    message: '身份证号格式错误'
  }
}

/** Checks a form. Shows the message of the first rule that fails, and returns false. */
export function formRules(rules: Record<string, FormRule[]>, values: Record<string, string>): boolean {
  for (const [field, fieldRules] of Object.entries(rules)) {
    const value = values[field] ?? ''
    for (const { required, pattern, type, message = '' } of fieldRules) {
      const typed = type && types[type]
      const failed =
        (required && !value.length) || (pattern && !pattern.test(value))
          ? message
          : typed && value && !typed.pattern.test(value)
            ? typed.message
            : null
      if (failed !== null) {
        Toast(failed)
        return false
      }
    }
  }
  return true
}
