import { attachment } from '../../utils/pictures'

/** A picture or film that the service has for a form. `url` shows it: from the phone, while it is new. */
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
/** What a record holds: its pictures, and its first film. */
export function mediaOf(list: StoredMedia[] | null | undefined) {
  const isFilm = ({ ImageTypeID }: StoredMedia) => ImageTypeID === 2
  const film = list?.find(isFilm)
  return {
    pictures: (list ?? []).filter(entry => !isFilm(entry)).map(({ ImagePath }) => storedFile(ImagePath)),
    film: film && storedFile(film.ImagePath)
  }
}
