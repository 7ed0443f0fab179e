/** Three seedlings on a hill, each taller than the one before. */
export const Seedlings = () => (
  <svg viewBox="0 0 350 96" className="block w-full" fill="none" strokeLinecap="round" aria-hidden>
    <circle cx="292" cy="38" r="17" stroke="var(--color-gold)" opacity="0.7" />
    <path d="M0 88C70 70 130 66 190 74S300 88 350 72" stroke="var(--color-line-strong)" />
    <path d="M0 95C90 84 200 84 350 92" stroke="var(--color-line)" />
    {SEEDLINGS.map(({ x, ground, scale }) => (
      <g key={x} transform={`translate(${x} ${ground}) scale(${scale})`} stroke="var(--color-jade)">
        <path
          d="M0 0C1-9-1-18 0-26M0-15C-9-14-13-20-14-27-6-27 0-23 0-15M0-21C8-20 13-26 14-34 6-34 0-30 0-21"
          // Divided by the scale, so that all seedlings have lines of the same width.
          strokeWidth={1.5 / scale}
          strokeLinejoin="round"
        />
      </g>
    ))}
  </svg>
)

const SEEDLINGS = [
  { x: 52, ground: 77, scale: 0.6 },
  { x: 112, ground: 70, scale: 1 },
  { x: 186, ground: 73.5, scale: 1.6 },
]

/** A growth curve as decoration, without real values. */
export const RisingCurve = () => (
  <svg viewBox="0 0 350 84" className="block w-full" fill="none" aria-hidden>
    <path d="M0 80H350" stroke="var(--color-line)" />
    <path
      d="M2 72C60 66 90 48 150 42S260 26 346 10"
      stroke="var(--color-line-strong)"
      strokeWidth="2"
      strokeLinecap="round"
    />
    <circle cx="223" cy="32.5" r="4" fill="var(--color-soft)" stroke="var(--color-ground)" strokeWidth="2" />
  </svg>
)
