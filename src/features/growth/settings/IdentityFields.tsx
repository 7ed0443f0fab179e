import { FieldPair, SelectField, TextField } from '@/ui/fields'
import { SectionHead } from '@/ui/PageFrame'
import { alertIfNotSaved } from '@/ui/saving'
import { BLOOD_TYPE_OPTIONS, GENDER_OPTIONS } from '../editing/profileOptions'
import { useSaveOnBlur } from '../editing/useSaveOnBlur'
import type { ChildProfile } from '../records/familyRecords'
import { updateChild } from '../records/parentsCorner'
import type { LifeStage } from '../records/stages'

const STAGE_OPTIONS: readonly { value: LifeStage; label: string }[] = [
  { value: 'INFANT', label: '婴儿 (0-3)' },
  { value: 'PRE_SCHOOL', label: '学前 (3-6)' },
  { value: 'STUDENT', label: '学生 (7+)' },
  { value: 'HIGHER_ED', label: '高等教育' },
  { value: 'CAREER', label: '职场' },
]

/** The basic data of a profile. Text fields are saved on blur, selections at once. */
export function IdentityFields({ child }: { child: ChildProfile }) {
  const save = (changes: Partial<ChildProfile>) => alertIfNotSaved(updateChild(child.id, changes))
  return (
    <section className="mt-6">
      <SectionHead title="基本身份管理" />
      <div className="form">
        <FieldPair>
          <IdentityField label="昵称" stored={child.nickname} save={(nickname) => save({ nickname })} />
          <IdentityField label="小名/乳名" stored={child.milkName} save={(milkName) => save({ milkName })} />
          <SelectField
            label="性别"
            value={child.gender}
            options={GENDER_OPTIONS}
            onChange={(gender) => save({ gender })}
          />
          <SelectField
            label="血型"
            value={child.bloodType}
            options={BLOOD_TYPE_OPTIONS}
            onChange={(bloodType) => save({ bloodType })}
          />
          <IdentityField
            label="星座"
            placeholder="如: 狮子"
            stored={child.zodiac}
            save={(zodiac) => save({ zodiac })}
          />
          <IdentityField
            label="属相"
            placeholder="如: 龙"
            stored={child.chineseZodiac}
            save={(chineseZodiac) => save({ chineseZodiac })}
          />
        </FieldPair>
        <SelectField
          label="成长阶段"
          value={child.currentStage}
          options={STAGE_OPTIONS}
          onChange={(currentStage) => save({ currentStage })}
        />
      </div>
    </section>
  )
}

type IdentityFieldProps = {
  label: string
  placeholder?: string
  stored: string
  save: (text: string) => Promise<boolean>
}

function IdentityField({ stored, save, ...field }: IdentityFieldProps) {
  const typed = useSaveOnBlur(stored, (text) => text === stored || save(text))
  return <TextField {...field} {...typed} autoComplete="off" />
}
