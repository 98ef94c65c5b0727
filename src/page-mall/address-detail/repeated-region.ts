const withoutUnits = (text: string) => text.replace(/自治州|地区|省|市|区|县|盟/g, '')

/** Whether a street names its province, city or county once more. */
export function checkAddressContainsArea(street: string, regionNames: string[]): boolean {
  const reduced = withoutUnits(street)
  return regionNames.map(withoutUnits).some(name => name && reduced.includes(name))
}
