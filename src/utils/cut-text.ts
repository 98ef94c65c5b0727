/** At most so many units of text, cut between characters: an emoji is longer than one unit and must not be halved. */
export function cutText(text: string, longest: number): string {
  let kept = ''
  for (const { segment } of new Intl.Segmenter('zh').segment(text)) {
    if (kept.length + segment.length > longest) break
    kept += segment
  }
  return kept
}
