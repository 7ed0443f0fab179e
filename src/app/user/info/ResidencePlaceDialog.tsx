import { LocateFixed } from 'lucide-react'
import { useState } from 'react'
import { getCurrentPosition, HIGH_ACCURACY, hasGeolocation } from '@/platform/geolocation'
import { describeFailure } from '@/services/failures'
import type { BirthPlace, UserProfile } from '@/services/profile/userProfile'
import { Button } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { NumberField, TextField } from '@/ui/fields'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { ErrorLine } from '@/ui/states'
import { LOCATED, readPlace, renameTexts, toPlaceTexts } from './residence'

type ResidencePlaceDialogProps = {
  profile: UserProfile
  /** Requests the device's location as soon as the dialog opens. */
  locateAtOnce: boolean
  onClose: () => void
  /** Resolves to `false` if the place could not be saved. */
  onSave: (place: BirthPlace) => Promise<boolean>
}

export function ResidencePlaceDialog({ profile, locateAtOnce, onClose, onSave }: ResidencePlaceDialogProps) {
  const [original] = useState(() => toPlaceTexts(profile.residencePlace ?? profile.birthPlace))
  const [texts, setTexts] = useState(original)
  const [message, setMessage] = useState('')
  const [locating, setLocating] = useState(false)
  const edit = (change: Partial<typeof texts>) => setTexts((current) => ({ ...current, ...change }))

  const locateResidence = async () => {
    if (!hasGeolocation()) return setMessage('当前环境不支持定位。')
    setMessage('')
    setLocating(true)
    try {
      const position = await getCurrentPosition(HIGH_ACCURACY)
      // A place needs a name: if the field is empty, the saved one returns, and can be corrected before saving. The
      // city of birth, with which the dialog opens if no residence is saved, doesn't name the located place.
      setTexts(({ city }) => ({
        city: city && city !== original.city ? city : (profile.residencePlace?.city ?? LOCATED),
        longitude: position.longitude.toFixed(6),
        latitude: position.latitude.toFixed(6),
      }))
    } catch (error) {
      setMessage(describeFailure(error, '定位失败，请检查系统定位权限。'))
    } finally {
      setLocating(false)
    }
  }
  useOnChange(locateAtOnce, () => {
    if (locateAtOnce) void locateResidence()
  })

  const saveResidencePlace = () => {
    setMessage('')
    const place = readPlace(texts)
    return typeof place === 'string' ? place : onSave(place)
  }

  return (
    <EditorSheet
      title="现居地址与坐标"
      closeLabel="关闭现居地址弹窗"
      onClose={onClose}
      save={saveResidencePlace}
      changed={texts !== original}
    >
      <TextField
        label="现居地址"
        placeholder="例如：上海市 黄浦区"
        value={texts.city}
        onChange={(city) => edit(renameTexts({ city, place: texts, before: original }))}
      />
      <div className="grid grid-cols-2 gap-6">
        <NumberField
          label="经度"
          placeholder="121.49"
          value={texts.longitude ?? ''}
          onChange={(longitude) => edit({ longitude })}
        />
        <NumberField
          label="纬度"
          placeholder="31.23"
          value={texts.latitude ?? ''}
          onChange={(latitude) => edit({ latitude })}
        />
      </div>
      <ErrorLine text={message} />
      <Button small icon={LocateFixed} busy={locating} aria-label="定位获取现居经纬度" onClick={locateResidence}>
        {locating ? '定位中…' : '定位获取'}
      </Button>
    </EditorSheet>
  )
}
