/** Finds the app ids of a user's library in data or source code of Steam's pages. */

import { isRecord, parseJson } from '@/platform/storedValue'

export type LibraryIds = { owned: number[]; wishlist: number[] }

/** The string literal in `JSON.parse("…")`. */
const STRING_IN_PARSE = /JSON\.parse\(\s*("[^"\\]*(?:\\.[^"\\]*)*")\s*\)/gs
const ID_LIST_PATTERNS: readonly (readonly [pattern: RegExp, status: keyof LibraryIds])[] = [
  [/rgOwnedApps\s*=\s*(\[[^\]]*\])/, 'owned'],
  [/rgWishlist\s*=\s*(\[[^\]]*\])/, 'wishlist'],
  [/"rgOwnedApps"\s*:\s*(\[[^\]]*\])/, 'owned'],
  [/"rgWishlist"\s*:\s*(\[[^\]]*\])/, 'wishlist'],
]
/** The elements of owned games have this attribute. */
const ID_ATTRIBUTE = /data-appid=(?:"(\d+)"|'(\d+)')/g
/** The names of the queries whose results a page passes to its script. */
const PAGE_QUERIES: ReadonlyMap<unknown, keyof LibraryIds> = new Map([
  ['OwnedGames', 'owned'],
  ['Wishlist', 'wishlist'],
  ['WishlistItems', 'wishlist'],
])

type IdSets = { owned: Set<number>; wishlist: Set<number> }

const createIdSets = (): IdSets => ({ owned: new Set(), wishlist: new Set() })
const isEmpty = ({ owned, wishlist }: IdSets) => owned.size + wishlist.size === 0
const toIds = ({ owned, wishlist }: IdSets): LibraryIds => ({ owned: [...owned], wishlist: [...wishlist] })

function addAll(ids: Set<number>, list: unknown) {
  if (!Array.isArray(list)) return
  for (const entry of list) {
    const id = Number.parseInt(String(entry), 10)
    if (id > 0) ids.add(id)
  }
}

function findInUserData(text: string): IdSets {
  const found = createIdSets()
  const data = /^\s*[{[]/.test(text) ? parseJson(text) : undefined
  if (isRecord(data)) {
    addAll(found.owned, data.rgOwnedApps)
    addAll(found.wishlist, data.rgWishlist)
  }
  return found
}

/** Parses the data that a page passes to its script: JSON within a JSON string. Its `queryData` may be JSON, too. */
function parsePageQueries(literal: string | undefined) {
  const text = parseJson(literal)
  const page = typeof text === 'string' ? parseJson(text) : undefined
  const data = isRecord(page) ? page.queryData : undefined
  const queryData = typeof data === 'string' ? parseJson(data) : data
  if (!isRecord(queryData) || !Array.isArray(queryData.queries)) return []
  return queryData.queries.filter(isRecord)
}

function addPageData(found: IdSets, text: string) {
  for (const [, literal] of text.matchAll(STRING_IN_PARSE)) {
    for (const { queryKey, state } of parsePageQueries(literal)) {
      const status = Array.isArray(queryKey) ? PAGE_QUERIES.get(queryKey[0]) : undefined
      if (!status || !isRecord(state) || !Array.isArray(state.data)) continue
      const ids = state.data.filter(isRecord).map(({ appid }) => appid)
      addAll(found[status], ids)
    }
  }
}

function addFromSource(found: IdSets, text: string) {
  for (const [pattern, status] of ID_LIST_PATTERNS) addAll(found[status], parseJson(text.match(pattern)?.[1]))
  for (const [, inDouble, inSingle] of text.matchAll(ID_ATTRIBUTE)) addAll(found.owned, [inDouble ?? inSingle])
}

/** Parses Steam's user data (JSON), or the source of a page that lists games; `undefined` if it contains no games. */
export function findSteamLibrary(text: string): LibraryIds | undefined {
  const direct = findInUserData(text)
  if (!isEmpty(direct)) return toIds(direct)
  const found = createIdSets()
  addPageData(found, text)
  addFromSource(found, text)
  if (isEmpty(found)) return undefined
  const sort = (ids: Set<number>) => [...ids].sort((one, other) => one - other)
  return { owned: sort(found.owned), wishlist: sort(found.wishlist) }
}

/** Like `findSteamLibrary`, but throws if the text contains no games. */
export function parseSteamLibrary(text: unknown): LibraryIds {
  if (typeof text !== 'string' || !text) throw new Error('输入内容无效')
  const ids = findSteamLibrary(text)
  if (!ids) throw new Error('解析失败：未在内容中找到有效的 Steam 游戏 ID')
  return ids
}

/**
 * Used on the main thread if the worker can't run. Unlike `findSteamLibrary`, it skips the data of a page's own script.
 */
export function parseLibraryLocally(text: string): LibraryIds {
  const direct = findInUserData(text)
  if (!isEmpty(direct)) return toIds(direct)
  const found = createIdSets()
  addFromSource(found, text)
  if (isEmpty(found)) throw new Error('无法解析游戏数据，请确保输入正确')
  return toIds(found)
}
