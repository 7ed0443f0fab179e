/*
 * Presents the result of a draw in a modal layer, with the colours and the Chinese name of its
 * rarity. It keeps no state of its own: the parent supplies the card and must remove the component
 * when `onClose` is called. The layer's own dismissal is given an empty function.
 */
import { useId } from 'react'
import { Button } from '@/ui/buttons'
import { ModalLayer } from '@/ui/Modal'
import { CARD_RARITIES, type CardDrawResult } from './cardDraw'
import type { CollectibleCard } from './collectibleCard'

/**
 * The rarity comes from the draw and decides the colours and the label here; `card.rarity` isn't
 * read.
 */
type CardResultProps = Pick<CardDrawResult, 'rarity' | 'pityTriggered'> & { card: CollectibleCard; onClose: () => void }

/** The drawn card. Only its button closes it. */
export function CardResult({ card, rarity, pityTriggered, onClose }: CardResultProps) {
  // Ties the layer's label to the heading with the card's name. A generated id can't clash with
  // another on the page.
  const heading = useId()
  const { gradient, chineseName } = CARD_RARITIES[rarity]
  // The icon is hidden from screen readers, as the name follows in the heading. `卦辞` gets a line
  // only on cards that have one.
  return (
    <ModalLayer labelledBy={heading} onDismiss={() => {}}>
      <div className="dialog modal-appear relative my-auto max-h-[92dvh] w-[calc(100%-4rem)] max-w-[20rem] overflow-y-auto text-center">
        <i className="absolute inset-x-0 top-0 h-1" style={{ background: gradient }} />
        <p
          className="mx-auto mt-2 w-fit rounded-chip px-3 py-1 font-medium text-label text-white tracking-wider text-shadow-sm"
          style={{ background: gradient }}
        >
          {rarity} • {chineseName}
        </p>
        {pityTriggered && <p className="mt-3 animate-breathe text-label text-ochre">✨ 保底触发</p>}
        <p className="mt-8 animate-bounce text-[80px] leading-none [animation-duration:3s]" aria-hidden>
          {card.icon}
        </p>
        <h2 id={heading} className="mt-4 font-display font-semibold text-figure">
          {card.name}
        </h2>
        <p className="mt-1 text-faint text-label uppercase tracking-widest">{card.englishName}</p>
        <hr className="mx-auto my-5 w-10 border-line-strong" />
        <p className="text-balance font-display text-heading">"{card.description}"</p>
        {card.卦辞 && <p className="mt-3 text-balance text-faint text-label">{card.卦辞}</p>}
        <Button kind="primary" className="mt-8 w-full" onClick={onClose}>
          收入囊中
        </Button>
      </div>
    </ModalLayer>
  )
}
