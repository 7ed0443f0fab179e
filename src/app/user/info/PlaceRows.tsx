import { House, MapPin } from 'lucide-react'
import { useState } from 'react'
import { saveInProfile } from '@/services/profile/profileStore'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Button } from '@/ui/buttons'
import { Row, Rows } from '@/ui/rows'
import { ResidencePlaceDialog } from './ResidencePlaceDialog'

type PlaceRowsProps = { profile: UserProfile; onUpdateProfile: UpdateProfile }

export function PlaceRows({ profile, onUpdateProfile }: PlaceRowsProps) {
  const { birthPlace, residencePlace } = profile
  const [dialog, setDialog] = useState<'edit' | 'locate'>()
  return (
    <Rows className="border-line border-y">
      <Row>
        <MapPin size={20} className="text-soft" />
        <p className="min-w-0 flex-1">
          {birthPlace.city || '未设置'}
          <span className="nums block text-label text-faint">
            坐标: {birthPlace.longitude ?? '--'}, {birthPlace.latitude ?? '--'}
          </span>
        </p>
      </Row>
      <Row>
        <House size={20} className="text-soft" />
        <p className="min-w-0 flex-1">
          {residencePlace?.city || '现居地址未设置'}
          <span className="nums block text-label text-faint">
            坐标: {residencePlace?.longitude ?? '--'}, {residencePlace?.latitude ?? '--'}
          </span>
        </p>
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
