import { Button } from '@/ui/buttons'
import { NumberField, TextField } from '@/ui/fields'
import { countStrokes, getCharacters, type NamePart, type SplitName } from './nameEntry'

type NameEntryFieldsProps = {
  isPersonal?: boolean
  typedName: string
  onTypeName: (typed: string) => void
  onSplitAgain: () => void
  split: SplitName
  onChange: (split: SplitName) => void
}

export const NameEntryFields = ({
  isPersonal,
  typedName,
  onTypeName,
  onSplitAgain,
  split,
  onChange,
}: NameEntryFieldsProps) => (
  <>
    <div>
      <TextField
        label={isPersonal ? '您的姓名' : '输入姓名'}
        placeholder="输入中文姓名"
        value={typedName}
        onChange={onTypeName}
        note={isPersonal ? undefined : '可为他人临时评分，结果不会保存'}
        end={
          <Button kind="link" onClick={onSplitAgain}>
            重新拆分
          </Button>
        }
      />
      <p className="mt-4 text-small text-soft">系统已智能拆分姓名和笔画数。如有错误，可手动调整或点击"重新拆分"。</p>
    </div>
    <PartFields
      label="姓氏 (Surname)"
      placeholder="输入姓"
      part={split.surname}
      onChange={(surname) => onChange({ ...split, surname })}
    />
    <PartFields
      label="名字 (Name)"
      placeholder="输入名"
      part={split.givenName}
      onChange={(givenName) => onChange({ ...split, givenName })}
    />
  </>
)

type PartFieldsProps = { label: string; placeholder: string; part: NamePart; onChange: (part: NamePart) => void }

const PartFields = ({ label, placeholder, part, onChange }: PartFieldsProps) => (
  <div>
    <TextField
      label={label}
      placeholder={placeholder}
      value={part.text}
      onChange={(text) => onChange(countStrokes(text))}
    />
    <div className="mt-4 grid grid-cols-3 gap-x-6 gap-y-4 empty:hidden">
      {getCharacters(part.text).map((character, index) => (
        <NumberField
          key={index}
          label={character}
          aria-label={`${character}的笔画`}
          placeholder="笔画"
          inputMode="numeric"
          unit="画"
          required
          value={part.strokes[index] ?? ''}
          onChange={(typed) => onChange({ ...part, strokes: part.strokes.with(index, typed) })}
        />
      ))}
    </div>
  </div>
)
