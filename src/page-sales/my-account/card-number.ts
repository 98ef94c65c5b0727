/** Returns true for 16 to 19 digits with a correct check digit. */
export function validateBankCardNumber(text: string): boolean {
  const digits = text.replace(/\s/g, '')
  if (!/^\d{16,19}$/.test(digits)) return false
  const sum = [...digits].reverse().reduce((total, digit, index) => {
    const value = Number(digit) * (index % 2 ? 2 : 1)
    return total + (value > 9 ? value - 9 : value)
  }, 0)
  return sum % 10 === 0
}
