/** Returns the phone's position, converted from WGS-84 to GCJ-02, the coordinates of Chinese maps. */
export async function getPosition(): Promise<{ longitude: number; latitude: number }> {
  const { coords } = await locate({ enableHighAccuracy: true, timeout: 5000 })
    // Indoors an exact position often takes too long: accept a rough one.
    .catch(error =>
      error.code === GeolocationPositionError.TIMEOUT
        ? locate({ timeout: 10000, maximumAge: 600000 })
        : Promise.reject(error)
    )
  const { default: gcoord } = await import('gcoord')
  const [longitude, latitude] = gcoord.transform<[number, number]>(
    [coords.longitude, coords.latitude],
    gcoord.WGS84,
    gcoord.GCJ02
  )
  return { longitude, latitude }
}

function locate(options: PositionOptions): Promise<GeolocationPosition> {
  return new Promise((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject, options))
}
