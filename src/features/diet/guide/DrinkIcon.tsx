import type { TeaGuideDrink } from './teaGuide'

/** A drink's emoji on a tile of its colour; `strength` is the tile's opacity as two hexadecimal digits. */
export const DrinkIcon = ({ drink: { icon, color }, strength }: { drink: TeaGuideDrink; strength: '40' | '20' }) => (
  <span
    className="grid size-12 flex-none place-items-center rounded-tile text-figure"
    style={{ background: color + strength }}
    aria-hidden
  >
    {icon}
  </span>
)
