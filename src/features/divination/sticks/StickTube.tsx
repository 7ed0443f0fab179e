import './ritual.css'

/** The x and y of each stick's upper end; a smaller y is higher. */
const STICKS = [
  [16, 20],
  [27, 8],
  [38, 16],
  [48, 4],
  [58, 14],
  [69, 9],
  [80, 22],
] as const

export const StickTube = ({ isShaking }: { isShaking: boolean }) => (
  <div className={`mx-auto w-24 ${isShaking ? 'shaken' : ''}`}>
    <svg
      viewBox="0 0 96 48"
      className="block stroke-gold"
      fill="none"
      strokeWidth="4"
      strokeLinecap="round"
      aria-hidden
    >
      {STICKS.map(([x, top]) => (
        <path key={x} d={`M${x} 48V${top}`} />
      ))}
    </svg>
    <div className="grid place-items-center rounded-b-panel border border-line-strong bg-surface py-7">
      <span className="vertical font-display text-title tracking-[0.2em]">灵签筒</span>
    </div>
  </div>
)
