import { ChoiceGroup, FieldPair, PickerField, SelectField, TextField } from '@/ui/fields'
import { BLOOD_TYPE_OPTIONS, GENDER_OPTIONS } from '../editing/profileOptions'
import { RecordEditor } from '../editing/RecordEditor'
import { type ChildProfile, OWN_USER_ID } from '../records/familyRecords'
import { addChild, MAX_NICKNAME_LENGTH, updateChild } from '../records/parentsCorner'
import { getStageFromBirthDate, isValidBirthDate, type LifeStage } from '../records/stages'

type Draft = Pick<
  ChildProfile,
  'nickname' | 'milkName' | 'birthDate' | 'gender' | 'currentStage' | 'bloodType' | 'zodiac' | 'chineseZodiac'
> & {
  /** While it is `false`, a new birth date replaces the stage, also one that the user selected earlier. */
  isStageChosen: boolean
}

const EMPTY: Draft = {
  nickname: '',
  milkName: '',
  birthDate: '',
  gender: 'male',
  currentStage: 'INFANT',
  // Preselected, as there is no option for an unknown type.
  bloodType: 'A型',
  zodiac: '',
  chineseZodiac: '',
  isStageChosen: false,
}

const STAGE_OPTIONS: readonly { value: LifeStage; label: string }[] = [
  { value: 'INFANT', label: '婴儿 (0-3岁)' },
  { value: 'PRE_SCHOOL', label: '学前 (3-6岁)' },
  { value: 'STUDENT', label: '学生 (7岁+)' },
  { value: 'HIGHER_ED', label: '高等教育' },
  { value: 'CAREER', label: '职场' },
]

/** Returns why the profile can't be saved yet. */
function findProblem({ nickname, birthDate }: Draft): string | undefined {
  const trimmed = nickname.trim()
  if (!trimmed || !birthDate) return '请填写昵称和出生日期'
  if (trimmed.length > MAX_NICKNAME_LENGTH) return `昵称不超过 ${MAX_NICKNAME_LENGTH} 个字更便于识别`
  return isValidBirthDate(birthDate) ? undefined : '出生日期无效，请检查后重试'
}

/** The user, who becomes the first guardian of a new profile. */
const CREATOR = { userId: OWN_USER_ID, relation: '家长' }

type GrowthProfileEditorDialogProps = { editingProfile?: ChildProfile; onClose: () => void }

/** Adds a profile to the family, or edits an existing one. */
export function GrowthProfileEditorDialog({ editingProfile, onClose }: GrowthProfileEditorDialogProps) {
  const save = ({ isStageChosen: _, ...fields }: Draft) =>
    editingProfile ? updateChild(editingProfile.id, fields) : addChild(fields, CREATOR)
  return (
    <RecordEditor
      titles={['添加新成员', '编辑档案']}
      saveLabel={editingProfile ? '保存修改' : '确认添加'}
      draftName={`growth_profile:${editingProfile?.id ?? 'new'}`}
      empty={EMPTY}
      record={editingProfile}
      findProblem={findProblem}
      save={save}
      onClose={onClose}
    >
      {(fields, edit) => (
        <>
          <FieldPair>
            <TextField
              label="昵称 / Nickname"
              placeholder="成员昵称..."
              value={fields.nickname}
              onChange={(nickname) => edit({ nickname })}
            />
            <TextField
              label="小名"
              placeholder="如：宝宝"
              value={fields.milkName}
              onChange={(milkName) => edit({ milkName })}
            />
          </FieldPair>
          <PickerField
            type="date"
            label="出生日期 / Birth Date"
            value={fields.birthDate}
            onChange={(birthDate) => {
              const currentStage = fields.isStageChosen ? fields.currentStage : getStageFromBirthDate(birthDate)
              edit({ birthDate, currentStage })
            }}
          />
          <ChoiceGroup
            label="性别"
            showLabel
            value={fields.gender}
            options={GENDER_OPTIONS}
            onChange={(gender) => edit({ gender })}
          />
          <FieldPair>
            <SelectField
              label="成长阶段"
              value={fields.currentStage}
              options={STAGE_OPTIONS}
              onChange={(currentStage) => edit({ currentStage, isStageChosen: true })}
            />
            <SelectField
              label="血型"
              value={fields.bloodType}
              options={BLOOD_TYPE_OPTIONS}
              onChange={(bloodType) => edit({ bloodType })}
            />
            <TextField
              label="星座"
              placeholder="如：天秤"
              value={fields.zodiac}
              onChange={(zodiac) => edit({ zodiac })}
            />
            <TextField
              label="属相"
              placeholder="如：龙"
              value={fields.chineseZodiac}
              onChange={(chineseZodiac) => edit({ chineseZodiac })}
            />
          </FieldPair>
        </>
      )}
    </RecordEditor>
  )
}
