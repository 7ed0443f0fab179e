import { useState } from 'react'
import { isWithin, PRESSURE, readMeasure } from '@/services/wellness/bodyMetrics'
import { type BloodPressureRecord, vitalsStore } from '@/services/wellness/vitals'
import { FieldPair } from '@/ui/fields'
import { type Moment, ReadingField, ReadingSheet } from './ReadingSheet'

const IMPOSSIBLE_PRESSURE = `请输入合理的血压（${PRESSURE.join('-')} mmHg，高压要高于低压）`

const EMPTY = { systolic: '', diastolic: '', pulse: '' }

/** Stays mounted while it is closed, to keep the draft. For why it isn't a `createDraft`, see `BloodGlucoseEntry`. */
export function BloodPressureEntry({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const [draft, setDraft] = useState(EMPTY)
  if (!isOpen) return null

  const bindField = (name: keyof typeof EMPTY) => ({
    value: draft[name],
    onChange: (text: string) => setDraft((current) => ({ ...current, [name]: text })),
  })
  const save = (moment: Moment) => {
    const [systolic, diastolic, pulse] = [draft.systolic, draft.diastolic, draft.pulse].map(readMeasure)
    if (systolic === undefined || diastolic === undefined || pulse === undefined) return undefined
    const isPlausible = isWithin(systolic, PRESSURE) && isWithin(diastolic, PRESSURE) && systolic > diastolic
    if (!isPlausible) return IMPOSSIBLE_PRESSURE
    return addRecord({
      ...moment,
      systolic: Math.trunc(systolic),
      diastolic: Math.trunc(diastolic),
      pulse: Math.trunc(pulse),
    })
  }
  const addRecord = async (record: Omit<BloodPressureRecord, 'id'>) => {
    const isSaved = (await vitalsStore.addBPRecord(record)) !== undefined
    if (isSaved) setDraft(EMPTY)
    return isSaved
  }
  return (
    <ReadingSheet title="记录血压" onClose={onClose} save={save}>
      <FieldPair>
        <ReadingField label="高压 (收缩压)" unit="mmHg" placeholder="120" {...bindField('systolic')} />
        <ReadingField label="低压 (舒张压)" unit="mmHg" placeholder="80" {...bindField('diastolic')} />
      </FieldPair>
      <ReadingField label="心率" unit="BPM" placeholder="72" {...bindField('pulse')} />
    </ReadingSheet>
  )
}
