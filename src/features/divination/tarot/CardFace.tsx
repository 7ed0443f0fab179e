import { type ReactNode, useState } from 'react'
import type { MinorCard, TarotCard } from './catalogue'
import { getTarotCardImageUrl } from './deck'
import type { TarotElement, TarotSuit } from './suits'

/** The image of a card: from the image service, or drawn as SVG if there is none or loading fails. */
export function CardFace({ card }: { card: TarotCard }) {
  const url = getTarotCardImageUrl(card.id)
  const [failed, setFailed] = useState(false)
  if (url && !failed)
    return <img src={url} alt={card.name} className="size-full object-cover" onError={() => setFailed(true)} />
  return (
    <Drawing label={card.name}>
      <path d={ELEMENT_SIGNS[card.element]} className="stroke-line-strong" opacity="0.7" />
      {card.arcana === 'major' && <MajorFigure number={card.number} />}
      {card.arcana === 'minor' && (card.number > PIPS.length ? <CourtFigure card={card} /> : <PipFigure card={card} />)}
    </Drawing>
  )
}

export const CardBack = () => (
  <Drawing>
    <path d="M50 14 88 70 50 126 12 70ZM50 30 77 70 50 110 23 70Z" opacity="0.5" />
    <circle cx="50" cy="70" r="15" />
    <path d="M55 58a12.5 12.5 0 1 0 0 24 15 15 0 0 1 0-24Z" fill="currentColor" />
    <path d="M12 14h10M12 14v10M88 14H78M88 14v10M12 126h10M12 126v-10M88 126H78M88 126v-10" opacity="0.5" />
  </Drawing>
)

/** An SVG of 100 × 140 units, with gold lines on a dark background. */
const Drawing = ({ label, children }: { label?: string; children: ReactNode }) => (
  <svg
    viewBox="0 0 100 140"
    className="block size-full bg-surface stroke-current text-gold [&_*]:[vector-effect:non-scaling-stroke]"
    fill="none"
    strokeWidth="1.25"
    strokeLinejoin="round"
    strokeLinecap="round"
    role="img"
    aria-label={label}
    aria-hidden={!label}
  >
    {children}
  </svg>
)

/** The alchemical symbols of the elements, drawn large behind the figure. */
const ELEMENT_SIGNS: Readonly<Record<TarotElement, string>> = {
  火: 'M50 25 92 112H8Z',
  水: 'M50 115 92 28H8Z',
  风: 'M50 25 92 112H8ZM24 79H76',
  土: 'M50 115 92 28H8ZM24 61H76',
}

const SUIT_SIGNS: Readonly<Record<TarotSuit, string>> = {
  wands: 'M0 12V-12M0-3C5-3 8-6 8-11 3-11 0-8 0-3M0 5C-5 5-8 2-8-3-3-3 0 0 0 5',
  cups: 'M-8-11H8C8-2 5 3 0 3S-8-2-8-11ZM0 3V11M-5 11H5',
  swords: 'M0-13 2.5-9V5H-2.5V-9ZM-7 5H7M0 5V12',
  pentacles: 'M0-10 5.9 8.1-9.5-3.1H9.5L-5.9 8.1ZM10 0A10 10 0 1 1-10 0 10 10 0 1 1 10 0Z',
}

/** The number of suit signs in each row, from the ace to the ten. */
const PIPS = [
  [1],
  [1, 1],
  [1, 1, 1],
  [2, 2],
  [2, 1, 2],
  [2, 2, 2],
  [2, 1, 2, 2],
  [2, 1, 2, 1, 2],
  [2, 2, 1, 2, 2],
  [2, 1, 2, 2, 1, 2],
]
/** The size of the signs and the distance between the rows, by the number of rows. */
const PIP_ROWS = [
  { size: 2.4, gap: 0 },
  { size: 1.5, gap: 46 },
  { size: 1.1, gap: 33 },
  { size: 0.9, gap: 27 },
  { size: 0.75, gap: 22 },
  { size: 0.62, gap: 18.5 },
]

/** Between the two signs of a row. */
const COLUMN_GAP = 42

function PipFigure({ card: { suit, number } }: { card: MinorCard }) {
  const rows = PIPS[number - 1]!
  const { size, gap } = PIP_ROWS[rows.length - 1]!
  return rows.flatMap((count, row) =>
    Array.from({ length: count }, (_, column) => {
      const x = 50 + (column - (count - 1) / 2) * COLUMN_GAP
      const y = 70 + (row - (rows.length - 1) / 2) * gap
      return <path key={`${row}-${column}`} d={SUIT_SIGNS[suit]} transform={`translate(${x} ${y}) scale(${size})`} />
    }),
  )
}

/** The headdresses of the page, the knight, the queen and the king. */
const HEADDRESSES = [
  'M-15 7H15M-11 7C-11-8 11-8 11 7M7-3C12-8 13-12 11-16',
  'M-11 9V-2C-11-14 11-14 11-2V9ZM-11 0H11M0 0V9M0-11V-18',
  'M-14 8V-4C-10 2-6 0-5-8-3 0 3 0 5-8 6 0 10 2 14-4V8ZM0-12V-12',
  'M-15 9V-9L-7 0 0-13 7 0 15-9V9ZM-15 4H15',
]

const CourtFigure = ({ card: { suit, number } }: { card: MinorCard }) => (
  <>
    <path d={HEADDRESSES[number - PIPS.length - 1]} transform="translate(50 40)" />
    <path d={SUIT_SIGNS[suit]} transform="translate(50 88) scale(1.9)" />
  </>
)

const ROMAN = '0 I II III IV V VI VII VIII IX X XI XII XIII XIV XV XVI XVII XVIII XIX XX XXI'.split(' ')

/** The points of the star on a card: diamonds for cards 0 to 7, petals for 8 to 15, rays for the others. */
const MAJOR_FAMILIES = ['M0 0 11-15 0-30-11-15Z', 'M0 0C12-8 12-22 0-30-12-22-12-8 0 0Z', 'M0-9 4-19 0-31-4-19Z']

/** A star with 5 to 12 points, surrounded by as many dots as the number of the card. */
function MajorFigure({ number }: { number: number }) {
  const pointCount = 5 + (number % 8)
  return (
    <>
      <text x="50" y="16" textAnchor="middle" className="fill-current stroke-none font-display text-[10px]">
        {ROMAN[number]}
      </text>
      <g transform="translate(50 72)">
        {Array.from({ length: pointCount }, (_, index) => (
          <path
            key={index}
            d={MAJOR_FAMILIES[Math.floor(number / 8)]}
            transform={`rotate(${(index * 360) / pointCount})`}
          />
        ))}
        <circle r="5" className="fill-surface" />
        {Array.from({ length: number }, (_, index) => (
          <circle
            key={index}
            cy="-38"
            r="1.3"
            className="fill-current stroke-none"
            transform={`rotate(${(index * 360) / number})`}
          />
        ))}
      </g>
    </>
  )
}
