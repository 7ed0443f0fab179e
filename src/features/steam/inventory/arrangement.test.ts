import { expect, test } from 'vitest'
import type { DBGame } from '@/services/steam/steamGames'
import { ALL_CATEGORIES, type Arrangement, arrangeGames, groupGames, listCategories } from './arrangement'

const games: DBGame[] = [
  {
    id: 1,
    name: 'Hades',
    currentPrice: 80,
    discount: 20,
    category: '动作',
    publishers: ['Electronic Arts'],
    prices: [{ code: 'TR', name: '土耳其', cny: 20.5 }],
  },
  { id: 2, name: 'celeste', currentPrice: 60, category: '动作', prices: [{ code: 'TR', name: '土耳其' }] },
  { id: 3, name: 'Braid', currentPrice: null, discount: 75, provider: 'EA' },
]
const arrangement: Arrangement = { category: ALL_CATEGORIES, sortKey: 'discount', direction: 'desc', region: 'CN' }

test.each<[behaviour: string, text: string, change: Partial<Arrangement>, ids: number[]]>([
  ['sorts by discount', '', {}, [3, 1, 2]],
  ['sorts by price', '', { sortKey: 'price', direction: 'asc' }, [3, 2, 1]],
  ['sorts by the price in a region, otherwise in China', '', { sortKey: 'price', region: 'TR' }, [2, 1, 3]],
  ['sorts by name, ignoring case', '', { sortKey: 'name', direction: 'asc' }, [3, 2, 1]],
  ['filters by category', '', { category: '动作' }, [1, 2]],
  ['filters by a part of the name', ' ADE ', {}, [1]],
])('%s', (_, text, change, ids) => {
  expect(arrangeGames(games, text, { ...arrangement, ...change }).map(({ id }) => id)).toEqual(ids)
})

test('lists groups and categories in the order of their first games', () => {
  const sizes = (groups: Map<string, DBGame[]>) => [...groups].map(([name, { length }]) => [name, length])
  expect(sizes(groupGames(games, 'category'))).toEqual([
    ['动作', 2],
    ['未分类', 1],
  ])
  expect(sizes(groupGames(games, 'provider'))).toEqual([
    ['EA', 2],
    ['Steam', 1],
  ])
  expect(listCategories(games)).toEqual(['全部', '动作'])
})
