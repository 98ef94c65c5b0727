import { shallowRef } from 'vue'
import { onLoad } from '../src/platform/page-life'

/** Repeats a first page until there are `count` entries, which the query names. `add` appends one more page. */
export function useLongList<Entry>(
  loadSamples: () => Promise<Entry[]>,
  numbered: (sample: Entry, place: number) => Entry
) {
  const entries = shallowRef<Entry[]>([])
  let samples: Entry[] = []

  function add(count = 10): void {
    const from = entries.value.length
    entries.value = [
      ...entries.value,
      ...Array.from({ length: count }, (_, place) => numbered(samples[(from + place) % samples.length]!, from + place))
    ]
  }

  onLoad(async ({ count }) => {
    samples = await loadSamples()
    add(Number(count))
  })
  return { entries, add }
}
