import { useState } from 'react'
import { EditorSheet } from '@/ui/EditorSheet'
import { ChoiceGroup, PickerField, SelectField, TextField } from '@/ui/fields'
import { keptDraft, useDraft } from '@/ui/hooks/keptDraft'
import { BLOOD_TYPES, type ChildProfile } from '../records/familyRecords'
import { addChild, NICKNAME_LENGTH, updateChild } from '../records/parentsCorner'
import { getStageFromBirthDate, isValidBirthDate, type LifeStage } from '../records/stages'

type Fields = Pick<
  ChildProfile,
  'nickname' | 'milkName' | 'birthDate' | 'gender' | 'currentStage' | 'bloodType' | 'zodiac' | 'chineseZodiac'
>
/** Until somebody chooses the stage, it follows the birth date. */
type Draft = Fields & { isStageChosen: boolean }

const EMPTY: Draft = {
  nickname: '',
  milkName: '',
  birthDate: '',
  gender: 'male',
  currentStage: 'INFANT',
  bloodType: 'A型',
  zodiac: '',
  chineseZodiac: '',
  isStageChosen: false,
}

const GENDERS = [
  { value: 'male', label: '男孩' },
  { value: 'female', label: '女孩' },
] as const

const STAGES: readonly { value: LifeStage; label: string }[] = [
  { value: 'INFANT', label: '婴儿 (0-3岁)' },
  { value: 'PRE_SCHOOL', label: '学前 (3-6岁)' },
  { value: 'STUDENT', label: '学生 (7岁+)' },
  { value: 'HIGHER_ED', label: '高等教育' },
  { value: 'CAREER', label: '职场' },
]

const toDraft = (child: ChildProfile): Draft => ({
  nickname: child.nickname,
  milkName: child.milkName,
  birthDate: child.birthDate,
  gender: child.gender,
  currentStage: child.currentStage,
  bloodType: child.bloodType,
  zodiac: child.zodiac,
  chineseZodiac: child.chineseZodiac,
  isStageChosen: false,
})

/** What is to be mended before the profile can be saved. */
function findProblem({ nickname, birthDate }: Fields): string | undefined {
  if (!nickname || !birthDate) return '请填写昵称和出生日期'
  if (nickname.length > NICKNAME_LENGTH) return '昵称不超过 20 个字更便于识别'
  return isValidBirthDate(birthDate) ? undefined : '出生日期无效，请检查后重试'
}

const CREATOR = { userId: 'default', relation: '家长' }

type GrowthProfileEditorDialogProps = { editingProfile?: ChildProfile; onClose: () => void }

/** Adds somebody to the family, or changes who they are. What was entered outlives a restart, and ends with closing. */
export function GrowthProfileEditorDialog({ editingProfile, onClose }: GrowthProfileEditorDialogProps) {
  const [place] = useState(() =>
    keptDraft(editingProfile ? toDraft(editingProfile) : EMPTY, `growth_profile:${editingProfile?.id ?? 'new'}`),
  )
  const { draft, edit, clear } = useDraft(place)
  const close = () => {
    clear()
    onClose()
  }
  const save = async () => {
    const { isStageChosen: _, ...entered } = draft
    const fields = { ...entered, nickname: entered.nickname.trim() }
    const problem = findProblem(fields)
    if (problem) return problem
    return editingProfile ? updateChild(editingProfile.id, fields) : (await addChild(fields, CREATOR)) !== null
  }
  return (
    <EditorSheet
      title={editingProfile ? '编辑档案' : '添加新成员'}
      saveLabel={editingProfile ? '保存修改' : '确认添加'}
      onClose={close}
      save={save}
      changed={JSON.stringify(draft) !== JSON.stringify(place.empty)}
    >
      <div className="grid grid-cols-2 gap-5 large-text:grid-cols-1">
        <TextField
          label="昵称 / Nickname"
          placeholder="成员昵称..."
          value={draft.nickname}
          onChange={(nickname) => edit({ nickname })}
        />
        <TextField
          label="小名"
          placeholder="如：宝宝"
          value={draft.milkName}
          onChange={(milkName) => edit({ milkName })}
        />
      </div>
      <PickerField
        type="date"
        label="出生日期 / Birth Date"
        value={draft.birthDate}
        onChange={(birthDate) =>
          edit({ birthDate, ...(!draft.isStageChosen && { currentStage: getStageFromBirthDate(birthDate) }) })
        }
      />
      <ChoiceGroup
        label="性别"
        showLabel
        value={draft.gender}
        options={GENDERS}
        onChange={(gender) => edit({ gender })}
      />
      <div className="grid grid-cols-2 gap-5 large-text:grid-cols-1">
        <SelectField
          label="成长阶段"
          value={draft.currentStage}
          options={STAGES}
          onChange={(currentStage) => edit({ currentStage, isStageChosen: true })}
        />
        <SelectField
          label="血型"
          value={draft.bloodType}
          options={BLOOD_TYPES.map((type) => ({ value: type, label: type }))}
          onChange={(bloodType) => edit({ bloodType })}
        />
        <TextField label="星座" placeholder="如：天秤" value={draft.zodiac} onChange={(zodiac) => edit({ zodiac })} />
        <TextField
          label="属相"
          placeholder="如：龙"
          value={draft.chineseZodiac}
          onChange={(chineseZodiac) => edit({ chineseZodiac })}
        />
      </div>
    </EditorSheet>
  )
}
