interface IphoneVideo {
  webkitEnterFullscreen?: () => void
}
interface LockableOrientation {
  lock?: (orientation: 'landscape') => Promise<void>
}

/** Shows a video in full screen, and a wide one in landscape if the phone allows it. */
export async function showFullScreen(film: HTMLVideoElement): Promise<void> {
  try {
    // On an iPhone only videos can be shown in full screen, and only in the phone's own player.
    if (!('requestFullscreen' in film)) return (film as IphoneVideo).webkitEnterFullscreen?.()
    await film.requestFullscreen()
    if (film.videoWidth > film.videoHeight) await (screen.orientation as LockableOrientation).lock?.('landscape')
  } catch (error) {
    // Ignored: the video goes on playing in its place.
    console.info('full screen', String(error))
  }
}
