/** So many bytes at the most travel again when the line breaks. */
const parcelSize = 8 * 2 ** 20

/** Photos that travel together, in their order. One that is larger by itself travels alone. */
export function parcelsOf<Photo extends { blob: Pick<Blob, 'size'> }>(photos: Photo[]): Photo[][] {
  const parcels: Photo[][] = []
  let size = Infinity
  for (const photo of photos) {
    size += photo.blob.size
    if (size > parcelSize) {
      parcels.push([])
      size = photo.blob.size
    }
    parcels.at(-1)!.push(photo)
  }
  return parcels
}
