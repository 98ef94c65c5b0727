import { ref } from 'vue'
import { uploadImgV3, type StorageArea } from '../api/member/upload'
import type { PickedFile } from '../platform/files'
import { usePresence } from '../platform/page-life'
import { Toast } from '../utils/dialog-helpers'
import { attachment } from '../utils/pictures'
import { uploadVideoFile } from '../utils/upload'

/** A picture or film of a form: picked just now, or one that the service has. */
export type FormFile = PickedFile | { url: string; path: string }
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
  const isFilm = ({ ImageTypeID }: StoredMedia) => Number(ImageTypeID) === 2
  const film = list?.find(isFilm)
  return {
    pictures: (list ?? []).filter(entry => !isFilm(entry)).map(({ ImagePath }) => storedFile(ImagePath)),
    film: film && storedFile(film.ImagePath)
  }
}

/** Up to nine pictures and a short film that go out with a form. `MediaTiles` shows them. */
export function useFormMedia(area: StorageArea) {
  const pictures = ref<FormFile[]>([])
  const film = ref<FormFile>()
  const stored = new WeakMap<Blob, string>()
  const isHere = usePresence()

  async function pathOf(
    file: FormFile,
    send: (file: PickedFile) => Promise<string | undefined>
  ): Promise<string | undefined> {
    if ('path' in file) return file.path
    const path = stored.get(file.blob) ?? (await send(file))
    if (path) stored.set(file.blob, path)
    return path
  }

  /**
   * Completes with the paths of all of them; with nothing when one did not arrive, and says so, or when the person has
   * given the form up meanwhile. After a failure only those go out that are missing.
   */
  async function storeMedia(): Promise<{ images: string[]; films: string[] } | undefined> {
    const images: string[] = []
    const films: string[] = []
    if (!isHere()) return undefined
    for (const picture of pictures.value) {
      const path = await pathOf(picture, async ({ blob }) => (await uploadImgV3({ pic: blob, ...area })).Data.path)
      if (!isHere()) return undefined
      if (!path) return void Toast('图片上传失败，请重试')
      images.push(path)
    }
    if (film.value) {
      const path = await pathOf(film.value, async file => (await uploadVideoFile(file))?.path)
      if (!path) return undefined
      films.push(path)
    }
    return isHere() ? { images, films } : undefined
  }

  /** Whether something was picked that the service does not have. */
  const hasPicked = () => [...pictures.value, film.value].some(file => file && 'blob' in file)

  return { pictures, film, hasPicked, storeMedia }
}
