import { mod } from '@/utils/numbers'

/** What a phone's orientation events say of the direction that its top points to, in degrees clockwise from north. */

type OrientationEvent = Pick<DeviceOrientationEvent, 'alpha'> & {
  /** iPhones attach the compass heading itself. */
  webkitCompassHeading?: number
}

export const readHeading = ({ webkitCompassHeading, alpha }: OrientationEvent): number =>
  typeof webkitCompassHeading === 'number' ? webkitCompassHeading : 360 - (alpha ?? 0)

const LONG_NAMES = ['正北', '北偏东', '正东', '东偏南', '正南', '南偏西', '正西', '西偏北']
const SHORT_NAMES = ['北', '东北', '东', '东南', '南', '西南', '西', '西北']

export function nameDirection(heading: number) {
  const index = mod(Math.round(heading / 45), 8)
  return { long: LONG_NAMES[index]!, short: SHORT_NAMES[index]! }
}

/** The angle closest to the current one that shows a heading, so that the dial turns the short way past north. */
export function turnTo(current: number, heading: number): number {
  const difference = mod(-heading - current + 180, 360) - 180
  return current + difference
}

type PermissionRequest = { requestPermission?: () => Promise<'granted' | 'denied'> }

/** iPhones give their sensors only after a tap has asked for them. */
export const needsPermission = () =>
  typeof (globalThis.DeviceOrientationEvent as PermissionRequest | undefined)?.requestPermission === 'function'

export async function requestCompass(): Promise<boolean> {
  try {
    return (await (DeviceOrientationEvent as PermissionRequest).requestPermission?.()) === 'granted'
  } catch (error) {
    console.error('Compass permission error', error)
    return false
  }
}

/** Follows the heading. A phone that tells its absolute orientation is no longer asked for the relative one. */
export function followHeading(onHeading: (heading: number) => void) {
  let absolute = false
  const onAbsolute = (event: DeviceOrientationEvent) => {
    if (event.alpha === null) return
    absolute = true
    onHeading(readHeading(event))
  }
  const onRelative = (event: DeviceOrientationEvent) => {
    if (!absolute) onHeading(readHeading(event))
  }
  // The absolute event is missing in the browser types of some versions.
  addEventListener('deviceorientationabsolute' as 'deviceorientation', onAbsolute)
  addEventListener('deviceorientation', onRelative)
  return () => {
    removeEventListener('deviceorientationabsolute' as 'deviceorientation', onAbsolute)
    removeEventListener('deviceorientation', onRelative)
  }
}
