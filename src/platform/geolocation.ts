export const hasGeolocation = () => 'geolocation' in navigator

/** For a position that is saved: the best accuracy, with a timeout that users put up with. */
export const EXACTLY: PositionOptions = { enableHighAccuracy: true, timeout: 12_000 }

/** In degrees, the altitude in metres. Without options there is no timeout. */
export const getCurrentPosition = (
  options?: PositionOptions,
): Promise<{ longitude: number; latitude: number; altitude: number | null }> =>
  new Promise((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(({ coords }) => resolve(coords), reject, options),
  )
