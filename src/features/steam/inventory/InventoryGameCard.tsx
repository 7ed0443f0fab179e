import { useEffect } from 'react'
import { getGamePublisher } from '@/services/steam/gameLabels'
import type { DBGame } from '@/services/steam/steamGames'
import { Chip } from '@/ui/measures'
import { Row } from '@/ui/rows'
import { getColour } from '@/ui/tint'
import { GamePicture } from '../games/GamePicture'
import { GamePrice } from '../games/GamePrice'
import { RegionPriceReference } from '../games/RegionPriceReference'
import { getRatingTint } from '../games/ratings'
import type { Region } from '../games/regionPrice'
import { getGameLinks } from './gameLinks'

type InventoryGameCardProps = {
  game: DBGame
  region: Region
  isOwned: boolean
  isWished: boolean
  onOpen: (id: number) => void
  /** Requests the data that the game lacks. */
  onRendered: (game: DBGame) => void
}

export function InventoryGameCard({ game, region, isOwned, isWished, onOpen, onRendered }: InventoryGameCardProps) {
  const { id, name, englishName, version, rating, category } = game
  useEffect(() => onRendered(game), [game, onRendered])
  return (
    <Row as="li" className="relative items-start">
      <div className="w-26 flex-none pt-1">
        <GamePicture game={game} />
        <div className="relative flex justify-between">
          {getGameLinks(id).map(({ icon: Icon, title, address }) => (
            <a
              key={title}
              href={address}
              target="_blank"
              rel="noopener noreferrer"
              title={title}
              aria-label={`${title}：${name}`}
              className="icon-btn"
            >
              <Icon size={18} />
            </a>
          ))}
        </div>
      </div>
      <div className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">
        <div className="flex items-start justify-between gap-2">
          <button
            type="button"
            className="min-w-0 break-words text-left after:absolute after:inset-0"
            onClick={() => onOpen(id)}
          >
            {name}
          </button>
          {!!rating && <Chip tint={getRatingTint(rating)}>{Math.round(rating)}%</Chip>}
        </div>
        <span className="block break-words text-faint text-label">
          {[englishName, version].filter(Boolean).join(' · ')}
        </span>
        <GamePrice game={game} region={region} />
        <p className="nums mt-1 flex flex-wrap gap-x-3 text-faint text-label">
          {!!rating && <span style={{ color: getColour(getRatingTint(rating)) }}>★ {rating.toFixed(1)}</span>}
          <span>ID {id}</span>
        </p>
        <p className="mt-2 flex flex-wrap gap-2">
          {isOwned && (
            <Chip wraps tint="jade">
              OWNED
            </Chip>
          )}
          {isWished && (
            <Chip wraps tint="azure">
              WISHLIST
            </Chip>
          )}
          {category && <Chip wraps>{category}</Chip>}
          <Chip wraps>{getGamePublisher(game)}</Chip>
        </p>
        <RegionPriceReference game={game} cheaperHeading="低价地区参考" />
      </div>
    </Row>
  )
}
