import { FIVE_ELEMENTS, type FiveElement } from '@/utils/calendar/elements'

const RADIUS = 80
const SIZE = 232

/** The five elements in the order in which they bring each other forth, the day's own one enlarged. */
export const ElementWheel = ({ active }: { active: FiveElement }) => (
  <div className="relative mx-auto" style={{ width: SIZE, height: SIZE }}>
    <svg viewBox="-116 -116 232 232" className="absolute animate-turn inset-0" aria-hidden>
      <circle r={RADIUS} fill="none" stroke="var(--color-line)" />
      <circle r="46" fill="none" stroke="var(--color-line)" />
      {Array.from({ length: 24 }, (_, index) => (
        <path
          key={index}
          d={`M0 -46V${index % 6 === 0 ? -34 : -41}`}
          stroke="var(--color-line-strong)"
          transform={`rotate(${index * 15})`}
        />
      ))}
    </svg>
    {FIVE_ELEMENTS.map((element, index) => {
      const angle = ((-90 + 72 * index) * Math.PI) / 180
      const isActive = element === active
      return (
        <span
          key={element}
          className={`absolute grid place-items-center rounded-full bg-ground font-display ${
            isActive
              ? 'min-h-16 min-w-16 border border-gold text-display text-gold'
              : 'min-h-11 min-w-11 border border-line text-heading text-faint'
          }`}
          style={{
            left: SIZE / 2 + Math.cos(angle) * RADIUS,
            top: SIZE / 2 + Math.sin(angle) * RADIUS,
            transform: 'translate(-50%, -50%)',
          }}
        >
          {element}
          {isActive && <span className="absolute top-full mt-1 font-sans text-micro">Active</span>}
        </span>
      )
    })}
  </div>
)
