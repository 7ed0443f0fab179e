/** Round astrological charts. Angles are in degrees, anticlockwise from the right, like the order of the signs. */

import type { ReactNode, SVGProps } from 'react'
import { drawnSize } from '@/ui/textSize'

export function pointAt(angle: number, radius: number) {
  const radians = (angle * Math.PI) / 180
  return { x: radius * Math.cos(radians), y: -radius * Math.sin(radians) }
}

type WheelProps = { label: string; radius: number; className: string; children: ReactNode }

export const Wheel = ({ label, radius, className, children }: WheelProps) => (
  <svg
    viewBox={`${-radius} ${-radius} ${2 * radius} ${2 * radius}`}
    className={`mx-auto block w-full ${className}`}
    role="group"
    aria-label={label}
  >
    {children}
  </svg>
)

type SpokeProps = SVGProps<SVGPathElement> & { angle: number; from?: number; to: number }

/** A line along the radius, by default from the centre. */
export function Spoke({ angle, from = 0, to, stroke = 'var(--color-line)', ...path }: SpokeProps) {
  const [inner, outer] = [pointAt(angle, from), pointAt(angle, to)]
  return <path d={`M${inner.x} ${inner.y}L${outer.x} ${outer.y}`} stroke={stroke} {...path} />
}

type WheelTextProps = SVGProps<SVGTextElement> & {
  angle: number
  radius: number
  size: number
  /** Rotates the text so that its bottom faces the centre. */
  turned?: boolean
}

export function WheelText({ angle, radius, size, turned, style, ...text }: WheelTextProps) {
  const { x, y } = pointAt(angle, radius)
  return (
    <text
      x={x}
      y={y}
      textAnchor="middle"
      dominantBaseline="central"
      transform={turned ? `rotate(${90 - angle} ${x} ${y})` : undefined}
      style={{ fontSize: drawnSize(size), ...style }}
      {...text}
    />
  )
}
