import { useState } from 'react'
import { readMeasure } from '@/services/wellness/bodyMetrics'
import { type BloodGlucoseRecord, type GlucoseType, vitalsStore } from '@/services/wellness/vitals'
import { ChoiceGroup } from '@/ui/fields'
import { GLUCOSE_READING_TYPES, GLUCOSE_TYPES } from './grades'
import { type Moment, ReadingField, ReadingSheet } from './ReadingSheet'

const TYPE_OPTIONS = GLUCOSE_TYPES.map((type) => ({ value: type, label: GLUCOSE_READING_TYPES[type].label }))

/**
 * Stays mounted while it is closed, to keep the draft and the type of reading. Not a `createDraft`, which would outlive
 * the page: a reading gets the time at which its sheet opens, so an old one would get a wrong time.
 */
export function BloodGlucoseEntry({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const [type, setType] = useState<GlucoseType>('fasting')
  const [text, setText] = useState('')
  if (!isOpen) return null

  const save = (moment: Moment) => {
    const value = readMeasure(text)
    return value === undefined ? undefined : addRecord({ ...moment, value, type })
  }
  const addRecord = async (record: Omit<BloodGlucoseRecord, 'id'>) => {
    const isSaved = (await vitalsStore.addBGRecord(record)) !== undefined
    if (isSaved) setText('')
    return isSaved
  }
  return (
    <ReadingSheet title="记录血糖" onClose={onClose} save={save}>
      <ChoiceGroup
        label="测量时间"
        className="grid-cols-5 *:px-1 large-text:grid-cols-2"
        value={type}
        options={TYPE_OPTIONS}
        onChange={setType}
      />
      <ReadingField label="血糖数值" unit="mmol/L" placeholder="5.6" value={text} onChange={setText} />
    </ReadingSheet>
  )
}
