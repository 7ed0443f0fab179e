import { mod } from '@/utils/numbers'

/** What a phone's orientation events say of the direction that its top points to, in degrees clockwise from north. */

type OrientationEvent = Pick<DeviceOrientationEvent, 'alpha' | 'absolute'> & {
  /** iPhones attach the compass heading itself. */
  webkitCompassHeading?: number
}

/** Nothing, where the event does not know where north lies. */
export function readHeading({ webkitCompassHeading, alpha, absolute }: OrientationEvent): number | undefined {
  if (typeof webkitCompassHeading === 'number') return webkitCompassHeading
  return absolute && alpha !== null ? 360 - alpha : undefined
}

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

/** Follows the heading, by whichever event a phone tells it. */
export function followHeading(onHeading: (heading: number) => void) {
  const onOrientation = (event: DeviceOrientationEvent) => {
    const heading = readHeading(event)
    if (heading !== undefined) onHeading(heading)
  }
  // The absolute event is missing in the browser types of some versions.
  const events = ['deviceorientationabsolute', 'deviceorientation'] as 'deviceorientation'[]
  for (const name of events) addEventListener(name, onOrientation)
  return () => {
    for (const name of events) removeEventListener(name, onOrientation)
  }
}
