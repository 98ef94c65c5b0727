/**
 * All that a list of the service holds: what is looked for may stand on any of its pages. Where pages have a known
 * `size`, a shorter one is the last; otherwise an empty one is.
 */
export async function everyPage<Entry>(
  readPage: (PageID: number) => Promise<Entry[] | null | undefined>,
  size = 1
): Promise<Entry[]> {
  const entries: Entry[] = []
  for (let PageID = 1; PageID <= 20; PageID++) {
    const page = (await readPage(PageID)) ?? []
    entries.push(...page)
    if (page.length < size) break
  }
  return entries
}
