import { onStoreChange, readText, writeDefaultText, writeText } from '@/platform/keyValueStore'
import { parseJson } from '@/platform/storedValue'
import { AI_CONFIG, isReady } from './ai/models'

export const AUTO_UPDATE_CONFIG = { DEFAULT_ENABLE_AUTO_UPDATE: true, STORAGE_KEY: 'solvane_auto_update_v1' } as const

/** Each setting is stored under its own key. */
export type Settings = {
  useAIInterpretation: boolean
  selectedAIModelId: string
  debugEnabled: boolean
  homeTimeAwareEnabled: boolean
  homeBiorhythmEnabled: boolean
  autoUpdateEnabled: boolean
}
type Setting<Value> = { key: string; read: (text: string | undefined) => Value }

type Fallbacks = { missing: boolean; invalid?: boolean }

/** A boolean stored as JSON: `missing` if it was never saved, `invalid` if the JSON is invalid. */
const jsonSwitch = (key: string, { missing, invalid = missing }: Fallbacks): Setting<boolean> => ({
  key,
  read: (text) => {
    if (text === undefined) return missing
    const value = parseJson(text)
    return value === undefined ? invalid : Boolean(value)
  },
})

const SETTINGS: { [Name in keyof Settings]: Setting<Settings[Name]> } = {
  autoUpdateEnabled: jsonSwitch(AUTO_UPDATE_CONFIG.STORAGE_KEY, {
    missing: AUTO_UPDATE_CONFIG.DEFAULT_ENABLE_AUTO_UPDATE,
  }),
  debugEnabled: { key: 'debugEnabled', read: (text) => text === 'true' },
  useAIInterpretation: jsonSwitch('useAIInterpretation', { missing: AI_CONFIG.DEFAULT_ENABLE_AI }),
  selectedAIModelId: { key: 'selectedAIModelId', read: (text) => text || AI_CONFIG.DEFAULT_MODEL_ID },
  homeTimeAwareEnabled: jsonSwitch('homeTimeAwareEnabled', { missing: true, invalid: false }),
  homeBiorhythmEnabled: jsonSwitch('homeBiorhythmEnabled', { missing: true, invalid: false }),
}
const NAMES = Object.keys(SETTINGS) as (keyof Settings)[]
const KEYS = new Set(NAMES.map((name) => SETTINGS[name].key))

/** The last read settings, and the stored texts from which they were read, as JSON. */
let cached: { texts: string; settings: Settings } | undefined

const readAll = () =>
  Object.fromEntries(NAMES.map((name) => [name, SETTINGS[name].read(readText(SETTINGS[name].key))])) as Settings

/** Returns the same object until a setting changes, as `useStored` requires. */
export function readSettings(): Settings {
  const texts = JSON.stringify([...KEYS].map(readText))
  if (cached?.texts !== texts) cached = { texts, settings: readAll() }
  return cached.settings
}

export const writeSetting = <Name extends keyof Settings>(name: Name, value: Settings[Name]) =>
  writeText(SETTINGS[name].key, String(value))

/**
 * Called at startup: saves every setting in its usual form, with defaults for missing and invalid ones. The chat agents
 * read the stored texts (`getUserContextSnapshot`), where a missing setting is unknown.
 */
export function saveMigratedSettings() {
  const settings = readSettings()
  for (const name of NAMES)
    if (readText(SETTINGS[name].key) !== String(settings[name]))
      writeDefaultText(SETTINGS[name].key, String(settings[name]))
}

/** Whether AI interpretation is switched on and the selected model has an API key. */
export const mayAskAutomatically = ({
  useAIInterpretation,
  selectedAIModelId,
}: Pick<Settings, 'useAIInterpretation' | 'selectedAIModelId'>) => useAIInterpretation && isReady(selectedAIModelId)

/** How long an automatic AI request may hide the local text. */
export const LOCAL_TEXT_DELAY_MS = 15_000

const subscribeSettings = (listener: () => void) => onStoreChange((key) => KEYS.has(key) && listener())

/** For `useStored`. */
export const storedSettings = { read: readSettings, subscribe: subscribeSettings }
