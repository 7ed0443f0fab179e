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
const usual: Arrangement = { category: ALL_CATEGORIES, sortKey: 'discount', direction: 'desc', region: 'CN' }

test.each<[string, string, Partial<Arrangement>, number[]]>([
  ['the greatest discount first', '', {}, [3, 1, 2]],
  ['by price', '', { sortKey: 'price', direction: 'asc' }, [3, 2, 1]],
  ['by the price of a region, or that of China', '', { sortKey: 'price', region: 'TR' }, [2, 1, 3]],
  ['by name, whatever its case', '', { sortKey: 'name', direction: 'asc' }, [3, 2, 1]],
  ['one category', '', { category: '动作' }, [1, 2]],
  ['a part of the name', ' ADE ', {}, [1]],
])('%s', (_, text, change, ids) => {
  expect(arrangeGames(games, text, { ...usual, ...change }).map(({ id }) => id)).toEqual(ids)
})

test('groups stand in the order of their first game', () => {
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
