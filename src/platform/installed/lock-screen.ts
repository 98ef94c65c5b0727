import { MediaSession, type MediaSessionAction, type MediaSessionPlaybackState } from '@capgo/capacitor-media-session'
import { readPicture } from '../files'

interface Lesson {
  title: string
  artwork: { src: string }[]
}

/** Shows the title, then the picture. The page loads the picture, because all other plugins would wait while this one does. */
async function showLesson({ title, artwork }: Lesson): Promise<void> {
  void MediaSession.setMetadata({ title })
  void MediaSession.setMetadata({ artwork: [{ src: await readPicture(artwork[0]!.src, 400) }] })
}

/**
 * Replaces `navigator.mediaSession`, which Android's web view does not have. Besides showing the lesson and its buttons on the
 * lock screen, the plugin keeps the app alive: otherwise Android soon stops an app that plays in the background.
 */
const mediaSession = {
  set metadata(lesson: Lesson | null) {
    if (lesson) void showLesson(lesson)
    else mediaSession.playbackState = 'none'
  },
  set playbackState(playbackState: MediaSessionPlaybackState) {
    void MediaSession.setPlaybackState({ playbackState })
  },
  setActionHandler(action: MediaSessionAction, act: (() => void) | null): void {
    void MediaSession.setActionHandler({ action }, act)
  }
}

if (!('mediaSession' in navigator)) {
  Object.defineProperty(navigator, 'mediaSession', { value: mediaSession })
  // `new Object(lesson)` returns the lesson itself.
  Object.assign(globalThis, { MediaMetadata: Object })
}
