import { getStorage } from '../platform/storage'

/** A province with its cities, a city with its counties, or a county. */
export interface RegionNode {
  code: number
  name: string
  sub: RegionNode[]
}

type StoredNode = Omit<RegionNode, 'sub'> & { sub?: StoredNode[] | null }
const complete = (nodes: StoredNode[] | null | undefined): RegionNode[] =>
  (nodes ?? []).map(({ code, name, sub }) => ({ code: Number(code), name, sub: complete(sub) }))

/** Returns the stored provinces. The list is empty until it has been downloaded. */
export const readRegions = (): RegionNode[] => complete(getStorage('cityData'))

/** Returns province, city and county for these codes. A missing or unknown code means the first entry of its level. */
export function regionPath(provinces: RegionNode[], codes: (number | string)[] = []): RegionNode[] {
  const path: RegionNode[] = []
  for (let depth = 0, level = provinces; depth < 3 && level.length; depth++) {
    const node = level.find(({ code }) => code === Number(codes[depth])) ?? level[0]!
    path.push(node)
    level = node.sub
  }
  return path
}

export const regionText = (path: RegionNode[]): string => path.map(({ name }) => name).join(' ')
