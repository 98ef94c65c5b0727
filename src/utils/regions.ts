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

/** The provinces that the phone knows. Until the list has been downloaded, and wherever a level is missing, there are none. */
export const readRegions = (): RegionNode[] => complete(getStorage('cityData'))

/** Province, city and county of these codes. Where a code names nothing, its level's first entry stands; an empty level ends the path. */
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
