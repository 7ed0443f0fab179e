import type { CSSProperties } from 'react'

type ValueSliderProps = {
  label: string
  value: number
  range: readonly [low: number, high: number]
  /** What follows the current value: "%" or "/5". */
  unit: string
  onChange: (value: number) => void
}

export const ValueSlider = ({ label, value, range: [low, high], unit, onChange }: ValueSliderProps) => (
  <div>
    <p className="flex flex-wrap justify-between gap-x-3 text-small text-soft">
      {label}
      <span className="nums text-faint">
        当前 {value}
        {unit}
      </span>
    </p>
    <input
      type="range"
      className="slider block"
      aria-label={label}
      min={low}
      max={high}
      value={value}
      style={{ '--at': `${((value - low) / (high - low)) * 100}%` } as CSSProperties}
      onChange={(event) => onChange(Number(event.target.value))}
    />
  </div>
)
