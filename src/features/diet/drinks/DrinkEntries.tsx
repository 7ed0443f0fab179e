import { Coffee } from 'lucide-react'
import { useState } from 'react'
import { getDrinkById } from '@/services/wellness/drinkCatalogue'
import type { TeaLogEntry } from '@/services/wellness/teaLog'
import { SectionHead } from '@/ui/PageFrame'
import { Rows, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { DiaryRow } from '../diary/DiaryRow'

/** Higher amounts are highlighted. */
const NOTABLE_CAFFEINE_MG = 50
const NOTABLE_SUGAR_G = 5

type DrinkEntriesProps = {
  entries: readonly TeaLogEntry[]
  onEdit: (entry: TeaLogEntry) => void
  onRemove: (entry: TeaLogEntry) => void
}

/** The day's drinks, the newest first. */
export function DrinkEntries({ entries, onEdit, onRemove }: DrinkEntriesProps) {
  const [revealed, setRevealed] = useState<string>()
  return (
    <section className="mt-section">
      <SectionHead title="记录列表">
        <span className="nums text-faint text-label">{entries.length} 条</span>
      </SectionHead>
      <Rows as="ul">
        {entries.map((entry) => (
          <TeaEntryRow
            key={entry.id}
            entry={entry}
            isRevealed={entry.id === revealed}
            onReveal={(reveals) => setRevealed(reveals ? entry.id : undefined)}
            onEdit={() => onEdit(entry)}
            onRemove={() => onRemove(entry)}
          />
        ))}
      </Rows>
      {entries.length === 0 && <EmptyState emblem="茶" heading="暂无今日记录，点击右下角 + 添加" />}
    </section>
  )
}

type TeaEntryRowProps = {
  entry: TeaLogEntry
  isRevealed: boolean
  onReveal: (isRevealed: boolean) => void
  onEdit: () => void
  onRemove: () => void
}

function TeaEntryRow({ entry, ...actions }: TeaEntryRowProps) {
  const { drinkId, cupMl, servings, caffeineMg, sugarG } = entry
  const drink = getDrinkById(drinkId)
  const name = drink?.name ?? drinkId
  return (
    <DiaryRow name={name} {...actions}>
      <Coffee size={20} className="flex-none text-faint" />
      <RowText
        note={
          <>
            {drink && (
              <span className="block">
                {drink.categoryLabel} {drink.brand && `· ${drink.brand}`}
              </span>
            )}
            <span className={caffeineMg > NOTABLE_CAFFEINE_MG ? 'text-ochre' : ''}>Caff {caffeineMg}</span>
            <span className={`ml-3 ${sugarG > NOTABLE_SUGAR_G ? 'text-ochre' : ''}`}>Sug {sugarG}</span>
          </>
        }
      >
        <span className="break-words">{name}</span>
      </RowText>
      <span className="nums text-small text-soft">
        {cupMl}ml × {servings}
      </span>
    </DiaryRow>
  )
}
