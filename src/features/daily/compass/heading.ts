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

type Sensor = { requestPermission?: () => Promise<'granted' | 'denied'> }

/** Whether the sensors may be read. iPhones refuse with an error unless a tap asks. */
export async function requestCompass(): Promise<boolean> {
  const sensor = globalThis.DeviceOrientationEvent as Sensor | undefined
  return !sensor?.requestPermission || (await sensor.requestPermission()) === 'granted'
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
