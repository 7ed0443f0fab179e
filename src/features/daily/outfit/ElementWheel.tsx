import { drawnSize } from '@/ui/textSize'
import { FIVE_ELEMENTS, type FiveElement } from '@/utils/calendar/elements'

const SIZE = 232
const RADIUS = 80
const INNER_RADIUS = 46
const TICKS = 24

/**
 * The five elements in the order of their generating cycle (相生), with the day's element enlarged. If text is enlarged,
 * the whole drawing is zoomed, or its labels would overlap.
 */
export const ElementWheel = ({ active }: { active: FiveElement }) => (
  <div className="relative mx-auto large-text:[zoom:1.35]" style={{ width: SIZE, height: SIZE }}>
    <svg viewBox={`${-SIZE / 2} ${-SIZE / 2} ${SIZE} ${SIZE}`} className="absolute animate-turn inset-0" aria-hidden>
      <circle r={RADIUS} fill="none" stroke="var(--color-line)" />
      <circle r={INNER_RADIUS} fill="none" stroke="var(--color-line)" />
      {Array.from({ length: TICKS }, (_, index) => (
        <path
          key={index}
          d={`M0 ${-INNER_RADIUS}v${index % 6 === 0 ? 12 : 5}`}
          stroke="var(--color-line-strong)"
          transform={`rotate(${(index * 360) / TICKS})`}
        />
      ))}
    </svg>
    {FIVE_ELEMENTS.map((element, index) => {
      const angle = ((-90 + 72 * index) * Math.PI) / 180
      const isActive = element === active
      const size = isActive ? 64 : 44
      return (
        <span
          key={element}
          className={`absolute grid place-items-center rounded-full border bg-ground font-display leading-none ${
            isActive ? 'border-gold text-gold' : 'border-line text-faint'
          }`}
          style={{
            width: size,
            height: size,
            fontSize: drawnSize(isActive ? 44 : 17),
            left: SIZE / 2 + Math.cos(angle) * RADIUS,
            top: SIZE / 2 + Math.sin(angle) * RADIUS,
            transform: 'translate(-50%, -50%)',
          }}
        >
          {element}
          {isActive && (
            <span className="absolute top-full mt-1.5 bg-ground px-1 font-sans" style={{ fontSize: drawnSize(12) }}>
              Active
            </span>
          )}
        </span>
      )
    })}
  </div>
)
