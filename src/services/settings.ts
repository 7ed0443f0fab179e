import { onStoreChange, readText, writeDefaultText, writeText } from '@/platform/keyValueStore'
import { parseJson } from '@/platform/storedValue'
import { AI_CONFIG } from './ai/models'

export const AUTO_UPDATE_CONFIG = { DEFAULT_ENABLE_AUTO_UPDATE: true, STORAGE_KEY: 'solvane_auto_update_v1' } as const

/** The application's own settings, one key each. */
export type Settings = {
  useAIInterpretation: boolean
  selectedAIModelId: string
  debugEnabled: boolean
  homeTimeAwareEnabled: boolean
  homeBiorhythmEnabled: boolean
  autoUpdateEnabled: boolean
}
type Setting<Value> = { key: string; read: (text: string | undefined) => Value }

type Fallbacks = { absent: boolean; damaged: boolean }

/** A stored JSON value counts by its truth; one that is no JSON counts as `damaged`. */
const jsonSwitch = (key: string, { absent, damaged }: Fallbacks): Setting<boolean> => ({
  key,
  read: (text) => {
    if (text === undefined) return absent
    const value = parseJson(text)
    return value === undefined ? damaged : Boolean(value)
  },
})

const SETTINGS: { [Name in keyof Settings]: Setting<Settings[Name]> } = {
  autoUpdateEnabled: jsonSwitch(AUTO_UPDATE_CONFIG.STORAGE_KEY, {
    absent: true,
    damaged: AUTO_UPDATE_CONFIG.DEFAULT_ENABLE_AUTO_UPDATE,
  }),
  debugEnabled: { key: 'debugEnabled', read: (text) => text === 'true' },
  useAIInterpretation: jsonSwitch('useAIInterpretation', {
    absent: AI_CONFIG.DEFAULT_ENABLE_AI,
    damaged: AI_CONFIG.DEFAULT_ENABLE_AI,
  }),
  selectedAIModelId: { key: 'selectedAIModelId', read: (text) => text || AI_CONFIG.DEFAULT_MODEL_ID },
  homeTimeAwareEnabled: jsonSwitch('homeTimeAwareEnabled', { absent: true, damaged: false }),
  homeBiorhythmEnabled: jsonSwitch('homeBiorhythmEnabled', { absent: true, damaged: false }),
}
const NAMES = Object.keys(SETTINGS) as (keyof Settings)[]
const KEYS = new Set(NAMES.map((name) => SETTINGS[name].key))

let known: Settings | undefined

const readAll = () =>
  Object.fromEntries(NAMES.map((name) => [name, SETTINGS[name].read(readText(SETTINGS[name].key))])) as Settings

/** The current settings; the same object until one of them changes. */
export function readSettings(): Settings {
  known ??= readAll()
  return known
}

export const writeSetting = <Name extends keyof Settings>(name: Name, value: Settings[Name]) =>
  writeText(SETTINGS[name].key, String(value))

/** Writes every setting in its stored form, once at start. */
export function keepSettings() {
  const settings = readSettings()
  for (const name of NAMES)
    if (readText(SETTINGS[name].key) !== String(settings[name]))
      writeDefaultText(SETTINGS[name].key, String(settings[name]))
}

const subscribeSettings = (listener: () => void) => onStoreChange((key) => KEYS.has(key) && listener())

/** For screens that follow the settings. */
export const storedSettings = { read: readSettings, subscribe: subscribeSettings }

onStoreChange((key) => {
  if (KEYS.has(key)) known = undefined
})
