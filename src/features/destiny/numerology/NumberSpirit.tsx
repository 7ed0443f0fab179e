import { generateNumerologyReading } from '@/services/prompts/numerology'
import { Facts } from '@/ui/Facts'
import { Chips, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { LIFE_NUMBER_PROFILES, type NumerologyResult } from './birthNumbers'
import { PotentialReading } from './PotentialReading'

type NumberSpiritProps = { numbers: NumerologyResult; nickname: string }

/** The numerology of the birthday. */
export function NumberSpirit({ numbers, nickname }: NumberSpiritProps) {
  const { lifeNumber, talentNumbers, birthdayNumber, innateNumber, counts, lines } = numbers
  const { title, keywords, desc } = LIFE_NUMBER_PROFILES[lifeNumber]!
  const gridNumbers = [...counts.keys()].sort()
  return (
    <>
      <section className="mt-8 flex flex-wrap items-center gap-x-6 gap-y-4">
        <Figure
          size="day"
          className="grid size-[calc(min(7rem*var(--text-zoom),var(--figure-room)*0.34))] flex-none place-items-center rounded-full border border-gold/50 text-gold"
        >
          {lifeNumber}
        </Figure>
        <div className="flex-[1_1_calc(8em*var(--text-zoom))]">
          <h2 className="font-display font-semibold text-heading">{title}</h2>
          <Chips words={keywords} className="mt-3" />
        </div>
      </section>
      <p className="verse mt-6">“{desc}”</p>
      <DigitGrid counts={counts} />
      <Facts
        className="mt-8"
        facts={[
          { name: '生日数', value: birthdayNumber },
          { name: '先天数', value: innateNumber },
          { name: '生命数', value: lifeNumber },
        ]}
      />
      <section className="mt-section">
        <SectionHead title={`能量连线 (${lines.length})`} />
        {lines.length > 0 ? (
          <ul className="grid grid-cols-2 gap-x-4 gap-y-3 font-display text-heading large-text:grid-cols-1">
            {lines.map((line) => (
              <li key={line}>{line}</li>
            ))}
          </ul>
        ) : (
          <p className="text-soft">潜能待发，暂无显性连线</p>
        )}
      </section>
      <PotentialReading
        title="灵数深度解读"
        subject={[lifeNumber, talentNumbers, gridNumbers, lines]}
        ask={() => generateNumerologyReading({ nickname, lifeNumber, talentNumbers, gridNumbers, lines })}
      />
    </>
  )
}

/** Listed row by row; the digits run down the columns. */
const GRID = [1, 4, 7, 2, 5, 8, 3, 6, 9]

const DigitGrid = ({ counts }: { counts: NumerologyResult['counts'] }) => (
  <ol aria-label="九宫数字" className="mt-8 grid grid-cols-3">
    {GRID.map((digit, index) => {
      const count = counts.get(digit) ?? 0
      const isMiddleColumn = index % 3 === 1
      const isMiddleRow = index >= 3 && index < 6
      return (
        <li
          key={digit}
          aria-label={`${digit}：${count} 个`}
          className={`flex flex-col items-center gap-3 py-4 ${isMiddleColumn ? 'border-line border-x' : ''} ${isMiddleRow ? 'border-line border-y' : ''}`}
        >
          <Figure size="display" className={count ? '' : 'text-line-strong'}>
            {digit}
          </Figure>
          <span className="flex h-1.5 gap-1.5" aria-hidden>
            {Array.from({ length: count }, (_, dot) => (
              <i key={dot} className="size-1.5 rounded-full bg-jade" />
            ))}
          </span>
        </li>
      )
    })}
  </ol>
)
