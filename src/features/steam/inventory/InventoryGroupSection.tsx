import { useEffect } from 'react'
import type { DBGame } from '@/services/steam/steamGames'
import { WhenNear } from '@/ui/AfterFirstPaint'
import { FoldMark } from '@/ui/Collapsible'
import { GamePicture } from '../games/GamePicture'
import { formatPrice, getRegionPrice, type Region } from '../games/regionPrice'

type TileProps = {
  region: Region
  owned: ReadonlySet<number>
  wishlist: ReadonlySet<number>
  onOpen: (id: number) => void
  onRendered: (game: DBGame) => void
}

type InventoryGroupSectionProps = TileProps & {
  name: string
  games: readonly DBGame[]
  /** The first tiles of the first group are rendered at once, all others only when they are scrolled near. */
  isFirst: boolean
  isOpen: boolean
  onToggle: () => void
}

/** As in the grid of `Tiles`. */
const COLUMNS = 4
const CHUNK_SIZE = 40
/** The approximate height of a row of tiles. */
const ROW_REM = 11

export function InventoryGroupSection({
  name,
  games,
  isFirst,
  isOpen,
  onToggle,
  ...tileProps
}: InventoryGroupSectionProps) {
  const starts = Array.from({ length: Math.ceil(games.length / CHUNK_SIZE) }, (_, index) => index * CHUNK_SIZE)
  return (
    <section className="border-line border-b">
      <button
        type="button"
        className="flex min-h-12 w-full items-center gap-2 text-left"
        aria-expanded={isOpen}
        onClick={onToggle}
      >
        <span className="min-w-0 break-words">{name}</span>
        <span className="nums flex-1 text-faint text-label">({games.length})</span>
        <FoldMark isOpen={isOpen} />
      </button>
      {isOpen &&
        starts.map((start) => {
          const chunk = games.slice(start, start + CHUNK_SIZE)
          const chunkTiles = <Tiles games={chunk} {...tileProps} />
          if (isFirst && start === 0) return <div key={start}>{chunkTiles}</div>
          return (
            <WhenNear key={start} room={`${Math.ceil(chunk.length / COLUMNS) * ROW_REM}rem`}>
              {chunkTiles}
            </WhenNear>
          )
        })}
    </section>
  )
}

const Tiles = ({ games, ...tileProps }: TileProps & { games: readonly DBGame[] }) => (
  <ul className="grid grid-cols-4 gap-x-3 gap-y-4 pb-4 large-text:grid-cols-2">
    {games.map((game) => (
      <Tile key={game.id} game={game} {...tileProps} />
    ))}
  </ul>
)

function Tile({ game, region, owned, wishlist, onOpen, onRendered }: TileProps & { game: DBGame }) {
  useEffect(() => onRendered(game), [game, onRendered])
  return (
    <li>
      <button type="button" className="relative block w-full text-left text-label" onClick={() => onOpen(game.id)}>
        <GamePicture game={game} shape="upright" />
        <span className="absolute top-1.5 right-1.5 flex gap-1">
          {owned.has(game.id) && <Dot label="已拥有" className="bg-jade" />}
          {wishlist.has(game.id) && <Dot label="愿望单" className="border-2 border-azure" />}
        </span>
        <span className="mt-1.5 block truncate">{game.name}</span>
        <span className="nums block break-keep text-soft">{describePrice(game, region)}</span>
      </button>
    </li>
  )
}

const Dot = ({ label, className }: { label: string; className: string }) => (
  <span role="img" aria-label={label} className={`size-2.5 rounded-full outline-2 outline-ground ${className}`} />
)

function describePrice(game: DBGame, region: Region): string {
  const { price, note } = getRegionPrice(game, region)
  if (price == null) return 'N/A'
  return [formatPrice(price, 0), note].filter(Boolean).join(' ')
}
