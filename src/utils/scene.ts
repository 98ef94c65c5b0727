/** What a poster's code carries, "name=…&…"; a scanner may hand it on with its signs still encoded. */
export function readScene(scene: string): Record<string, string> {
  const text = scene.includes('=') ? scene : new URLSearchParams(`text=${scene}`).get('text')!
  return Object.fromEntries(new URLSearchParams(text))
}
