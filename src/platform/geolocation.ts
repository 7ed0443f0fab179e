export const hasGeolocation = () => 'geolocation' in navigator

const TIME_LIMIT_MS = 12_000

/** Where the device is, in degrees. */
export const getCurrentPosition = (): Promise<{ longitude: number; latitude: number; altitude: number | null }> =>
  new Promise((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(({ coords }) => resolve(coords), reject, {
      enableHighAccuracy: true,
      timeout: TIME_LIMIT_MS,
    }),
  )
