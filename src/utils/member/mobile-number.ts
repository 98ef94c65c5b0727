export const isMobileNumber = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** Hides the middle digits of a mobile number. Other texts stay as they are. */
export const maskMobileNumber = (text?: string | null) => text?.replace(/^(\d{3})\d{4}(\d{4})$/, '$1****$2') ?? ''

/** Returns the digits of a typed or pasted number such as "+86 138 0000 0001", without the country code. */
export const mobileDigits = (text: string) => text.replace(/\D/g, '').replace(/^(00)?86(?=1)/, '')
