import { Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { deleteRecord } from '@/ui/deletion'
import { Form, NumberField, TextField } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { Modal } from '@/ui/Modal'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { parseNumber } from '@/utils/numbers'
import { useSaveOnBlur } from '../editing/useSaveOnBlur'
import type { ChildProfile, SubjectSetting } from '../records/familyRecords'
import { addSubjectSetting, getList, updateSubjectSetting } from '../records/parentsCorner'

type CriteriaSheetProps = { child: ChildProfile; onClose: () => void }

/** The scoring standard of each subject. Changes are saved automatically. */
export const CriteriaSheet = ({ child, onClose }: CriteriaSheetProps) => (
  <Modal title="Criteria Config" onClose={onClose}>
    <p className="text-faint text-label">Setup Scoring Standards</p>
    <ul className="form">
      {child.subjectSettings.map((setting) => (
        <SubjectStandard key={setting.id} childId={child.id} setting={setting} />
      ))}
    </ul>
    <NewSubject childId={child.id} />
  </Modal>
)

const THRESHOLDS = [
  { name: 'fullScore', label: 'Full' },
  { name: 'passingScore', label: 'Pass' },
  { name: 'excellentScore', label: 'EXC' },
] as const

type SubjectStandardProps = { childId: string; setting: SubjectSetting }

function SubjectStandard({ childId, setting }: SubjectStandardProps) {
  const remove = () => {
    const settings = getList(childId, 'subjectSettings')
    if (settings) deleteRecord(settings, setting, setting.name)
  }
  return (
    <li>
      <div className="flex items-center justify-between gap-3">
        <h3 className="min-w-0 [overflow-wrap:anywhere]">{setting.name}</h3>
        <IconButton icon={Trash2} size={18} label={`删除 ${setting.name}`} className="at-edge" onClick={remove} />
      </div>
      <div className="grid grid-cols-3 gap-4 large-text:grid-cols-1">
        {THRESHOLDS.map(({ name, label }) => (
          <ThresholdField
            key={name}
            label={label}
            value={setting[name]}
            // Charts are scaled to the full score. The others may also be 0 or negative.
            isPossible={(score) => name !== 'fullScore' || score > 0}
            save={(score) => updateSubjectSetting(childId, setting.id, { [name]: score })}
          />
        ))}
      </div>
    </li>
  )
}

type ThresholdFieldProps = {
  label: string
  value: number
  isPossible: (score: number) => boolean
  save: (score: number) => Promise<boolean>
}

/** Saves its number on blur. Invalid input is replaced by the stored number. */
function ThresholdField({ label, value, isPossible, save }: ThresholdFieldProps) {
  const typed = useSaveOnBlur(String(value), (text) => {
    const number = parseNumber(text)
    const score = number === undefined ? undefined : Math.trunc(number)
    if (score === undefined || score === value || !isPossible(score)) return true
    return alertIfNotSaved(save(score))
  })
  return <NumberField {...typed} label={label} inputMode="numeric" />
}

function NewSubject({ childId }: { childId: string }) {
  const [storedDraft] = useState(() => createDraft({ name: '' }, `growth_subject:${childId}`))
  const { draft, edit, clear } = useDraft(storedDraft)
  const add = async () => {
    const { name } = draft
    if (!name.trim()) return
    // Called before saving, so that a second tap doesn't add the subject again.
    clear()
    const isSaved = await alertIfNotSaved(addSubjectSetting(childId, { name }), INPUT_STAYS)
    if (!isSaved) edit({ name })
  }
  return (
    <Form onSubmit={add} className="mt-4">
      <TextField
        label=""
        aria-label="Add Subject"
        placeholder="Add Subject..."
        value={draft.name}
        onChange={(name) => edit({ name })}
        end={<IconButton type="submit" icon={Plus} label="新增科目" className="at-edge" />}
      />
    </Form>
  )
}
