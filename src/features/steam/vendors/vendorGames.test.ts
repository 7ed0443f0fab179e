import { expect, test } from 'vitest'
import { readText } from '@/platform/keyValueStore'
import {
  cacheVendorGames,
  countGenres,
  formatVendorGamesCsv,
  getExportName,
  parseOwnersLowerBound,
  parseVendorGames,
  searchVendorGames,
} from './vendorGames'
import { buildVendorStatsUrl } from './vendorRequests'
import { VENDORS } from './vendors'

const findVendor = (id: string) => VENDORS.find((vendor) => vendor.id === id)!

test('knows 35 publishers', () => {
  expect(new Set(VENDORS.map(({ id }) => id)).size).toBe(35)
  expect(findVendor('koei-tecmo')).toMatchObject({ tier: 'watch', note: '仁王' })
})

test('builds the URLs and the export file name of a publisher', () => {
  const koei = findVendor('koei-tecmo')
  expect(buildVendorStatsUrl(koei)).toMatch(/&dev=KOEI%20TECMO%20GAMES%20CO\.%2C%20LTD\.$/)
  expect(koei.steamDbLinks).toEqual([
    expect.stringMatching(/\/publisher\/KOEI\+TECMO\+GAMES\+CO\.%2C\+LTD\.\/\?displayOnly=Game$/),
  ])
  expect(findVendor('warner-bros').steamDbLinks[1]).toContain('/publisher/WB+Games/')
  expect(getExportName(findVendor('io-interactive'))).toBe('IO_Interactive_A_S_vendor_games.csv')
})

const RESPONSE = JSON.stringify({
  note: { name: 'no game' },
  30: { name: '=HYPERLINK("x")', genre: 'Action, Indie', owners: '1,000 .. 2,000', price: 1499, discount: '10' },
  20: { name: 5, genre: ['Action'], owners: '1,000 .. 2,000', price: '1499' },
  10: { name: 'Portal', genre: ' , ', publisher: 'Valve' },
  40: { name: 'Dota 2', genre: 'Action', owners: '100,000,000 .. 200,000,000' },
})

test('parses a response, and sorts the games by their number of owners', () => {
  const games = parseVendorGames(RESPONSE)
  expect(games.map(({ appid, name }) => [appid, name])).toEqual([
    [40, 'Dota 2'],
    [20, 'App 20'],
    [30, '=HYPERLINK("x")'],
    [10, 'Portal'],
  ])
  expect(games[1]).toMatchObject({ genre: undefined, price: undefined, discount: 0 })
  // For a game without this field.
  expect(parseOwnersLowerBound()).toBe(0)
})

test('caches the games of a publisher with its id', () => {
  const games = parseVendorGames(RESPONSE)
  cacheVendorGames(findVendor('2k'), games)
  const cached = JSON.parse(readText('solvane_vendor_games_cache_v1:2k')!)
  expect(cached).toMatchObject({ vendorId: '2k', games: games.map(({ appid }) => ({ appid })) })
})

test('counts the games of each genre, and those without one', () => {
  expect(countGenres(parseVendorGames(RESPONSE))).toEqual([
    ['Action', 2],
    ['未分类', 2],
    ['Indie', 1],
  ])
})

test('finds games by their publisher, ignoring case', () => {
  expect(searchVendorGames(parseVendorGames(RESPONSE), ' VALVE ').map(({ appid }) => appid)).toEqual([10])
})

test('exports all games, and escapes texts that a spreadsheet would run as formulas', () => {
  const lines = formatVendorGamesCsv(parseVendorGames(RESPONSE)).split('\n')
  expect(lines).toHaveLength(5)
  expect(lines[3]).toBe(`30,"'=HYPERLINK(""x"")",,,"Action, Indie","1,000 .. 2,000",,1499,,0`)
})

test.each([
  ['{}', 'Empty or invalid data received'],
  ['[1]', 'Empty or invalid data received'],
  ['{"error":"busy"}', 'No valid games found in response'],
])('rejects a response without games: %s', (text, reason) => {
  expect(() => parseVendorGames(text)).toThrow(reason)
})
