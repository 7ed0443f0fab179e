import { type ReactNode, useState } from 'react'
import { FoldMark } from '@/ui/Collapsible'
import { ChoiceGroup } from '@/ui/fields'
import { Modal } from '@/ui/Modal'
import { NamedText } from '@/ui/NamedText'
import { PageFrame } from '@/ui/PageFrame'
import { SearchField } from '@/ui/SearchField'
import { CardFace } from './CardFace'
import { SUITS, type TarotCard } from './catalogue'
import { getCardAdvice, getCardCore, getCardKeywords, ORIENTATION_NAMES, type Orientation } from './deck'
import { type ArcanaFilter, findCards, type SuitFilter } from './findCards'
import { CardFrame } from './SpreadCards'
import { TAROT_SUIT_NAMES } from './suits'

const ARCANA_OPTIONS = [
  { value: 'all', label: '全部' },
  { value: 'major', label: '大阿卡纳' },
  { value: 'minor', label: '小阿卡纳' },
] as const satisfies readonly { value: ArcanaFilter; label: string }[]

const SUIT_OPTIONS: readonly { value: SuitFilter; label: string }[] = [
  { value: 'all', label: '全部' },
  ...SUITS.map((suit) => ({ value: suit, label: TAROT_SUIT_NAMES[suit] })),
]

/** All cards of the deck, with a search in their names, meanings and symbols. */
export function TarotCompendium({ onBack }: { onBack: () => void }) {
  const [query, setQuery] = useState('')
  const [arcana, setArcana] = useState<ArcanaFilter>('all')
  const [suit, setSuit] = useState<SuitFilter>('all')
  const [selected, setSelected] = useState<TarotCard>()
  const matches = findCards(query, arcana, suit)
  const majors = matches.filter((card) => card.arcana === 'major')
  const minors = matches.filter((card) => card.arcana === 'minor')
  return (
    <PageFrame title="塔罗大全" subtitle="78 张标准塔罗 · 搜索与筛选" onBack={onBack}>
      <div className="mt-4">
        <SearchField
          name="搜索塔罗牌"
          placeholder="搜索牌名 / 关键词 / 含义 / 象征符号..."
          value={query}
          onChange={setQuery}
        />
      </div>
      <div className="mt-6 grid gap-5">
        <ChoiceGroup
          label="牌组"
          showLabel
          value={arcana}
          options={ARCANA_OPTIONS}
          onChange={setArcana}
          className="grid-cols-3"
        />
        <ChoiceGroup
          label="花色"
          showLabel
          value={suit}
          options={SUIT_OPTIONS}
          onChange={setSuit}
          className="grid-cols-5 *:px-0 large-text:grid-cols-3"
        />
      </div>
      <p className="nums mt-6 text-faint text-label" role="status">
        当前匹配 {matches.length} 张（大阿卡纳 {majors.length} · 小阿卡纳 {minors.length}）
      </p>
      <CardGroup name="大阿卡纳" count={majors.length}>
        <CardGrid cards={majors} onSelect={setSelected} />
      </CardGroup>
      <CardGroup name="小阿卡纳" count={minors.length}>
        {SUITS.map((groupSuit) => (
          <TarotSuitGroup
            key={groupSuit}
            name={TAROT_SUIT_NAMES[groupSuit]}
            cards={minors.filter((card) => card.suit === groupSuit)}
            onSelect={setSelected}
          />
        ))}
      </CardGroup>
      {selected && (
        <CardDetail card={selected} query={query} onQuery={setQuery} onClose={() => setSelected(undefined)} />
      )}
    </PageFrame>
  )
}

type CardGroupProps = { name: string; count: number; small?: boolean; children: ReactNode }

