import { Minus, Plus } from 'lucide-react'
import { DRINK_CATALOG, type DrinkCatalogItem, getDrinkById } from '@/services/wellness/drinkCatalogue'
import { clampCupMl } from '@/services/wellness/teaLog'
import { IconButton } from '@/ui/buttons'
import { NumberField, SelectField } from '@/ui/fields'
import { Chip, Figure } from '@/ui/measures'
import type { Tint } from '@/ui/tint'
import { parseNumber } from '@/utils/numbers'

export type DrinkDraft = {
  drinkId: string
  cupMl: number
  /** The volume while it is being typed. */
  typedMl?: string
  servings: number
}

/** The values to save. An invalid volume is replaced by the previous one. */
export const toDrinkAmount = ({ drinkId, cupMl, typedMl = '', servings }: DrinkDraft) => ({
  drinkId,
  cupMl: clampCupMl(parseNumber(typedMl), cupMl),
  servings,
})

/** The most that can be entered here. Imported entries may have more. */
const MAX_SERVINGS = 10

const DRINKS = DRINK_CATALOG.map(({ id, categoryLabel, name }) => ({ value: id, label: `${categoryLabel} · ${name}` }))

const CAFFEINE_TINTS: Readonly<Partial<Record<DrinkCatalogItem['caffeineMark'], Tint>>> = {
  绿灯: 'jade',
  黄灯: 'ochre',
  红灯: 'cinnabar',
}

type DrinkFieldsProps = { draft: DrinkDraft; onChange: (change: Partial<DrinkDraft>) => void }

export function DrinkFields({ draft, onChange }: DrinkFieldsProps) {
  const { drinkId, cupMl, typedMl, servings } = draft
  // `undefined` if an imported entry has a drink that is not in the catalogue. It is listed by its id.
  const drink = getDrinkById(drinkId)
  return (
    <>
      <div>
        <SelectField
          label="饮品选择"
          value={drinkId}
          options={drink ? DRINKS : [{ value: drinkId, label: drinkId }, ...DRINKS]}
          onChange={(id) => onChange({ drinkId: id })}
        />
        {drink && (
          <p className="mt-3 flex flex-wrap items-center gap-2 text-small text-soft">
            <span className="mr-auto">{drink.name}</span>
            <Chip tint={CAFFEINE_TINTS[drink.caffeineMark]}>{drink.caffeineMark}</Chip>
            <Chip>{drink.sugarMark}</Chip>
          </p>
        )}
        {drink?.caution && <p className="mt-2 text-ochre text-small">{drink.caution}</p>}
      </div>
      <NumberField
        label="容量 (ml)"
        inputMode="numeric"
        value={typedMl ?? String(cupMl)}
        onChange={(text) => onChange({ typedMl: text })}
        onBlur={() => typedMl !== undefined && onChange({ cupMl: toDrinkAmount(draft).cupMl, typedMl: undefined })}
      />
      <div role="group" aria-label="数量 (杯)" className="flex flex-wrap items-center justify-between gap-x-4">
        <span className="text-small text-soft">数量 (杯)</span>
        <div className="at-edge flex items-center">
          <IconButton
            icon={Minus}
            label="减一杯"
            disabled={servings <= 1}
            onClick={() => onChange({ servings: servings - 1 })}
          />
          <Figure size="figure" className="min-w-12 text-center" aria-live="polite">
            {servings}
          </Figure>
          <IconButton
            icon={Plus}
            label="加一杯"
            disabled={servings >= MAX_SERVINGS}
            onClick={() => onChange({ servings: servings + 1 })}
          />
        </div>
      </div>
    </>
  )
}
