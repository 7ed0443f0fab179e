import { useState } from 'react'
import { readMeasure } from '@/services/wellness/bodyMetrics'
import { vitalsStore } from '@/services/wellness/vitals'
import { FieldPair } from '@/ui/fields'
import { type Moment, ReadingField, ReadingSheet } from './ReadingSheet'

const EMPTY = { systolic: '', diastolic: '', pulse: '' }

/** Stays mounted while it is closed, to keep the draft. */
export function BloodPressureEntry({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const [draft, setDraft] = useState(EMPTY)
  if (!isOpen) return null

  const edit = (name: keyof typeof EMPTY) => ({
    value: draft[name],
    onChange: (text: string) => setDraft((current) => ({ ...current, [name]: text })),
  })
  const save = (moment: Moment) => {
    const [systolic, diastolic, pulse] = [draft.systolic, draft.diastolic, draft.pulse].map(readMeasure)
    if (systolic === undefined || diastolic === undefined || pulse === undefined) return undefined
    return keep({
      ...moment,
      systolic: Math.trunc(systolic),
      diastolic: Math.trunc(diastolic),
      pulse: Math.trunc(pulse),
    })
  }
  const keep = async (record: Parameters<typeof vitalsStore.addBPRecord>[0]) => {
    const id = await vitalsStore.addBPRecord(record)
    if (id) setDraft(EMPTY)
    return id !== undefined
  }
  return (
    <ReadingSheet title="记录血压" onClose={onClose} save={save}>
      <FieldPair>
        <ReadingField label="高压 (收缩压)" unit="mmHg" placeholder="120" {...edit('systolic')} />
        <ReadingField label="低压 (舒张压)" unit="mmHg" placeholder="80" {...edit('diastolic')} />
      </FieldPair>
      <ReadingField label="心率" unit="BPM" placeholder="72" {...edit('pulse')} />
    </ReadingSheet>
  )
}
