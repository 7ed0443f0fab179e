import { useState } from 'react'
import { saveConstitution } from '@/services/profile/testResults'
import type { ConstitutionId } from '@/services/wellness/constitutions'
import { CONSTITUTION_TYPES } from '@/services/wellness/constitutionTypes'
import { EditorSheet } from '@/ui/EditorSheet'
import { NumberField, SelectField } from '@/ui/fields'
import { parseNumber } from '@/utils/numbers'

const TYPE_OPTIONS = CONSTITUTION_TYPES.map(({ id, name }) => ({ value: id, label: name }))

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
  const [scoreText, setScoreText] = useState(String(saved.score))
  // An empty field keeps the saved score.
  const newScore = scoreText.trim() ? parseNumber(scoreText) : saved.score

  const save = () => {
    if (newScore === undefined) return '请先改正标出的数字'
    return saveConstitution(main, secondary, newScore)
  }
  const isChanged = main !== saved.main || secondary !== (saved.secondary ?? '') || newScore !== saved.score
  return (
    <EditorSheet title="编辑体质与评分" onClose={onClose} changed={isChanged} save={save}>
      <SelectField
        label="主体质"
        value={main}
        options={TYPE_OPTIONS}
        onChange={(id) => {
          setMain(id)
          if (id === secondary) setSecondary('')
        }}
      />
      <SelectField
        label="次要体质（可选）"
        value={secondary}
        options={[{ value: '', label: '无' }, ...TYPE_OPTIONS.filter(({ value }) => value !== main)]}
        onChange={setSecondary}
      />
      <NumberField
        label="体质总评分（0-100）"
        value={scoreText}
        error={newScore === undefined ? '请填写数字' : undefined}
        onChange={setScoreText}
      />
    </EditorSheet>
  )
}
