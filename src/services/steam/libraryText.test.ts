import { expect, test } from 'vitest'
import { parseLibraryLocally, parseSteamLibrary } from './libraryText'

const pageData = (queryKey: string, appids: number[]) => ({
  queryKey: [queryKey],
  state: { data: appids.map((appid) => ({ appid })) },
})
const queryData = JSON.stringify({ queries: [pageData('OwnedGames', [3, 1]), pageData('Wishlist', [2])] })
const page = `<script>JSON.parse("broken"); JSON.parse(${JSON.stringify(JSON.stringify({ queryData }))})</script>`

test.each([
  ['user data', '{"rgOwnedApps":[30,"10",10,"x"],"rgWishlist":[40]}', [30, 10], [40]],
  ['the variables of a page', 'var rgOwnedApps = [2,1]; "rgWishlist" : ["9"]; <a data-appid="3">', [1, 2, 3], [9]],
  ['attributes alone', `<a data-appid='7'><a data-appid="5"><a data-appid="7">`, [5, 7], []],
  ['the data that a page passes to its script', page, [1, 3], [2]],
])('finds the library in %s', (_, text, owned, wishlist) => {
  expect(parseSteamLibrary(text)).toEqual({ owned, wishlist })
})

test('throws if the text contains no games', () => {
  expect(() => parseSteamLibrary('<html>')).toThrow('解析失败：未在内容中找到有效的 Steam 游戏 ID')
  expect(() => parseLibraryLocally('<html>')).toThrow('无法解析游戏数据，请确保输入正确')
})

test('parses a page with 60,000 games', () => {
  // One megabyte of text: a parser that took quadratic time would exceed the timeout.
  const games = Array.from({ length: 60_000 }, (_, index) => index + 1)
  const text = JSON.stringify(JSON.stringify({ queryData: { queries: [pageData('OwnedGames', games)] } }))
  expect(parseSteamLibrary(`JSON.parse(${text})`).owned).toHaveLength(60_000)
})
