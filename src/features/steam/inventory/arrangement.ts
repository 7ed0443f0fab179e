/** Filters, sorts and groups the games of the library. */

import { getGamePublisher } from '@/services/steam/gameLabels'
import { matchesName } from '@/services/steam/matchesName'
import type { DBGame } from '@/services/steam/steamGames'
import { groupBy } from '@/utils/lists'
import type { Direction } from '../games/DirectionButton'
import { getRegionPrice, type Region } from '../games/regionPrice'

export type SortKey = 'discount' | 'price' | 'name'
export type GroupKey = 'category' | 'provider'

export const ALL_CATEGORIES = '全部'

export type Arrangement = { category: string; sortKey: SortKey; direction: Direction; region: Region }

const SORT_VALUES: Readonly<Record<SortKey, (game: DBGame, region: Region) => number | string>> = {
  discount: ({ discount = 0 }) => discount,
  price: (game, region) => getRegionPrice(game, region).price ?? 0,
  name: ({ name }) => name.toLowerCase(),
}

/** Names are compared by character codes, so those in Latin letters come before the Chinese ones. */
const compareValues = (one: number | string, other: number | string) => Number(one > other) - Number(one < other)

export function arrangeGames(
  games: readonly DBGame[],
  text: string,
  { category, sortKey, direction, region }: Arrangement,
): DBGame[] {
  const sign = direction === 'asc' ? 1 : -1
  return games
    .filter((game) => category === ALL_CATEGORIES || game.category === category)
    .filter((game) => matchesName(game, text))
    .map((game) => ({ game, value: SORT_VALUES[sortKey](game, region) }))
    .sort((one, other) => sign * compareValues(one.value, other.value))
    .map(({ game }) => game)
}

/** In the order of their first games. */
export const listCategories = (games: readonly DBGame[]): string[] => [
  ALL_CATEGORIES,
  ...new Set(games.flatMap(({ category }) => category || [])),
]

const GROUP_NAMES: Readonly<Record<GroupKey, (game: DBGame) => string>> = {
  category: ({ category }) => category || '未分类',
  provider: getGamePublisher,
}

/** In the order of their first games. */
export const groupGames = (games: readonly DBGame[], key: GroupKey) => groupBy(games, GROUP_NAMES[key])