/** Stays mounted when it is empty, so that it is still collapsed or expanded when the search finds cards again. */
function CardGroup({ name, count, small, children }: CardGroupProps) {
  const [isOpen, setIsOpen] = useState(true)
  return (
    <section hidden={count === 0} className={small ? 'mt-4' : 'mt-8'}>
      <button
        type="button"
        className="flex min-h-touch w-full items-center gap-3 border-line border-b text-left"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <span className={small ? 'text-soft' : 'font-display text-heading'}>{name}</span>
        <span className="nums flex-1 text-faint text-label">{count} 张</span>
        <FoldMark isOpen={isOpen} />
      </button>
      <div hidden={!isOpen}>{children}</div>
    </section>
  )
}

type CardListProps = { cards: readonly TarotCard[]; onSelect: (card: TarotCard) => void }

const TarotSuitGroup = ({ name, ...list }: CardListProps & { name: string }) => (
  <CardGroup name={name} count={list.cards.length} small>
    <CardGrid {...list} />
  </CardGroup>
)

const CardGrid = ({ cards, onSelect }: CardListProps) => (
  <div className="grid grid-cols-2 gap-x-5 large-text:grid-cols-1">
    {cards.map((card) => (
      <button
        key={card.id}
        type="button"
        className="border-line border-b py-3.5 text-left"
        onClick={() => onSelect(card)}
      >
        <span className="block font-display text-heading">{nameCard(card)}</span>
        <span className="block text-faint text-micro">{card.nameEn}</span>
        <span className="mt-1.5 block text-label text-soft">{getCardKeywords(card, 'upright').join('、')}</span>
      </button>
    ))}
  </div>
)

const nameCard = ({ arcana, number, name }: TarotCard) => (arcana === 'major' ? `${number}. ${name}` : name)

type CardDetailProps = {
  card: TarotCard
  query: string
  /** Searches the compendium for a symbol of the card. The matches are visible once this dialog is closed. */
  onQuery: (query: string) => void
  onClose: () => void
}

const CardDetail = ({ card, query, onQuery, onClose }: CardDetailProps) => (
  <Modal title={nameCard(card)} onClose={onClose}>
    <p className="text-faint text-label">
      {[card.nameEn, ...(card.arcana === 'minor' ? [card.suitCN, card.rankLabel] : [])].join(' · ')}
    </p>
    <div className="mt-5 flex items-start gap-5 large-text:flex-wrap">
      <CardFrame className="w-[112px] flex-none">
        <CardFace card={card} />
      </CardFrame>
      <dl className="grid min-w-0 gap-4">
        <NamedText name="核心含义">{getCardCore(card, 'upright')}</NamedText>
        <NamedText name="正位关键词">{getCardKeywords(card, 'upright').join('、')}</NamedText>
      </dl>
    </div>
    <dl className="mt-8 grid gap-6">
      <OrientationMeaning card={card} orientation="upright" />
      <OrientationMeaning card={card} orientation="reversed" />
      <NamedText name="象征符号">
        <span className="flex flex-wrap gap-2 pt-1">
          {card.symbols.map((symbol) => (
            <button
              key={symbol}
              type="button"
              className="choice"
              aria-pressed={symbol === query}
              onClick={() => onQuery(symbol)}
            >
              {symbol}
            </button>
          ))}
        </span>
      </NamedText>
      <NamedText name="历史背景">{card.history}</NamedText>
      <NamedText name="神话 / 文化典故">{card.myth}</NamedText>
    </dl>
  </Modal>
)

const OrientationMeaning = ({ card, orientation }: { card: TarotCard; orientation: Orientation }) => (
  <NamedText name={`${ORIENTATION_NAMES[orientation]}解读`}>
    <p>{getCardCore(card, orientation)}</p>
    {orientation === 'reversed' && (
      <p className="mt-2 text-small text-soft">
        <span className="text-faint">逆位关键词</span> {getCardKeywords(card, orientation).join('、')}
      </p>
    )}
    <p className="mt-2 text-small text-soft">
      <span className="text-faint">建议</span> {getCardAdvice(card, orientation)}
    </p>
  </NamedText>
)
