import { useState } from 'react'
import { agentChatMemory } from '@/services/agents/agentChatMemory'
import { fitBirthTime, formatLunarBirthday, getShichen, SHICHEN_NAMES } from '@/services/profile/birthFacts'
import {
  applyProfileEdit,
  collectEdit,
  lacksGender,
  type ProfileDraft,
  renamePlace,
  toDraft,
} from '@/services/profile/editProfile'
import { saveInProfile } from '@/services/profile/profileStore'
import type { BirthPlace, NameScore, UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { ChoiceGroup, PickerField, TextField } from '@/ui/fields'
import { useMessageLine } from '@/ui/hooks/useMessageLine'
import { lazyPart } from '@/ui/lazyPart'
import { getDateKey } from '@/utils/days'
import { CoordinateField } from './CoordinateField'
import { NameScoreBox } from './NameScoreBox'

const NameScoreModal = lazyPart(async () => (await import('../nameScore/NameScoreModal')).NameScoreModal)

const GENDERS = [
  { value: 'male', label: '男' },
  { value: 'female', label: '女' },
] as const
const SHICHEN_OPTIONS = SHICHEN_NAMES.map((name) => ({ value: name, label: name }))

type ProfileEditorModalProps = {
  isOpen: boolean
  onClose: () => void
  profile: UserProfile
  onUpdate: UpdateProfile
}

/** Edits the user's names, gender and birth. Saves only what has changed, so that it doesn't undo other changes. */
export function ProfileEditorModal({ isOpen, onClose, profile, onUpdate }: ProfileEditorModalProps) {
  /** The profile on which the draft is based: the last one saved here, or else that of the first render. */
  const [base, setBase] = useState(profile)
  /** The fields as they were filled in from `base`: without the data of the sample person. */
  const [original, setOriginal] = useState(() => toDraft(profile))
  const [draft, setDraft] = useState(original)
  const [scoring, setScoring] = useState(false)
  const [message, showMessage] = useMessageLine()
  if (!isOpen) return null

  const edit = (change: Partial<ProfileDraft>) => setDraft((current) => ({ ...current, ...change }))
  const editPlace = (change: Partial<BirthPlace>) =>
    setDraft((current) => ({ ...current, birthPlace: { ...current.birthPlace, ...change } }))

  const save = async () => {
    if (lacksGender(profile, collectEdit({ base, draft, current: profile }))) return '请选择性别'
    let before = profile
    let after = profile
    const isSaved = await saveInProfile(onUpdate, (current) => {
      before = current
      after = applyProfileEdit(current, collectEdit({ base, draft, current }))
      return after
    })
    if (!isSaved) return false
    agentChatMemory
      .updateProfileIndex(before, after)
      .catch((error) => console.warn('Failed to update profile index:', error))
    const next = toDraft(after)
    setBase(after)
    setOriginal(next)
    setDraft(next)
    return true
  }
  /** Without the scored name, as the profile has its own. */
  const saveScore = ({ name: _name, ...nameScore }: NameScore) => edit({ nameScore })
  // Saved with the birthday, and computed only for a new one.
  const lunarDate = draft.birthday === base.birthday ? draft.lunarDate : formatLunarBirthday(draft.birthday)

  return (
    <>
      <EditorSheet
        title="修改配置"
        onClose={onClose}
        save={save}
        saveLabel="保存配置"
        cancelButton={null}
        changed={draft !== original}
        onDiscard={() => setDraft(original)}
      >
        <TextField
          label={<Optional label="昵称" note="(选填，留空将自动生成)" />}
          placeholder="请输入您的昵称"
          value={draft.nickname}
          onChange={(nickname) => edit({ nickname })}
          note="💡 提示：可以自定义昵称，系统也会为您生成默认名称。"
        />
        <div>
          <TextField
            label={<Optional label="真实姓名" note="(选填)" />}
            placeholder="用于五格评分及八字分析"
            value={draft.realName}
            onChange={(realName) => edit({ realName })}
            end={
              draft.realName && (
                <Button kind="link" onClick={() => setScoring(true)}>
                  评分测算
                </Button>
              )
            }
          />
          {draft.nameScore && <NameScoreBox score={draft.nameScore} />}
          {message && (
            <p role="status" className="mt-3 text-small text-jade">
              {message}
            </p>
          )}
          <p className="mt-3 text-label text-faint">注：点击评分测算按钮为中文姓名进行五格评分。</p>
        </div>
        <AfterFirstPaint room={760}>
          <PickerField
            type="date"
            // New users may save only a name, but no empty form. A saved birthday can't be removed, and a time of birth
            // needs one.
            required={original.birthday !== '' || draft.birthTime !== '' || draft === original}
            max={getDateKey()}
            aria-label="出生日期"
            label={
              <span>
                出生日期 <span className="text-cinnabar">*</span>
              </span>
            }
            value={draft.birthday}
            onChange={(birthday) => edit({ birthday })}
            note={
              draft.birthday && (
                <>
                  阳历: {draft.birthday}
                  <br />
                  农历: {lunarDate}
                </>
              )
            }
          />
          <ChoiceGroup
            label="性别"
            showLabel
            value={draft.gender}
            options={GENDERS}
            onChange={(gender) => edit({ gender })}
          />
          <BirthTimeFields draft={draft} onChange={edit} />
          <BirthPlaceFields place={draft.birthPlace} original={original.birthPlace} onChange={editPlace} />
        </AfterFirstPaint>
      </EditorSheet>
      {scoring && (
        <NameScoreModal
          isOpen
          isPersonal
          name={draft.realName}
          onClose={() => setScoring(false)}
          onSaveScore={saveScore}
          showMessage={showMessage}
        />
      )}
    </>
  )
}

type BirthTimeFieldsProps = { draft: ProfileDraft; onChange: (change: Partial<ProfileDraft>) => void }

/** The double-hour and the exact time of birth, which always match. */
const BirthTimeFields = ({ draft: { shichen, birthTime }, onChange }: BirthTimeFieldsProps) => (
  <fieldset>
    <legend className="mb-2 text-small text-soft">
      <Optional label="出生时间" note="(可选特定时间或时辰)" />
    </legend>
    <ChoiceGroup
      label="出生时辰"
      className="grid-cols-3"
      value={shichen}
      options={SHICHEN_OPTIONS}
      onChange={(chosen) => onChange({ shichen: chosen, birthTime: fitBirthTime({ shichen: chosen, birthTime }) })}
    />
    <div className="mt-4">
      <PickerField
        type="time"
        label="或 精确时间"
        value={birthTime}
        onChange={(typed) => onChange({ birthTime: typed, shichen: getShichen(typed) ?? '' })}
      />
    </div>
  </fieldset>
)

type BirthPlaceFieldsProps = {
  place: BirthPlace
  /** The place without unsaved edits. */
  original: BirthPlace
  onChange: (change: Partial<BirthPlace>) => void
}

const BirthPlaceFields = ({ place, original, onChange }: BirthPlaceFieldsProps) => (
  <fieldset className="grid gap-6">
    <TextField
      label="出生地点"
      placeholder="搜索城市..."
      value={place.city}
      onChange={(city) => onChange(renamePlace({ city, place, before: original }))}
    />
    <div className="grid grid-cols-2 gap-6">
      <CoordinateField
        label="经度 Longitude"
        limit={180}
        value={place.longitude}
        onChange={(longitude) => onChange({ longitude })}
      />
      <CoordinateField
        label="纬度 Latitude"
        limit={90}
        value={place.latitude}
        onChange={(latitude) => onChange({ latitude })}
      />
    </div>
  </fieldset>
)

const Optional = ({ label, note }: { label: string; note: string }) => (
  <span>
    {label} <span className="text-faint">{note}</span>
  </span>
)
