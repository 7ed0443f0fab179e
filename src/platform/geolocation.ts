export const hasGeolocation = () => 'geolocation' in navigator

/** For a place that is kept: as exact as the device can, within a time that a person waits. */
export const EXACTLY: PositionOptions = { enableHighAccuracy: true, timeout: 12_000 }

/** Where the device is, in degrees. Without options it may take its time. */
export const getCurrentPosition = (
  options?: PositionOptions,
): Promise<{ longitude: number; latitude: number; altitude: number | null }> =>
  new Promise((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(({ coords }) => resolve(coords), reject, options),
  )
