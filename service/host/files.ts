import { readFileSync } from 'node:fs'
import { regions } from '../content/regions'
import faceCheck from '../member/face-check.html?raw'
import { contentPicture, namedPicture } from '../pictures'
import { documents, fixedVideos, media } from '../pictures/media'
import type { World } from './world'

export interface ServedFile {
  type: string
  body: string | Uint8Array
}

/** Returns a file of the service: a picture, video, recording, document or upload, the region list, or the face check. */
export function file(world: World, path: string): ServedFile | undefined {
  if (path === 'system/logistics/citys.json') return { type: 'application/json', body: JSON.stringify(regions) }
  if (path === 'face-check') return { type: 'text/html', body: faceCheck }
  const uploaded = world.files.get(path)
  if (uploaded) return { type: uploaded.type, body: uploaded.bytes }
  const last = path.split('/').at(-1)!
  const name = fixedVideos[last] ?? last
  const mediaFiles = { ...media, ...documents }
  if (name in mediaFiles) {
    return {
      type: mediaFiles[name as keyof typeof mediaFiles].type,
      body: readFileSync(new URL(`../pictures/media/${name}`, import.meta.url))
    }
  }
  const picture = contentPicture(path) ?? namedPicture(path)
  return picture ? { type: 'image/svg+xml', body: picture } : undefined
}
