import type { FoodComparison } from '@/services/prompts/foodTools'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Rows } from '@/ui/rows'
import { FoodBars } from './FoodBars'

/** Two foods side by side, and which is the better one. */
export function FoodVerdict({ comparison }: { comparison: FoodComparison }) {
  const { foodA, foodB, winner, comparisonItems, conclusion } = comparison
  return (
    <div className="wrap-anywhere">
      {/* The emblems only tell the two sides apart: they are the same for all foods. */}
      <section className="grid grid-cols-[1fr_auto_1fr] items-center gap-3 text-center">
        <Contestant emblem="🥛" name={foodA.name} />
        <span className="font-display text-faint text-title">VS</span>
        <Contestant emblem="🍵" name={foodB.name} />
      </section>
      {winner && (
        <p className="mt-5 text-center">
          <Chip wraps tint="jade">
            胜出者: {winner === 'A' ? foodA.name : foodB.name}
          </Chip>
        </p>
      )}
      <FoodBars foods={[foodA, foodB]} />
      <section className="mt-section">
        <SectionHead title="AI 深度PK报告" />
        {comparisonItems.length > 0 && (
          <Rows as="ul">
            {comparisonItems.map(({ name, valueA, valueB, better }, index) => (
              <li key={index} className="py-3">
                <h3 className="text-label text-soft">{name}</h3>
                <div className="mt-1 grid grid-cols-2 gap-5">
                  <Value text={valueA} isBetter={better === 'A'} />
                  <Value text={valueB} isBetter={better === 'B'} />
                </div>
              </li>
            ))}
          </Rows>
        )}
      </section>
      {conclusion && <p className="ai mt-8">{conclusion}</p>}
    </div>
  )
}

const Contestant = ({ emblem, name }: { emblem: string; name: string }) => (
  <div className="min-w-0">
    <span className="mx-auto grid size-14 place-items-center rounded-tile bg-surface text-title" aria-hidden>
      {emblem}
    </span>
    <h2 className="mt-2 font-semibold">{name}</h2>
  </div>
)

const Value = ({ text, isBetter }: { text: string; isBetter: boolean }) => (
  <p className={`nums text-small ${isBetter ? 'text-jade' : ''}`}>
    {text}
    {isBetter && <span className="whitespace-nowrap"> 更优</span>}
  </p>
)
