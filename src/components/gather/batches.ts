/** Bytes per request. After a network error only one request has to be repeated. */
const batchSize = 8 * 2 ** 20

/** Divides photos into one list per request, in their order. A photo above the limit gets a request of its own. */
export function batchesOf<Photo extends { blob: Pick<Blob, 'size'> }>(photos: Photo[]): Photo[][] {
  const batches: Photo[][] = []
  let size = Infinity
  for (const photo of photos) {
    size += photo.blob.size
    if (size > batchSize) {
      batches.push([])
      size = photo.blob.size
    }
    batches.at(-1)!.push(photo)
  }
  return batches
}
