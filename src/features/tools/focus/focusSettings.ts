import { fallback, type InferOutput, looseObject, optional, parse, pipe, transform, unknown } from 'valibot'
import { storedValue } from '@/platform/storedValue'
import { clamp } from '@/utils/numbers'

/** In minutes, except for the interval, which counts work phases. */
const FOCUS_LIMITS = {
  workMinutes: [1, 180],
  shortBreakMinutes: [1, 60],
  longBreakMinutes: [1, 120],
  longBreakInterval: [2, 12],
  countdownMinutes: [1, 240],
} satisfies Record<string, [low: number, high: number]>
type LimitedField = keyof typeof FOCUS_LIMITS

/** Converts a stored value to a whole number within its limits; returns the default if `Number` can't convert it. */
const limitedNumber = (field: LimitedField, defaultValue: number) =>
  optional(
    pipe(
      unknown(),
      transform((value) => {
        const rounded = Math.round(Number(value))
        return Number.isFinite(rounded) ? clamp(rounded, ...FOCUS_LIMITS[field]) : defaultValue
      }),
    ),
    defaultValue,
  )
const flag = optional(pipe(unknown(), transform(Boolean)), true)

const PomodoroSchema = looseObject({
  workMinutes: limitedNumber('workMinutes', 25),
  shortBreakMinutes: limitedNumber('shortBreakMinutes', 5),
  longBreakMinutes: limitedNumber('longBreakMinutes', 15),
  /** Number of work phases before a long break. */
  longBreakInterval: limitedNumber('longBreakInterval', 4),
})
const FocusSettingsSchema = looseObject({
  pomodoro: fallback(optional(PomodoroSchema, {}), () => parse(PomodoroSchema, {})),
  countdownMinutes: limitedNumber('countdownMinutes', 30),
  soundEnabled: flag,
  vibrationEnabled: flag,
})
export type FocusSettings = InferOutput<typeof FocusSettingsSchema>

export const focusSettings = storedValue('solvane_focus_settings_v1', FocusSettingsSchema, () =>
  parse(FocusSettingsSchema, {}),
)

export type MinutesField = Exclude<LimitedField, 'longBreakInterval'>

/** Adds minutes to one setting, or subtracts them, within its limits. */
export function addMinutes(settings: FocusSettings, field: MinutesField, minutes: number): FocusSettings {
  const add = (value: number) => clamp(value + minutes, ...FOCUS_LIMITS[field])
  if (field === 'countdownMinutes') return { ...settings, countdownMinutes: add(settings.countdownMinutes) }
  return { ...settings, pomodoro: { ...settings.pomodoro, [field]: add(settings.pomodoro[field]) } }
}
