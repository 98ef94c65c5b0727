export const isMobileNumber = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** Hides the middle of a number from who looks over the shoulder. What is no such number stays as it is. */
export const maskMobileNumber = (text?: string | null) => text?.replace(/^(\d{3})\d{4}(\d{4})$/, '$1****$2') ?? ''

/** The digits of a number as it is typed, pasted or filled in, such as "+86 138 0000 0001". */
export const mobileDigits = (text: string) => text.replace(/\D/g, '').replace(/^(00)?86(?=1)/, '')
