/** The crystal diary: at most one entry a day, in the order in which they were first saved. */

import { fallback, type InferOutput, object, optional, string } from 'valibot'
import { diaryList } from '@/services/wellness/diaryList'

const CrystalLogSchema = object({
  /** The time when the entry was first saved, in milliseconds. */
  id: string(),
  date: string(),
  crystalId: string(),
  beforeEmotion: string(),
  afterEmotion: string(),
  note: fallback(string(), ''),
  updatedAt: fallback(string(), ''),
  aiGuidance: fallback(optional(string()), undefined),
})
export type CrystalLogEntry = InferOutput<typeof CrystalLogSchema>
/** The fields that the user fills in. */
export type CrystalLogFields = Pick<CrystalLogEntry, 'crystalId' | 'beforeEmotion' | 'afterEmotion' | 'note'>

export const crystalLogs = diaryList('solvane_crystal_logs_v1', CrystalLogSchema, {
  unreadable: 'Failed to load crystal logs',
  unsaved: 'Failed to save crystal logs',
})

export const BEFORE_EMOTIONS = ['焦虑', '疲惫', '迷茫', '压力', '烦躁', '低迷', '混乱'] as const
export const AFTER_EMOTIONS = ['平静', '充能', '清晰', '治愈', '喜悦', '坚定', '轻松'] as const

export const findCrystalLog = (logs: readonly CrystalLogEntry[], date: string) => logs.find((log) => log.date === date)

/** Adds or updates the entry of a day; its AI guidance stays. */
export function saveCrystalLog(date: string, fields: CrystalLogFields): Promise<boolean> {
  const now = new Date()
  const updatedAt = now.toISOString()
  return crystalLogs.change((logs) => {
    const existing = findCrystalLog(logs, date)
    if (!existing) return [...logs, { id: String(now.getTime()), date, ...fields, updatedAt }]
    return logs.map((log) => (log === existing ? { ...log, ...fields, updatedAt } : log))
  })
}

export const saveCrystalGuidance = (id: string, aiGuidance: string): Promise<boolean> =>
  crystalLogs.change((logs) => logs.map((log) => (log.id === id ? { ...log, aiGuidance } : log)))
