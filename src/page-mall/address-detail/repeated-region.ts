const withoutUnits = (text: string) => text.replace(/自治州|地区|省|市|区|县|盟/g, '')

/** True if the street contains the name of its province, city or county. */
export function checkAddressContainsArea(street: string, regionNames: string[]): boolean {
  const reduced = withoutUnits(street)
  return regionNames.map(withoutUnits).some(name => name && reduced.includes(name))
}
