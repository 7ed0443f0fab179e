/*
 * Lets the user browse the hexagrams of the year by month and read advice for the four seasons. It
 * keeps no state: a tap on a month reports the hexagram through `onSelect`, and the caller passes
 * it back as `selected`, which marks the button and opens the card below the grid. The card is
 * keyed by hexagram, so choosing another month mounts a new one, which scrolls into view, whereas
 * rendering the same one again doesn't scroll. The seasonal part is fixed and ignores the
 * selection.
 */
import { bringIntoView } from '@/ui/bringIntoView'
import { ELEMENT_ICONS } from '@/ui/elementIcons'
import { HexagramFigure } from '@/ui/HexagramFigure'
import { Chip } from '@/ui/measures'
import { NamedText } from '@/ui/NamedText'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows } from '@/ui/rows'
import { ELEMENT_COLORS } from '@/utils/calendar/elements'
import {
  getSovereignLines,
  SEASON_HEXAGRAM_GROUPS,
  SOVEREIGN_HEXAGRAMS,
  type SovereignHexagram,
} from './sovereignHexagrams'

type HexagramCalendarProps = {
  /**
   * Compared by identity, so it must be the very object from `SOVEREIGN_HEXAGRAMS`: a copy with
   * the same id would leave every month unmarked.
   */
  current: SovereignHexagram
  /**
   * Undefined while no card is open. It must also be an object from the list, as a copy would open
   * the card without marking its button, and a tap on that month would select it instead of
   * closing the card.
   */
  selected: SovereignHexagram | undefined
  /**
   * Receives undefined when the selected month is tapped again, which is how the card is closed.
   */
  onSelect: (hexagram: SovereignHexagram | undefined) => void
}

export const HexagramCalendar = ({ current, selected, onSelect }: HexagramCalendarProps) => (
  <>
    <section className="mt-6">
      <SectionHead title="12辟卦全年周期" />
      <div className="grid grid-cols-3 gap-2 large-text:grid-cols-2">
        {SOVEREIGN_HEXAGRAMS.map((hexagram) => (
          <MonthButton
            key={hexagram.id}
            hexagram={hexagram}
            isCurrent={hexagram === current}
            isSelected={hexagram === selected}
            onSelect={() => onSelect(hexagram === selected ? undefined : hexagram)}
          />
        ))}
      </div>
      {selected && <HexagramCard key={selected.id} hexagram={selected} />}
    </section>
    <section className="mt-section">
      <SectionHead title="四季养生纲要" />
      <Rows as="ul">
        {SEASON_HEXAGRAM_GROUPS.map(({ season, gongs, principle }) => (
          <Row as="li" key={season}>
            <SeasonIcon season={season} />
            <div className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">
              <p>
                {season}季 <span className="text-faint text-label">({gongs.join('→')})</span>
              </p>
              <p className="text-small text-soft">{principle}</p>
            </div>
          </Row>
        ))}
      </Rows>
    </section>
  </>
)

type MonthButtonProps = {
  hexagram: SovereignHexagram
  /**
   * Independent of `isSelected`: the current month may be selected or not, and another month can
   * be selected beside it.
   */
  isCurrent: boolean
  isSelected: boolean
  onSelect: () => void
}

/**
 * The current month has a gold border, a dot and `aria-current`, while the selection is exposed
 * through `aria-pressed`, so that assistive technology can tell the two apart as well.
 */
const MonthButton = ({ hexagram, isCurrent, isSelected, onSelect }: MonthButtonProps) => (
  <button
    type="button"
    className={`choice relative flex-col px-1 py-3 ${isCurrent ? 'border-gold' : ''}`}
    aria-pressed={isSelected}
    aria-current={isCurrent ? 'date' : undefined}
    onClick={onSelect}
  >
    <span className="flex items-center gap-2 font-display font-semibold text-title" style={{ color: hexagram.color }}>
      <HexagramFigure lines={getSovereignLines(hexagram)} size={20} />
      {hexagram.name}
    </span>
    <span className="break-keep text-label text-soft">{hexagram.month}</span>
    {isCurrent && <i className="absolute top-2 right-2 size-1.5 animate-breathe rounded-full bg-gold" />}
  </button>
)

/** Scrolls into view when it mounts, so give the card of each hexagram another `key`. */
const HexagramCard = ({ hexagram }: { hexagram: SovereignHexagram }) => (
  <div ref={bringIntoView} className="scroll-mb-4 pt-4">
    <Panel>
      <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
        <span className="font-display font-semibold text-display" style={{ color: hexagram.color }}>
          {hexagram.name}
        </span>
        <div className="min-w-0 flex-[1_1_calc(8em*var(--text-zoom))]">
          <h3 className="font-display font-semibold text-heading">
            {hexagram.month} · {hexagram.name}卦
          </h3>
          <p className="text-small text-soft">{hexagram.solarTerms.join(' → ')}</p>
        </div>
      </div>
      <dl className="mt-4 grid gap-3">
        <NamedText name="阴阳节律">{hexagram.rhythm}</NamedText>
        <NamedText name="养生要点">{hexagram.healthPoint}</NamedText>
        <NamedText name="推荐导引">
          {hexagram.exercises.map(({ name, duration }) => (
            <span key={name} className="mb-1 flex flex-wrap items-center justify-between gap-x-3">
              {name}
              <Chip>{duration}</Chip>
            </span>
          ))}
        </NamedText>
      </dl>
    </Panel>
  </div>
)

/**
 * `as const` keeps the exact characters as types, so that each element can index the icons and
 * colours. Without it they would widen to `string`.
 */
const SEASON_ELEMENTS = { 春: '木', 夏: '火', 秋: '金', 冬: '水' } as const

/**
 * The type comes from the keys of the table, so a season without an element is a type error. For
 * example, 春 leads to 木, and that to both its icon and its colour.
 */
function SeasonIcon({ season }: { season: keyof typeof SEASON_ELEMENTS }) {
  const element = SEASON_ELEMENTS[season]
  const Icon = ELEMENT_ICONS[element]
  return <Icon size={20} style={{ color: ELEMENT_COLORS[element] }} />
}
