import type { DBGame } from '@/services/steam/gameRecords'
import { Chip, Figure } from '@/ui/measures'

type GamePriceProps = {
  game: DBGame
  /** Where it is not that of the Chinese store. */
  price?: DBGame['currentPrice']
}

export function GamePrice({ game, price = game.currentPrice }: GamePriceProps) {
  const { currentPrice, originalPrice, discount = 0 } = game
  return (
    <p className="mt-1 flex flex-wrap items-baseline gap-x-2">
      <Figure size="heading" className={price == null ? 'text-faint' : ''}>
        ¥{price?.toFixed(2) ?? 'N/A'}
      </Figure>
      {/* The discount and the full price are those of the Chinese store. */}
      {discount > 0 && price === currentPrice && (
        <>
          {originalPrice != null && <del className="nums text-faint text-label">¥{originalPrice.toFixed(2)}</del>}
          <Chip tint="jade">-{discount}%</Chip>
        </>
      )}
    </p>
  )
}
