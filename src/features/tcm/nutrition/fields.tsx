/** Components that the calculators share. */

import type { ReactNode } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { type Bounds, HEIGHT_CM, isWithin, WEIGHT_KG } from '@/services/wellness/bodyMetrics'
import { bringIntoView } from '@/ui/bringIntoView'
import { ChoiceGroup, FieldPair, NumberField } from '@/ui/fields'
import { Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { parseNumber } from '@/utils/numbers'

export type CalculatorProps = { profile: UserProfile; initialHeight: string; initialWeight: string }

/** The texts in the fields for height and weight. */
export type BodyTexts = { height: string; weight: string }

export function readBody({ height, weight }: BodyTexts) {
  const heightCm = parseNumber(height)
  const weightKg = parseNumber(weight)
  return isWithin(heightCm, HEIGHT_CM) && isWithin(weightKg, WEIGHT_KG) ? { heightCm, weightKg } : undefined
}

const isInvalid = (text: string, limits: Bounds) => !!text.trim() && !isWithin(parseNumber(text), limits)

type MeasureFieldProps = {
  label: string
  placeholder?: string
  required?: boolean
  value: string
  onChange: (value: string) => void
  limits: Bounds
  isChecked: boolean
}

/** Reports an invalid number, but only after the user has tapped the calculate button (`isChecked`). */
export const MeasureField = ({ limits, isChecked, ...field }: MeasureFieldProps) => (
  <NumberField
    {...field}
    error={isChecked && isInvalid(field.value, limits) ? `请填写 ${limits[0]} 到 ${limits[1]} 之间的数字` : undefined}
  />
)

type BodyFieldsProps = { texts: BodyTexts; onChange: (texts: BodyTexts) => void; isChecked: boolean }

export const BodyFields = ({ texts, onChange, isChecked }: BodyFieldsProps) => (
  <FieldPair>
    <MeasureField
      label="身高 (cm)"
      placeholder="170"
      required
      limits={HEIGHT_CM}
      isChecked={isChecked}
      value={texts.height}
      onChange={(height) => onChange({ ...texts, height })}
    />
    <MeasureField
      label="体重 (kg)"
      placeholder="60"
      required
      limits={WEIGHT_KG}
      isChecked={isChecked}
      value={texts.weight}
      onChange={(weight) => onChange({ ...texts, weight })}
    />
  </FieldPair>
)

type Level = { value: number; label: string; desc: string }
type LevelGroupProps = { label: string; levels: readonly Level[]; value: number; onChange: (value: number) => void }

export const LevelGroup = ({ label, levels, value, onChange }: LevelGroupProps) => (
  <ChoiceGroup
    label={label}
    showLabel
    className="grid-cols-1 *:justify-between *:gap-x-3 *:py-2 *:text-left large-text:*:flex-col large-text:*:items-start"
    value={String(value)}
    options={levels.map((level) => ({
      value: String(level.value),
      label: (
        <>
          <span>{level.label}</span>
          <span className="text-faint text-label">{level.desc}</span>
        </>
      ),
    }))}
    onChange={(chosen) => onChange(Number(chosen))}
  />
)

/** Scrolls into view when it mounts, so give each new result another `key`. */
export const ResultSection = ({ title, note, children }: { title: string; note?: string; children: ReactNode }) => (
  <section ref={bringIntoView} className="mt-8 scroll-mb-4">
    <SectionHead title={title}>{note && <span className="text-faint text-label">{note}</span>}</SectionHead>
    {children}
  </section>
)

export const DailyEnergy = ({ value }: { value: number }) => (
  <p>
    <Figure size="display">{value}</Figure> <span className="text-faint text-small">kcal / day</span>
  </p>
)

export const ScienceNote = ({ children }: { children: ReactNode }) => (
  <Panel kind="line" className="mt-6">
    <h3 className="text-small">科学说明</h3>
    <p className="mt-1 text-small text-soft">{children}</p>
  </Panel>
)
