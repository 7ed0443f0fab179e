/*
 * Shows the price of a game in the chosen region, with a note if there is one, and the discount
 * where it applies.
 */
import type { DBGame } from '@/services/steam/steamGames'
import { Chip, Figure } from '@/ui/measures'
import { formatPrice, getRegionPrice, type Region } from './regionPrice'

export function GamePrice({ game, region = 'CN' }: { game: DBGame; region?: Region }) {
  const { originalPrice, discount = 0 } = game
  // A price may be missing, which is shown as ¥N/A. The checks use `== null`, so a price of 0
  // still counts as a price.
  const { price, isChinese, note } = getRegionPrice(game, region)
  return (
    <p className="mt-1 flex flex-wrap items-baseline gap-x-2">
      <Figure size="heading" className={price == null ? 'text-faint' : ''}>
        {price == null ? '¥N/A' : formatPrice(price)}
      </Figure>
      {note && <span className="text-faint text-label">{note}</span>}
      {/* The discount and the full price are those of the Chinese store. */}
      {discount > 0 && isChinese && (
        <>
          {originalPrice != null && <del className="nums text-faint text-label">¥{originalPrice.toFixed(2)}</del>}
          <Chip tint="jade">-{discount}%</Chip>
        </>
      )}
    </p>
  )
}
