/*
 * Shows the user's card collection as two measures of progress above a list of foldable groups.
 * The stored collection is read at the top and turned into a map from card id to count, which the
 * groups and tiles below use to tell owned cards from the others. Which groups are open is the
 * parent's state: a click only reports the group's id through `onToggle`. Cards that aren't owned
 * keep their place in the grid, but are greyed and lack their description.
 */
import { Compass, Scroll } from 'lucide-react'
import { FoldMark } from '@/ui/Collapsible'
import { useStored } from '@/ui/hooks/useStored'
import { Spoken } from '@/ui/Spoken'
import { CardMeasure } from './CardMeasure'
import { CARD_RARITIES } from './cardDraw'
import { cardCollection, collectionStats } from './cardStore'
import type { CollectibleCard, TraditionalType } from './collectibleCard'
import { HEXAGRAM_CARDS } from './hexagramCards'
import { TRADITIONAL_CARDS } from './traditionalCards'

const ofType = (type: TraditionalType) => TRADITIONAL_CARDS.filter((card) => card.type === type)

/**
 * Built once, when the module loads, and displayed in this order. A traditional type without an
 * entry would appear in no group, although its cards count in the total by which the first measure
 * is divided. `as const` keeps the ids as literals, from which the type below is derived;
 * otherwise it would be just `string`.
 */
const COLLECTION_GROUPS = [
  { id: 'mythical', title: '上古神兽', cards: ofType('mythical') },
  { id: 'zodiac', title: '十二生肖', cards: ofType('zodiac') },
  { id: 'solar_term', title: '二十四节气', cards: ofType('solar_term') },
  { id: 'hour', title: '十二时辰', cards: ofType('hour') },
  { id: 'season', title: '四季景象', cards: ofType('season') },
  { id: 'hexagram', title: '易经六十四卦', cards: HEXAGRAM_CARDS },
] as const
export type CollectionGroupId = (typeof COLLECTION_GROUPS)[number]['id']

type CardCollectionProps = { openGroups: readonly CollectionGroupId[]; onToggle: (id: CollectionGroupId) => void }

export function CardCollection({ openGroups, onToggle }: CardCollectionProps) {
  const collection = useStored(cardCollection)
  const { traditional, hexagram } = collectionStats(collection)
  // A card is owned if its id is a key here, so the code below tests `has` and needs the count
  // only for display.
  const counts = new Map(collection.map(({ cardId, count }) => [cardId, count]))
  return (
    <>
      <dl className="mt-6 grid grid-cols-2 gap-6">
        <CardMeasure
          icon={Scroll}
          name="传统元素"
          value={traditional}
          percent={(traditional / TRADITIONAL_CARDS.length) * 100}
          tint="azure"
        />
        <CardMeasure
          icon={Compass}
          name="易经卦象"
          value={hexagram}
          percent={(hexagram / HEXAGRAM_CARDS.length) * 100}
          tint="accent-healing"
        />
      </dl>
      <div className="mt-6">
        {COLLECTION_GROUPS.map(({ id, title, cards }) => (
          <CardCollectionGroup
            key={id}
            title={title}
            cards={cards}
            counts={counts}
            isOpen={openGroups.includes(id)}
            onToggle={() => onToggle(id)}
          />
        ))}
      </div>
    </>
  )
}

type CardCollectionGroupProps = {
  title: string
  /**
   * Both the tiles, in this order, and the total in the heading.
   */
  cards: readonly CollectibleCard[]
  /** How often each owned card was drawn. */
  counts: ReadonlyMap<string, number>
  isOpen: boolean
  onToggle: () => void
}

/**
 * The progress counts different cards, not draws: a group of 12 in which one card was drawn three
 * times and another once shows 2/12. The tiles are rendered only while the group is open, but the
 * heading with its progress stays.
 */
const CardCollectionGroup = ({ title, cards, counts, isOpen, onToggle }: CardCollectionGroupProps) => (
  <section>
    <button
      type="button"
      className="flex min-h-16 w-full items-center gap-3 border-line border-b py-2 text-left"
      aria-expanded={isOpen}
      onClick={onToggle}
    >
      <span className="flex-1">
        <span className="block font-display text-heading">{title}</span>
        <span className="nums text-faint text-label">
          收集进度: {cards.filter(({ id }) => counts.has(id)).length}/{cards.length}
        </span>
      </span>
      <FoldMark isOpen={isOpen} />
    </button>
    {isOpen && (
      <ul className="grid grid-cols-3 gap-2.5 py-4 large-text:grid-cols-2">
        {cards.map((card) => (
          <CardTile key={card.id} card={card} isOwned={counts.has(card.id)} count={counts.get(card.id) ?? 0} />
        ))}
      </ul>
    )}
  </section>
)

type CardTileProps = { card: CollectibleCard; isOwned: boolean; count: number }

/**
 * The count appears only from the second copy on, in the badge as well as in the text for
 * `Spoken`: one copy shows none, three show "x3". A card that isn't owned still reveals its name,
 * icon and rarity, but the rarity has a plain dark background instead of its gradient.
 */
const CardTile = ({ card: { name, rarity, icon, description }, isOwned, count }: CardTileProps) => (
  <li
    className={`flex min-h-[144px] flex-col rounded-control border p-2 text-center ${isOwned ? 'border-line-strong bg-surface' : 'border-line opacity-60 grayscale'}`}
  >
    <Spoken
      text={`${name}，${rarity}，${isOwned ? `已收集${count > 1 ? ` x${count}` : ''}，${description}` : '未收集'}`}
    >
      <span className="flex items-center justify-between text-micro">
        <span
          className="rounded-chip px-1.5 font-medium text-white text-shadow-sm"
          style={{ background: isOwned ? CARD_RARITIES[rarity].gradient : '#333' }}
        >
          {rarity}
        </span>
        {count > 1 && <span className="nums rounded-full bg-azure px-1.5 text-on-paper">x{count}</span>}
      </span>
      <span className="my-auto py-1 text-figure">{icon}</span>
      <span className="font-display text-body leading-snug">{name}</span>
      {isOwned && <span className="mt-0.5 text-balance text-micro text-soft">{description}</span>}
    </Spoken>
  </li>
)
