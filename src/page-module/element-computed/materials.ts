/** A raw material with its shares of nitrogen, phosphorus and potassium in percent; empty until they are typed. */
export interface BlendMaterial {
  id?: number
  contentName: string
  targetN: number | string
  targetP: number | string
  targetK: number | string
  /** built in, not typed by the user */
  isFixed: boolean
}

const rows: [string, number, number, number][] = [
  ['尿素', 46, 0, 0],
  ['硝铵磷', 30, 4, 0],
  ['磷酸二氢钾', 0, 52, 34],
  ['磷酸一铵', 12, 61, 0],
  ['硝酸钾', 13.5, 0, 46],
  ['硫酸钾', 0, 0, 52],
  ['硫酸铵', 20, 0, 0],
  ['磷酸脲', 17, 44, 0],
  ['甘氨酸', 18, 0, 0]
]
export const builtInMaterials: BlendMaterial[] = rows.map(([contentName, targetN, targetP, targetK], index) => ({
  id: index + 1,
  contentName,
  targetN,
  targetP,
  targetK,
  isFixed: true
}))
