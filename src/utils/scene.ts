/** What a code or link from outside carries, "GoodsID=…&…"; a scanner may hand it on with its signs still encoded. */
export function parseSceneQuery(scene: string): Record<string, string> {
  const text = scene.includes('=') ? scene : new URLSearchParams(`text=${scene}`).get('text')!
  return Object.fromEntries(new URLSearchParams(text))
}
