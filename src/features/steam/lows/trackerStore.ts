/** Stores the tracked games with their publishers, and the rates and versions that the user has added. */

import { string } from 'valibot'
import { writeDefaultText, writeText } from '@/platform/keyValueStore'
import { areAllSaved, plainText, saveRecord, storedList } from '@/platform/storedValue'
import { randomCharacters } from '@/utils/ids'
import {
  DATE_TEXT_PATTERN,
  DISCOUNT_RATE_OPTIONS,
  GAME_VERSION_OPTIONS,
  type GamePublisher,
  GamePublisherSchema,
  normalizeDiscountRate,
  type TrackedGame,
  TrackedGameSchema,
} from './trackedGames'

export const GAME_LOW_STORAGE_KEYS = {
  publishers: 'solvane_game_low_publishers_v1',
  games: 'solvane_game_low_games_v1',
  customRates: 'solvane_game_low_custom_rates_v1',
  customVersions: 'solvane_game_low_custom_versions_v1',
  selectedPublisherId: 'solvane_game_low_selected_publisher_v1',
} as const

const FIRST_PUBLISHER_ID = '1'
export const DEFAULT_GAME_PUBLISHERS: readonly GamePublisher[] = [
  { id: FIRST_PUBLISHER_ID, name: '索尼发行' },
  { id: '2', name: '华纳兄弟' },
  { id: '3', name: '育碧' },
  { id: '4', name: 'EA' },
  { id: '5', name: '动视暴雪' },
]

export const gamePublishers = storedList(GAME_LOW_STORAGE_KEYS.publishers, GamePublisherSchema)
export const trackedGames = storedList(GAME_LOW_STORAGE_KEYS.games, TrackedGameSchema)
export const customRates = storedList(GAME_LOW_STORAGE_KEYS.customRates, string())
export const customVersions = storedList(GAME_LOW_STORAGE_KEYS.customVersions, string())
export const selectedPublisherId = plainText(GAME_LOW_STORAGE_KEYS.selectedPublisherId)

export const selectPublisher = (id: string) => writeText(GAME_LOW_STORAGE_KEYS.selectedPublisherId, id)

const isDay = (version: string) => DATE_TEXT_PATTERN.test(version)

/**
 * Called when the tracker opens. Removes invalid versions, and saves the default of each empty or invalid value, also
 * of the publishers if the user has deleted all.
 */
export function initTracker() {
  if (gamePublishers.read().length === 0) writeDefaultText(gamePublishers.key, JSON.stringify(DEFAULT_GAME_PUBLISHERS))
  for (const list of [trackedGames, customRates, customVersions]) {
    if (list.read().length === 0) writeDefaultText(list.key, '[]')
  }
  if (!selectedPublisherId.read()) writeDefaultText(GAME_LOW_STORAGE_KEYS.selectedPublisherId, FIRST_PUBLISHER_ID)
  if (customVersions.read().some(isDay)) {
    void customVersions.change((versions) => versions.filter((version) => !isDay(version)))
  }
}

let latestMoment = 0

/**
 * Four random characters would not always distinguish the many ids that an import creates in a millisecond, so each
 * gets a later time than the last.
 */
export function createRecordId(): string {
  latestMoment = Math.max(Date.now(), latestMoment + 1)
  return `${latestMoment}_${randomCharacters(4)}`
}

// --- publishers ---------------------------------------------------------------------------------------------------

/** The selected publisher, otherwise the first one. */
export const findSelectedPublisher = (publishers: readonly GamePublisher[], id: string | undefined) =>
  publishers.find((publisher) => publisher.id === id) ?? publishers[0]

/** Returns `false` if the name is empty. */
export function addPublisher(text: string): boolean {
  const name = text.trim()
  if (name) void gamePublishers.change((publishers) => [...publishers, { id: createRecordId(), name }])
  return name !== ''
}

/** Returns `false` if the name is empty. */
export function renamePublisher(id: string, text: string): boolean {
  const name = text.trim()
  if (name) {
    void gamePublishers.change((publishers) =>
      publishers.map((publisher) => (publisher.id === id ? { ...publisher, name } : publisher)),
    )
  }
  return name !== ''
}

/** Deletes a publisher with all its games. Returns a function that undoes this. */
export function deletePublisher(publisher: GamePublisher): () => void {
  const { id } = publisher
  const index = gamePublishers.read().findIndex((other) => other.id === id)
  const games = trackedGames.read().filter(({ publisherId }) => publisherId === id)
  const wasSelected = selectedPublisherId.read() === id
  void gamePublishers.change((publishers) => publishers.filter((other) => other.id !== id))
  void trackedGames.change((all) => all.filter(({ publisherId }) => publisherId !== id))
  if (wasSelected) void selectPublisher(gamePublishers.read()[0]?.id ?? '')
  return () => {
    void gamePublishers.change((publishers) => publishers.toSpliced(index, 0, publisher))
    void trackedGames.change((all) => [...all, ...games])
    if (wasSelected) void selectPublisher(id)
  }
}

// --- rates and versions -------------------------------------------------------------------------------------------

/** A rate that is only the latest one of a game can be deleted. Its dialog still offers it. */
const isRateUsed = (games: readonly TrackedGame[], rate: string) =>
  games.some(({ discountHistory }) => discountHistory?.[rate])
const isVersionUsed = (games: readonly TrackedGame[], version: string) => games.some((game) => game.version === version)

/**
 * Lists of built-in and custom options. The user can delete custom ones that no game uses. `read` normalises an entered
 * text, and returns an empty string if it can't be an option.
 */
export const RATE_LIST = {
  custom: customRates,
  builtIn: DISCOUNT_RATE_OPTIONS,
  read: normalizeDiscountRate,
  isUsed: isRateUsed,
}
export const VERSION_LIST = {
  custom: customVersions,
  builtIn: GAME_VERSION_OPTIONS,
  read: (text: string) => (isDay(text.trim()) ? '' : text.trim()),
  isUsed: isVersionUsed,
}
export type OptionList = typeof RATE_LIST

/** Returns `false` if the text can't be an option, but `true` if the option already exists. */
export function addOption({ custom, builtIn, read }: OptionList, text: string): boolean {
  const option = read(text)
  if (option && ![...builtIn, ...custom.read()].includes(option)) void custom.change((options) => [...options, option])
  return option !== ''
}

export function removeOption({ custom, isUsed }: OptionList, option: string) {
  if (!isUsed(trackedGames.read(), option)) void custom.change((options) => options.filter((other) => other !== option))
}

// --- games --------------------------------------------------------------------------------------------------------

export const saveGame = (game: TrackedGame) => saveRecord(trackedGames, game, 'last')

export type Tracker = {
  publishers: GamePublisher[]
  games: TrackedGame[]
  customRates: string[]
  customVersions: string[]
  selectedId: string
}

export const readTracker = (): Tracker => ({
  publishers: gamePublishers.read(),
  games: trackedGames.read(),
  customRates: customRates.read(),
  customVersions: customVersions.read(),
  selectedId: selectedPublisherId.read() ?? '',
})

const writeTracker = (tracker: Tracker) =>
  areAllSaved([
    gamePublishers.write(tracker.publishers),
    trackedGames.write(tracker.games),
    customRates.write(tracker.customRates),
    customVersions.write(tracker.customVersions),
    selectPublisher(tracker.selectedId),
  ])

/** Replaces all data. If a part can't be saved, restores the previous data and resolves to `false`. */
export async function replaceTracker(tracker: Tracker): Promise<boolean> {
  const before = readTracker()
  const isSaved = await writeTracker(tracker)
  if (!isSaved) void writeTracker(before)
  return isSaved
}
