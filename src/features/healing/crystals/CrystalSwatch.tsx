import type { Crystal } from '@/services/catalogue/crystals'
import { paletteSwatch } from '@/utils/hues'

type CrystalSwatchProps = { crystal: Crystal | undefined; className?: string }

/** A dot in the colour of the crystal; only its outline if `crystal` is `undefined`. */
export const CrystalSwatch = ({ crystal, className = 'size-9' }: CrystalSwatchProps) => (
  <i
    aria-hidden
    className={`block flex-none rounded-full border border-line-strong ${className}`}
    style={crystal && { background: paletteSwatch(crystal.color) }}
  />
)
