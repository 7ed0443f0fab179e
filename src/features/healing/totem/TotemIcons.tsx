import { useId } from 'react'

type IconProps = { id: string; className?: string }

const LINES = {
  fill: 'none',
  stroke: 'currentColor',
  strokeWidth: 2.2,
  strokeLinecap: 'round',
  strokeLinejoin: 'round',
} as const

/** The icon of an animal or plant. Most have no drawing and show `fallback`, an emoji. */
export function TotemIcon({ id, fallback, className = '' }: IconProps & { fallback: string }) {
  const drawing = DRAWINGS[id]
  if (!drawing) {
    return (
      <span aria-hidden className={`grid place-items-center leading-none ${className}`}>
        {fallback}
      </span>
    )
  }
  return (
    <svg viewBox="0 0 48 48" aria-hidden className={className} {...LINES}>
      {drawing}
    </svg>
  )
}

const DRAWINGS: Readonly<Record<string, React.ReactNode>> = {
  bear: (
    <>
      <circle cx="13" cy="13" r="5" />
      <circle cx="35" cy="13" r="5" />
      <path d="M24 10c-10 0-16 7-16 15.5s7 14.5 16 14.5 16-6 16-14.5S34 10 24 10Z" />
      <path d="M16 21q8-4 16 0" />
      <ellipse cx="24" cy="27.5" rx="3" ry="2.2" fill="currentColor" stroke="none" />
      <path d="M18.5 32.5q5.5 4 11 0" />
    </>
  ),
  cedar: (
    <>
      <path d="M24 5v37" />
      <path d="M24 7l-7 9h14Z" />
      <path d="M24 14l-10.5 12h21Z" />
      <path d="M24 23L10 36h28Z" />
      <path d="M18 42h12" />
    </>
  ),
}

/** A cut stone in its own colour. */
export function TotemCrystalIcon({ id, color = '#ffffff', className }: IconProps & { color?: string }) {
  const gradient = `${id}-${useId()}`
  return (
    <svg viewBox="0 0 48 48" aria-hidden className={className}>
      <linearGradient id={gradient} gradientUnits="userSpaceOnUse" x1="10" y1="8" x2="38" y2="40">
        <stop offset="0" stopColor={color} stopOpacity="0.95" />
        <stop offset="0.5" stopColor={color} stopOpacity="0.35" />
        <stop offset="1" stopColor="#ffffff" stopOpacity="0.08" />
      </linearGradient>
      <path
        d="M24 6L35 18L30 40H18L13 18Z"
        fill={`url(#${gradient})`}
        stroke="#ffffff"
        strokeOpacity="0.5"
        strokeLinejoin="round"
      />
      <path d="M24 6V40M13 18H35" stroke="#ffffff" strokeOpacity="0.2" />
      {id === 'blackTourmaline' && (
        <path d="M20 20l2 5-2 5 2 6M28 20l-2 5 2 5-2 6" fill="none" stroke="#000000" strokeOpacity="0.6" />
      )}
    </svg>
  )
}

export const TotemSymbolIcon = ({ id, className }: IconProps) => (
  <svg viewBox="0 0 48 48" aria-hidden className={className} {...LINES} strokeWidth={2}>
    {SYMBOLS[id]}
  </svg>
)

const SYMBOLS: Readonly<Record<string, React.ReactNode>> = {
  hexagram: <path d="M24 6L39.6 33H8.4ZM24 42L8.4 15H39.6Z" />,
  spiral: <path d="M24 24a3 3 0 0 1 6 0a6 6 0 0 1-12 0a9 9 0 0 1 18 0a12 12 0 0 1-24 0a15 15 0 0 1 30 0" />,
  triskelion: (
    <>
      <circle cx="24" cy="24" r="3" />
      {[0, 120, 240].map((angle) => (
        <path key={angle} d="M24 21C24 13 30 8 36 11C40 13 40 18 36 19" transform={`rotate(${angle} 24 24)`} />
      ))}
    </>
  ),
  seedOfLife: (
    <>
      <circle cx="24" cy="17" r="9" />
      <circle cx="18" cy="24" r="9" />
      <circle cx="30" cy="24" r="9" />
      <circle cx="24" cy="31" r="9" />
    </>
  ),
  ankh: (
    <>
      <ellipse cx="24" cy="14" rx="7" ry="8" />
      <path d="M24 22V43M13 26H35" />
    </>
  ),
}
