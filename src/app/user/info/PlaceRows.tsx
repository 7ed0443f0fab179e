import { House, MapPin } from 'lucide-react'
import { useState } from 'react'
import { saveInProfile } from '@/services/profile/profileStore'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Button } from '@/ui/buttons'
import { Row, Rows } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'
import { ResidencePlaceDialog } from './ResidencePlaceDialog'

type PlaceRowsProps = { profile: UserProfile; onUpdateProfile: UpdateProfile }

export function PlaceRows({ profile, onUpdateProfile }: PlaceRowsProps) {
  const { birthPlace, residencePlace } = profile
  const [dialog, setDialog] = useState<'edit' | 'locate'>()
  return (
    <Rows className="border-line border-y">
      <Row>
        <MapPin size={20} className="text-soft" />
        <PlaceText label="出生地" city={birthPlace.city || '未设置'} place={birthPlace} />
      </Row>
      <Row>
        <House size={20} className="text-soft" />
        <PlaceText label="现居地" city={residencePlace?.city || '现居地址未设置'} place={residencePlace} />
        <Button kind="link" aria-label="编辑现居地址与经纬度" onClick={() => setDialog('edit')}>
          编辑
        </Button>
        <Button kind="link" aria-label="定位获取现居经纬度" onClick={() => setDialog('locate')}>
          定位
        </Button>
      </Row>
      {dialog && (
        <ResidencePlaceDialog
          profile={profile}
          locateAtOnce={dialog === 'locate'}
          onClose={() => setDialog(undefined)}
          onSave={(place) => saveInProfile(onUpdateProfile, (current) => ({ ...current, residencePlace: place }))}
        />
      )}
    </Rows>
  )
}

type PlaceTextProps = {
  /** For screen readers; others see an icon. */
  label: string
  city: string
  place: UserProfile['residencePlace']
}

function PlaceText({ label, city, place }: PlaceTextProps) {
  const coordinates = `坐标: ${place?.longitude ?? '--'}, ${place?.latitude ?? '--'}`
  return (
    <p className="min-w-0 flex-1">
      <Spoken text={`${label} ${city} ${coordinates}`}>
        {city}
        <span className="nums block text-label text-faint">{coordinates}</span>
      </Spoken>
    </p>
  )
}
