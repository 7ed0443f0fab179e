export const hasGeolocation = () => 'geolocation' in navigator

/** For positions that are saved: the best accuracy, with a timeout short enough to wait for. */
export const HIGH_ACCURACY: PositionOptions = { enableHighAccuracy: true, timeout: 12_000 }

/** In degrees, the altitude in metres. Without options there is no timeout. */
export const getCurrentPosition = (
  options?: PositionOptions,
): Promise<{ longitude: number; latitude: number; altitude: number | null }> =>
  new Promise((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(({ coords }) => resolve(coords), reject, options),
  )
