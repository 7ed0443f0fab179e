/** The compass heading: the direction of the phone's top, in degrees clockwise from north. */

import { mod } from '@/utils/numbers'

type OrientationEvent = Pick<DeviceOrientationEvent, 'alpha' | 'absolute'> & {
  /** The heading; only iPhones have it. */
  webkitCompassHeading?: number
}

/** From 0 to 360, which are both north; `undefined` if the event has no absolute heading. */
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

/** Returns the dial's rotation for a heading, as close as possible to the current one: from 1 to -1, not to 359. */
export function turnTo(current: number, heading: number): number {
  const difference = mod(-heading - current + 180, 360) - 180
  return current + difference
}

type Sensor = { requestPermission?: () => Promise<'granted' | 'denied'> }

/** Resolves to whether the compass may be read. On iPhones, rejects unless it is called from a tap. */
export async function requestCompass(): Promise<boolean> {
  const sensor = globalThis.DeviceOrientationEvent as Sensor | undefined
  return !sensor?.requestPermission || (await sensor.requestPermission()) === 'granted'
}

/** Calls `onHeading` with each new heading, until the returned function is called. */
export function followHeading(onHeading: (heading: number) => void) {
  const onOrientation = (event: DeviceOrientationEvent) => {
    const heading = readHeading(event)
    if (heading !== undefined) onHeading(heading)
  }
  // Android needs the first event, iPhones the second. The cast gives the listener's event its type.
  const events = ['deviceorientationabsolute', 'deviceorientation'] as 'deviceorientation'[]
  for (const name of events) addEventListener(name, onOrientation)
  return () => {
    for (const name of events) removeEventListener(name, onOrientation)
  }
}
