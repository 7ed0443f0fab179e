import type { ReactNode } from 'react'
import { bringIntoView } from '@/ui/bringIntoView'
import { Chip } from '@/ui/measures'
import { CardBack, CardFace } from './CardFace'
import { type DrawnCard, ORIENTATION_NAMES, type TarotSpreadPosition } from './deck'

/** One card is centred, three are side by side, more are in two columns. */
function getColumns(count: number) {
  if (count === 1) return 'mx-auto max-w-44'
  return count === 3 ? 'grid-cols-3 gap-x-4' : 'grid-cols-2 gap-x-6'
}

/** Up to three are as large as the cards. Ten are smaller, so that the button below them stays in view. */
export const EmptySlots = ({ positions }: { positions: readonly TarotSpreadPosition[] }) => (
  <ol className={`grid ${positions.length > 3 ? 'grid-cols-5 gap-3' : getColumns(positions.length)}`}>
    {positions.map(({ id, name }) => (
      <li key={id} className="aspect-[5/7] rounded-tile border border-line-strong border-dashed" aria-label={name} />
    ))}
  </ol>
)

type DealtCardsProps = {
  cards: readonly DrawnCard[]
  faceUp: readonly boolean[]
  onTurn: (index: number) => void
}

export const DealtCards = ({ cards, faceUp, onTurn }: DealtCardsProps) => (
  <ol ref={bringIntoView} className={`grid scroll-my-20 gap-y-8 ${getColumns(cards.length)}`}>
    {cards.map((drawn, index) => (
      <DealtCard key={drawn.positionId} {...drawn} isFaceUp={faceUp[index]!} onTurn={() => onTurn(index)} />
    ))}
  </ol>
)

type DealtCardProps = DrawnCard & { isFaceUp: boolean; onTurn: () => void }

const DealtCard = ({ card, orientation, positionName, isFaceUp, onTurn }: DealtCardProps) => (
  <li className="text-center">
    <h3 className="mb-3 text-faint text-label">{positionName}</h3>
    <button
      type="button"
      disabled={isFaceUp}
      aria-label={isFaceUp ? card.name : `翻开${positionName}`}
      onClick={onTurn}
      className="block w-full perspective-[800px]"
    >
      <span
        className={`grid transition-transform duration-500 ease-out-soft transform-3d *:[grid-area:1/1] ${isFaceUp ? 'rotate-y-180' : ''}`}
      >
        <CardFrame>
          <CardBack />
        </CardFrame>
        <CardFrame className="rotate-y-180">
          {isFaceUp && (
            <span className={`block size-full ${orientation === 'reversed' ? 'rotate-180' : ''}`} aria-hidden>
              <CardFace card={card} />
            </span>
          )}
        </CardFrame>
      </span>
    </button>
    {/* Until the card is turned over, a placeholder reserves the height. */}
    <div role="status" className={`mt-3 ${isFaceUp ? '' : 'invisible'}`}>
      <p className="mb-1.5 font-display text-heading">{isFaceUp ? card.name : '塔罗'}</p>
      <Chip tint={orientation === 'upright' ? 'gold' : undefined} line={orientation === 'reversed'}>
        {ORIENTATION_NAMES[orientation]}
      </Chip>
    </div>
  </li>
)

type CardFrameProps = { className?: string; children: ReactNode }

/** A thin gold border with padding. */
export const CardFrame = ({ className = '', children }: CardFrameProps) => (
  <span className={`block rounded-tile border border-gold/60 bg-ground p-[5px] backface-hidden ${className}`}>
    <span className="block aspect-[5/7] overflow-hidden rounded-control">{children}</span>
  </span>
)
