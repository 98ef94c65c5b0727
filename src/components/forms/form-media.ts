import { attachment } from '../../utils/pictures'

/** An uploaded picture or video of a form. `url` is the address to show; for a new file it is on the phone. */
export interface FormFile {
  url: string
  path: string
}
const storedFile = (path: string): FormFile => ({
  path,
  get url() {
    return attachment(path)
  }
})

interface StoredMedia {
  ImageTypeID: number | string
  ImagePath: string
}
/** Returns the pictures and the first video of a record. */
export function mediaOf(list: StoredMedia[] | null | undefined) {
  const isFilm = ({ ImageTypeID }: StoredMedia) => ImageTypeID === 2
  const video = list?.find(isFilm)
  return {
    pictures: (list ?? []).filter(entry => !isFilm(entry)).map(({ ImagePath }) => storedFile(ImagePath)),
    video: video && storedFile(video.ImagePath)
  }
}
