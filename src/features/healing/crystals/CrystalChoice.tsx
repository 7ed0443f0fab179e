import type { Crystal } from '@/services/catalogue/crystals'
import { ChoiceGroup } from '@/ui/fields'
import { CrystalSwatch } from './CrystalSwatch'

type CrystalChoiceProps = {
  label: string
  showLabel?: boolean
  crystals: readonly Crystal[]
  value: string | undefined
  onChange: (crystalId: string) => void
  /** A word below each name. */
  note?: (crystal: Crystal) => string
  className?: string
}

/** A grid in which the user selects one crystal. Only the selected one has a border. */
export const CrystalChoice = ({ crystals, note, className = 'grid-cols-4', ...group }: CrystalChoiceProps) => (
  <ChoiceGroup
    {...group}
    className={`*:px-1 [&>:not([aria-checked=true])]:border-transparent large-text:grid-cols-2 ${className}`}
    options={crystals.map((crystal) => ({
      value: crystal.id,
      label: (
        <span className="flex flex-col items-center gap-1.5 py-2.5">
          <CrystalSwatch crystal={crystal} className="size-8" />
          {crystal.name}
          {note && <span className="text-faint text-label">{note(crystal)}</span>}
        </span>
      ),
    }))}
  />
)
