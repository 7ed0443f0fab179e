import { House, MapPin } from 'lucide-react'
import { useState } from 'react'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Button } from '@/ui/buttons'
import { ResidencePlaceDialog } from './ResidencePlaceDialog'

type PlaceRowsProps = { profile: UserProfile; onUpdateProfile: UpdateProfile }

export function PlaceRows({ profile: { birthPlace, residencePlace }, profile, onUpdateProfile }: PlaceRowsProps) {
  const [dialog, setDialog] = useState<'edit' | 'locate'>()
  return (
    <div className="rows border-line border-y">
      <div className="row">
        <MapPin size={20} className="text-soft" />
        <p className="flex-1">
          {birthPlace.city}
          <span className="nums block text-label text-faint">
            坐标: {birthPlace.longitude}, {birthPlace.latitude}
          </span>
        </p>
      </div>
      <div className="row">
        <House size={20} className="text-soft" />
        <p className="min-w-0 flex-1">
          {residencePlace?.city ?? '现居地址未设置'}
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
      </div>
      {dialog && (
        <ResidencePlaceDialog
          profile={profile}
          locateAtOnce={dialog === 'locate'}
          onClose={() => setDialog(undefined)}
          onSave={(place) => onUpdateProfile((current) => ({ ...current, residencePlace: place }))}
        />
      )}
    </div>
  )
}
