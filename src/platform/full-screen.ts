interface FilmOfAnIphone {
  webkitEnterFullscreen?: () => void
}
interface TurningScreen {
  lock?: (orientation: 'landscape') => Promise<void>
}

/** Shows a film over the whole phone. A wide one lies down, where the phone can turn it. */
export async function showFullScreen(film: HTMLVideoElement): Promise<void> {
  try {
    // An iPhone shows nothing else so large, in a player of its own that turns with the phone.
    if (!('requestFullscreen' in film)) return (film as FilmOfAnIphone).webkitEnterFullscreen?.()
    await film.requestFullscreen()
    if (film.videoWidth > film.videoHeight) await (screen.orientation as TurningScreen).lock?.('landscape')
  } catch (error) {
    // The film plays on where it is.
    console.info('full screen', String(error))
  }
}
