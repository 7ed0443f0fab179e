import { SteamApiClient } from '@/services/steam/steamApiClient'
import type { DBGame } from '@/services/steam/steamGames'
import { Chip } from '@/ui/measures'

type Reference = { heading: string; regions: readonly { name: string; cny: number }[] }

/** The region with the lowest recorded price; without one, up to three that are now cheaper than China. */
function getRegionReference(game: DBGame, cheaperHeading = '低价区参考'): Reference | undefined {
  const client = SteamApiClient.getInstance()
  const lowest = client.getRegionByIndex(game.lowestIndex)
  if (lowest && game.lowestPrice) {
    return { heading: '低价参考 (数据库)', regions: [{ name: lowest.name, cny: game.lowestPrice }] }
  }
  const regions = client.getTop3Cheaper(game)
  return regions.length > 0 ? { heading: cheaperHeading, regions } : undefined
}

type RegionPriceReferenceProps = {
  game: DBGame
  /** The heading above regions that are cheaper now. */
  cheaperHeading?: string
}

export function RegionPriceReference({ game, cheaperHeading }: RegionPriceReferenceProps) {
  const reference = getRegionReference(game, cheaperHeading)
  return (
    reference && (
      <span className="mt-2 flex flex-wrap items-center gap-2 text-faint text-label">
        {reference.heading}
        {reference.regions.map(({ name, cny }) => (
          <Chip key={name} line>
            {name} <span className="nums">¥{cny.toFixed(2)}</span>
          </Chip>
        ))}
      </span>
    )
  )
}
