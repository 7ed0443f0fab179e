import { useState } from 'react'
import { isProfileSaved } from '@/services/profile/profileStore'
import { changeConstitutionScore, changeConstitutionType } from '@/services/profile/testResults'
import type { ConstitutionId } from '@/services/wellness/constitutions'
import { CONSTITUTION_TYPES } from '@/services/wellness/constitutionTypes'
import { EditorSheet } from '@/ui/EditorSheet'
import { NumberField, SelectField } from '@/ui/fields'
import { parseNumber } from '@/utils/numbers'

const TYPES = CONSTITUTION_TYPES.map(({ id, name }) => ({ value: id, label: name }))

type ConstitutionEditorProps = {
  main: ConstitutionId
  secondary: ConstitutionId | undefined
  score: number
  onClose: () => void
}

/** Lets the user change both types and the score. */
export function ConstitutionEditor({ onClose, ...saved }: ConstitutionEditorProps) {
  const [main, setMain] = useState(saved.main)
  const [secondary, setSecondary] = useState<ConstitutionId | ''>(saved.secondary ?? '')
  const [score, setScore] = useState(String(saved.score))
  // An empty field keeps the saved score.
  const number = score.trim() ? parseNumber(score) : saved.score

  const save = () => {
    if (number === undefined) return '请先改正标出的数字'
    changeConstitutionType(main, secondary)
    changeConstitutionScore(number)
    return isProfileSaved()
  }
  return (
    <EditorSheet
      title="编辑体质与评分"
      onClose={onClose}
      changed={main !== saved.main || secondary !== (saved.secondary ?? '') || number !== saved.score}
      save={save}
    >
      <SelectField
        label="主体质"
        value={main}
        options={TYPES}
        onChange={(id) => {
          setMain(id)
          if (id === secondary) setSecondary('')
        }}
      />
      <SelectField
        label="次要体质（可选）"
        value={secondary}
        options={[{ value: '', label: '无' }, ...TYPES.filter(({ value }) => value !== main)]}
        onChange={setSecondary}
      />
      <NumberField
        label="体质总评分（0-100）"
        value={score}
        error={number === undefined ? '请填写数字' : undefined}
        onChange={setScore}
      />
    </EditorSheet>
  )
}
