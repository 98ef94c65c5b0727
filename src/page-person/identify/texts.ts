/** Hides an identity card number except for its first and last character. */
export const maskIdNumber = (text: string) =>
  text.length < 4 ? text : text[0] + '*'.repeat(text.length - 2) + text.at(-1)

const faults: [RegExp, string][] = [
  [/参数非法\(certNo\)/, '身份证号与姓名不匹配，请检查输入'],
  [/401/, '认证失败，请检查您的身份信息'],
  [/网络|timeout/, '网络连接失败，请检查网络设置']
]
/** Returns the message for a face check that could not be started. */
export const checkFault = (error: string) => faults.find(([sign]) => sign.test(error))?.[1] ?? '网络请求失败，请重试'
