import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { Collapsible } from '@/ui/Collapsible'
import { ChoiceGroup } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { Rows } from '@/ui/rows'
import { ignoreSecondTap } from '@/ui/secondTap'
import { rarityTone, SLOT_TEXTS, STAT_LABELS } from './cricketLabels'
import type { Cricket, CricketPart, CricketSlot } from './cricketRecords'
import { calculateCricketStats, localizeStarterPart } from './cricketRules'
import { equipPart, withPart } from './cricketStore'
import { useCricket } from './useCricket'

type InventoryProps = { cricket: Cricket; activeSlot: CricketSlot; onEquip: (slot: CricketSlot) => void }

export function CricketInventory({ cricket, activeSlot, onEquip }: InventoryProps) {
  const { game, texts } = useCricket()
  const [filter, setFilter] = useState<'slot' | 'all'>('slot')
  const parts = game.myParts
    .filter(({ type }) => filter === 'all' || type === activeSlot)
    .map((part) => localizeStarterPart(part, game.language))
  return (
    <Collapsible
      title={
        <>
          {texts.PARTS_INVENTORY}
          <span className="nums ml-2 font-sans text-faint text-label">{parts.length}</span>
        </>
      }
    >
      <ChoiceGroup
        label={texts.PARTS_INVENTORY}
        value={filter}
        options={[
          { value: 'slot', label: texts.CURRENT_SLOT_FILTER },
          { value: 'all', label: texts.ALL_FILTER },
        ]}
        onChange={setFilter}
      />
      <p className="mt-3 text-label text-soft">
        {texts.SHOWING_LABEL} {filter === 'all' ? texts.ALL_PARTS_LABEL : texts[SLOT_TEXTS[activeSlot]]}
      </p>
      {parts.length === 0 && <p className="py-10 text-center text-faint text-small">{texts.NO_PARTS}</p>}
      <Rows as="ul">
        {parts.map((part) => (
          <InventoryPartCard
            key={part.id}
            part={part}
            cricket={cricket}
            onEquip={() => {
              equipPart(cricket.id, part)
              // The next part moves up to this place, where a double tap would hit it.
              ignoreSecondTap()
              onEquip(part.type)
            }}
          />
        ))}
      </Rows>
    </Collapsible>
  )
}

const BONUSES = [
  ['ATK', 'attack'],
  ['SPD', 'speed'],
  ['DEF', 'defense'],
  ['HP', 'hpBonus'],
] as const

function InventoryPartCard({ part, cricket, onEquip }: { part: CricketPart; cricket: Cricket; onEquip: () => void }) {
  const { texts } = useCricket()
  const bonuses = BONUSES.filter(([, name]) => part[name]).map(([label, name]) => `${label} +${part[name]}`)
  return (
    <li className="py-4">
      <div className="flex items-center justify-between gap-3">
        <h3 className="font-display font-semibold text-heading" style={{ color: rarityTone(part.rarity) }}>
          {part.name}
        </h3>
        <Chip line>{part.type}</Chip>
      </div>
      <p className="mt-1 line-clamp-2 text-small text-soft">{part.description}</p>
      <p className="nums mt-2 flex flex-wrap gap-x-4 text-label text-soft">
        {[`TF: ${part.tflops}`, `Load: ${part.load}`, ...bonuses].map((value) => (
          <span key={value}>{value}</span>
        ))}
      </p>
      <div className="mt-3 flex flex-wrap items-end justify-between gap-3">
        <ReplacementPreview cricket={cricket} part={part} />
        <Button small onClick={onEquip}>
          {texts.EQUIP}
        </Button>
      </div>
    </li>
  )
}

/** How the cricket's values would change with this part. */
function ReplacementPreview({ cricket, part }: { cricket: Cricket; part: CricketPart }) {
  const { texts } = useCricket()
  const before = calculateCricketStats(cricket)
  const after = calculateCricketStats(withPart(cricket, part.type, part))
  const changes = STAT_LABELS.map(({ stat, label }) => ({ label, change: after[stat] - before[stat] })).filter(
    ({ change }) => change !== 0,
  )
  if (changes.length === 0) return <p className="text-faint text-label">{texts.PREVIEW_NO_CHANGE}</p>
  return (
    <div className="min-w-0 flex-1 text-label">
      <p className="text-faint">{texts.REPLACEMENT_PREVIEW}</p>
      <p className="nums mt-1 flex flex-wrap gap-x-3">
        {changes.map(({ label, change }) => (
          <span key={label} className={change > 0 ? 'text-jade' : 'text-cinnabar'}>
            {label} {change > 0 && '+'}
            {change}
          </span>
        ))}
      </p>
    </div>
  )
}
