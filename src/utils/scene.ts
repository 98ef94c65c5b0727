/** Parses the query in a scanned code or an outside link, "GoodsID=…&…". Some scanners return it still encoded. */
export function parseSceneQuery(scene: string): Record<string, string> {
  const text = scene.includes('=') ? scene : new URLSearchParams(`text=${scene}`).get('text')!
  return Object.fromEntries(new URLSearchParams(text))
}
