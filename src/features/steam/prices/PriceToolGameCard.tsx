import { ExternalLink } from 'lucide-react'
import { useEffect } from 'react'
import { SERVICE_URLS } from '@/services/serviceUrls'
import type { DBGame } from '@/services/steam/steamGames'
import { Chip } from '@/ui/measures'
import { Row } from '@/ui/rows'
import { getColour } from '@/ui/tint'
import { GamePicture } from '../games/GamePicture'
import { GamePrice } from '../games/GamePrice'
import { RegionPriceReference } from '../games/RegionPriceReference'
import { getRatingTint } from '../games/ratings'

type PriceToolGameCardProps = {
  game: DBGame
  isOwned: boolean
  isWished: boolean
  onRendered: (game: DBGame) => void
}

export function PriceToolGameCard({ game, isOwned, isWished, onRendered }: PriceToolGameCardProps) {
  const { id, name, englishName, rating, discount = 0, highestDiscount = 0 } = game
  useEffect(() => onRendered(game), [game, onRendered])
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
            href={`${SERVICE_URLS.steamStore}/app/${id}`}
            target="_blank"
            rel="noopener noreferrer"
            aria-label={`在 Steam 商店打开${name}`}
            className="icon-btn at-edge -my-2"
          >
            <ExternalLink size={18} />
          </a>
        </div>
        <GamePrice game={game} />
        <p className="mt-1 flex flex-wrap items-center gap-x-3 gap-y-1 text-label text-soft">
          {!!rating && <span style={{ color: getColour(getRatingTint(rating)) }}>★ {rating.toFixed(1)}</span>}
          {/* 0 means that the highest discount is unknown. */}
          <span>{highestDiscount > 0 ? `史低 -${Math.max(highestDiscount, discount)}%` : '史低 暂无'}</span>
          {isOwned && <Chip tint="jade">OWNED</Chip>}
          {isWished && <Chip tint="azure">WISHLIST</Chip>}
        </p>
        <RegionPriceReference game={game} />
      </div>
    </Row>
  )
}
