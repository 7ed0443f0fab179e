import { type ReactNode, useState } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { computePillars } from '@/services/profile/birthChart'
import { resolveChartLongitude } from '@/services/profile/birthFacts'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { Button } from '@/ui/buttons'
import { lazyPart } from '@/ui/lazyPart'
import { EmptyState } from '@/ui/states'
import type { BaziChart } from '@/utils/calendar/baziChart'
import { roundTo } from '@/utils/numbers'

const ProfileEditorModal = lazyPart(
  async () => (await import('@/blocks/profile/ProfileEditorModal')).ProfileEditorModal,
)

type WithBirthProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  /** Name of the result, such as 财运. */
  subject: string
  /** The result doesn't depend on the time of birth. */
  dateOnly?: boolean
  children: (chart: BaziChart) => ReactNode
}

/** Renders content that is computed from the birth. Without a birthday, asks the user to enter it. */
export function WithBirth({ profile, onUpdateProfile, subject, dateOnly, children }: WithBirthProps) {
  const chart = computePillars(profile)
  if (chart) {
    return (
      <>
        <SampleDataNotice
          profile={profile}
          onUpdateProfile={onUpdateProfile}
          subject={subject}
          assumption={dateOnly ? undefined : describeAssumption(profile)}
        />
        {children(chart)}
      </>
    )
  }
  return (
    <EmptyState emblem="辰" heading="还没有填写生日" text={`填好出生日期和时间，这里就会显示你的${subject}。`} fills>
      <EditProfileButton profile={profile} onUpdateProfile={onUpdateProfile}>
        填写生日
      </EditProfileButton>
    </EmptyState>
  )
}

/** Tells the user which default replaces a missing time of birth or, if that is known, a missing longitude. */
function describeAssumption(profile: UserProfile) {
  if (!profile.birthTime) return '还没有填写出生时间，暂按中午 12 点推算'
  if (profile.birthPlace.longitude !== undefined) return undefined
  const longitude = roundTo(resolveChartLongitude(profile), 2)
  return `没有出生地经度，暂按${longitude < 0 ? '西经' : '东经'} ${Math.abs(longitude)}° 推算`
}

type EditProfileButtonProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; children: string }

export function EditProfileButton({ profile, onUpdateProfile, children }: EditProfileButtonProps) {
  const [editing, setEditing] = useState(false)
  return (
    <>
      <Button small onClick={() => setEditing(true)}>
        {children}
      </Button>
      {editing && (
        <ProfileEditorModal isOpen onClose={() => setEditing(false)} profile={profile} onUpdate={onUpdateProfile} />
      )}
    </>
  )
}
