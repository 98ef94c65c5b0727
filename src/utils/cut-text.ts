/** Shortens a text to at most `longest` units. Cuts between characters: an emoji has several units. */
export function cutText(text: string, longest: number): string {
  let kept = ''
  for (const { segment } of new Intl.Segmenter('zh').segment(text)) {
    if (kept.length + segment.length > longest) break
    kept += segment
  }
  return kept
}
