import { ExternalLink } from 'lucide-react'
import { useEffect } from 'react'
import { ADDRESSES } from '@/services/addresses'
import type { DBGame } from '@/services/steam/gameRecords'
import { Chip, Figure } from '@/ui/measures'
import { Row } from '@/ui/rows'
import { GamePicture } from '../games/GamePicture'
import { RegionPriceReference } from '../games/RegionPriceReference'

type PriceToolGameCardProps = {
  game: DBGame
  isOwned: boolean
  isWished: boolean
  onDrawn: (game: DBGame) => void
}

const GOOD_RATING = 80

export function PriceToolGameCard({ game, isOwned, isWished, onDrawn }: PriceToolGameCardProps) {
  const { id, name, englishName, rating, highestDiscount = 0 } = game
  useEffect(() => onDrawn(game), [game, onDrawn])
  return (
    <Row as="li" className="items-start">
      <div className="w-26 flex-none pt-1">
        <GamePicture game={game} />
        <span className="nums mt-1 block text-faint text-micro">{id}</span>
      </div>
      <div className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">
        <div className="flex items-start justify-between gap-2">
          <span className="min-w-0 break-words">
            {name}
            {englishName && <span className="block text-faint text-label">{englishName}</span>}
          </span>
          <a
            href={`${ADDRESSES.steamStore}/app/${id}`}
            target="_blank"
            rel="noopener noreferrer"
            aria-label={`在 Steam 商店打开${name}`}
            className="icon-btn at-edge -my-2"
          >
            <ExternalLink size={18} />
          </a>
        </div>
        <Price game={game} />
        <p className="mt-1 flex flex-wrap items-center gap-x-3 gap-y-1 text-label text-soft">
          {!!rating && (
            <span className={rating >= GOOD_RATING ? 'text-jade' : 'text-ochre'}>★ {rating.toFixed(1)}</span>
          )}
          {/* 0 stands for a discount that nobody has told of. */}
          <span>{highestDiscount > 0 ? `史低 -${highestDiscount}%` : '史低 暂无'}</span>
          {isOwned && <Chip tint="jade">OWNED</Chip>}
          {isWished && <Chip tint="azure">WISHLIST</Chip>}
        </p>
        <RegionPriceReference game={game} />
      </div>
    </Row>
  )
}

function Price({ game: { currentPrice, originalPrice, discount = 0 } }: { game: DBGame }) {
  return (
    <p className="mt-1 flex flex-wrap items-baseline gap-x-2">
      <Figure size="heading" className={currentPrice == null ? 'text-faint' : ''}>
        ¥{currentPrice?.toFixed(2) ?? 'N/A'}
      </Figure>
      {discount > 0 && (
        <>
          {originalPrice != null && <del className="nums text-faint text-label">¥{originalPrice.toFixed(2)}</del>}
          <Chip tint="jade">-{discount}%</Chip>
        </>
      )}
    </p>
  )
}
